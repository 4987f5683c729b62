#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "engine/math/color.h"
#include "engine/math/ray.h"
#include "engine/math/rect.h"
#include "engine/render/material.h"
#include "engine/scene/component.h"

namespace Engine {

/// A picture that cameras draw into. It has no pixels of its own; Graphics::Read fetches them.
class RenderTexture : public Picture {
public:
    RenderTexture(std::string name, int width, int height, bool hasDepth = true);

    bool HasDepth = true;
    int Smoothing = 1;    // samples for each pixel, against jagged edges; set before the first use
};

/// Looks along its object's forward direction. Cameras draw in the order of `Order`, each over the
/// last one's picture.
class Camera : public Component {
public:
    enum class Clearing { Color, Depth, Nothing };

    float FieldOfView = 60;    // degrees from the bottom to the top of the picture
    float Near = 0.1f, Far = 100;
    bool IsOrthographic = false;
    float OrthographicSize = 5;    // half the height of what it sees
    Clearing Clears = Clearing::Color;
    Color Background = Color::Black();
    std::uint32_t SeenLayers = 0xffffffff;    // a bit for each layer
    int Order = 0;
    Rect Area{{0, 0}, {1, 1}};    // its part of the picture
    Ref<RenderTexture> Target;    // none: the screen
    float FixedAspect = 0;        // above 0: the picture is stretched to its target

    // Without a graphics card:
    bool IsCalm = false;    // while nobody touches anything, fewer frames will do for what moves slowly
    /// They are kept as a picture while nothing moves in them, and the others drawn over it;
    /// see StillWatch.
    std::uint32_t StillLayers = 0xffffffff;

    /// Raised before its picture is drawn, with the layers in it: for pictures that this one needs.
    Event<std::uint32_t> BeforeDrawing;

    Rect PixelArea() const;
    float Aspect() const;    // width through height

    /// Points on the screen are pixels from its lower left corner; Z is the distance from the camera.
    Ray ScreenPointToRay(Vector2 point) const;
    Vector3 ScreenToWorldPoint(Vector3 point) const;
    Vector3 WorldToScreenPoint(Vector3 point) const;

    /// Takes a point of the world to -1…1 across and up its picture, after a division by the last part.
    Matrix PictureMatrix() const;

    /// Live cameras, in drawing order.
    static std::vector<Camera*> All();
    /// The first live one that draws on the screen; null when there is none.
    static Camera* Main();

    void OnActivated() override;
    void OnDeactivated() override;

private:
    Vector2 HalfExtentAt(float distance) const;
};

}    // namespace Engine

using Engine::Camera;
using Engine::RenderTexture;
