#pragma once

#include "engine/render/camera.h"

/// Draws once more what a camera sees, from below the floor: what a polished lane mirrors. Materials
/// find the picture as "_SimplifiedPlanarReflection". While it is off they mirror darkness.
class SimplifiedPlanarReflection : public Component {
public:
    Handle<Camera> cam;    // none: does nothing
    int ReflectionTexResolution = 1024;
    std::uint32_t LayersToReflect = 0xffffffff;
    Ref<Picture> blueNoise;

    Handle<Camera> reflectionCamera;
    Ref<Engine::RenderTexture> reflectionTexture;

    void RenderObjectCamera(const Camera& camera);

    void OnActivated() override;
    void OnDeactivated() override;

    static void MirrorNothing();

private:
    void Refresh() { RenderObjectCamera(*cam); }
};
