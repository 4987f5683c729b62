#pragma once

#include <vector>

#include "engine/render/camera.h"
#include "engine/render/material.h"

namespace Engine {

/// Changes what the camera on the same object has drawn. Several work one after the other.
class ImageEffect : public Component {
public:
    /// Must fill the target, if only with Graphics::Copy. A target of none is the screen.
    virtual void Apply(RenderTexture& source, RenderTexture* target) = 0;
};

/// What is drawn on demand, beside the regular picture of each frame. Without a window there is
/// nothing to see: pictures come out in the right size and in the cameras' background colour.
class Graphics : public Object {
public:
    virtual void Render(Camera& camera, RenderTexture& target);
    /// Draws one picture through a material (whose main texture it becomes) over the whole of another,
    /// or over the camera's part of the screen while an image effect runs.
    virtual void Copy(Picture& source, RenderTexture* target, const Ref<Material>& material = nullptr);
    virtual void Read(RenderTexture& source, Picture& pixels);    // sizes must agree
    /// These will be seen soon. They are read or painted in the background, and a frame brings one of them to the
    /// graphics card.
    virtual void LoadAhead(std::vector<Ref<Picture>> /*pictures*/) {}
    /// No graphics card draws, but the processor: each pixel takes its time.
    virtual bool IsSoftware() const { return false; }
    /// All that the last frame showed, as a new picture.
    virtual Ref<Picture> CaptureScreen();

    /// The window's, or one without a window.
    static Graphics& Current();
    static void SetCurrent(Ref<Graphics> graphics);
};

}    // namespace Engine

using Engine::Graphics;
using Engine::ImageEffect;
