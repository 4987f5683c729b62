#pragma once

#include <initializer_list>
#include <memory>
#include <string>

#include "engine/render/graphics.h"
#include "engine/ui/paint_list.h"

namespace Engine {

/// Draws through OGRE: frames into a window, cameras and pictures on demand.
class Renderer : public Graphics {
public:
    struct Target {
        std::string NativeWindow;    // the number under which the X server knows the window
        int Width = 0, Height = 0;
        int Smoothing = 1;    // samples for each pixel, against jagged edges
        bool WaitsForDisplay = true;
    };
    explicit Renderer(const Target& target);    // throws Error when OGRE cannot draw here
    ~Renderer() override;

    /// What all live cameras see, one after the other, and the flat lists over it. Somebody who touches the screen
    /// wants to see the smallest step.
    void DrawFrame(std::initializer_list<const PaintList*> flat, bool isTouched);
    void Resize();      // the window has another size
    void DrawAnew();    // its picture is lost or old

    void Render(Camera& camera, RenderTexture& target) override;
    void Copy(Picture& source, RenderTexture* target, const Ref<Material>& material) override;
    void Read(RenderTexture& source, Picture& pixels) override;
    void LoadAhead(std::vector<Ref<Picture>> pictures) override;
    bool IsSoftware() const override;
    Ref<Picture> CaptureScreen() override;

private:
    struct Impl;
    std::unique_ptr<Impl> _impl;
};

}    // namespace Engine
