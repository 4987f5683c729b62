#pragma once

#include "engine/render/camera.h"

/// Keeps how high above the floor the things are that a reflection camera has seen, as
/// "_SimplifiedPlanarReflectionDepth": the lane shows what touches it sharply.
class ReflectionCameraTexturePosition : public Component {
public:
    int texResolution = 1024;
    Ref<Material> material;
    Ref<Engine::RenderTexture> reflectionDepthTexture;

    void OnActivated() override;
    void Read(Engine::RenderTexture& seen);    // after the camera has drawn it
};

/// Draws once more what a camera sees, from below the floor: what a polished lane mirrors. Materials
/// find the picture as "_SimplifiedPlanarReflection". While it is off they mirror darkness.
class SimplifiedPlanarReflection : public Component {
public:
    Handle<Camera> cam;    // none: does nothing
    int ReflectionTexResolution = 1024;
    std::uint32_t LayersToReflect = 0xffffffff;
    Ref<Picture> blueNoise;

    Handle<Camera> reflectionCamera;
    Handle<ReflectionCameraTexturePosition> Heights;    // beside it
    Ref<Engine::RenderTexture> reflectionTexture;

    void RenderObjectCamera(const Camera& camera);

    void OnActivated() override;
    void OnDeactivated() override;

    static void MirrorNothing();

private:
    void Refresh(std::uint32_t layers);

    std::uint32_t _shownLayers = 0xffffffff;
};
