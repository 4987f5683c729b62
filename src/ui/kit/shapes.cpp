#include "ui/kit/shapes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/render/paint.h"
#include "engine/ui/shared_pictures.h"

namespace Kit {

using Engine::Clamp01;
using Paint::Box;
using Paint::Segment;

namespace {

float Covered(float distance) { return Clamp01(0.5f - distance); }

/// Brightness and opacity of a point, measured in pixels from the middle, y up.
struct Spot {
    float Light = 1, Opacity = 1;
};

// ---------------------------------------------------------------- what stretches

Spot Panel(Vector2 p) { return {1, Covered(Box(p, {47, 47}, 44))}; }
Spot Pill(Vector2 p) { return {1, Covered(Box(p, {31, 31}, 31))}; }
Spot Ring(Vector2 p) { return {1, Covered(std::abs(Box(p, {45, 45}, 42)) - 2.5f)}; }

Spot Shadow(Vector2 p) {
    const float fade = Clamp01(1 - Box(p, {24, 24}, 24) / 24);    // 1 at the edge, 0 where it ends
    return {1, fade * fade};
}

// ---------------------------------------------------------------- what does not

Spot Glow(Vector2 p) {
    const float light = Clamp01(1 - p.Length() / 46);
    return {1, light * light * (3 - 2 * light)};
}

Spot Cross(Vector2 p) {
    return {1, Covered(std::min(Segment(p, {-18, -18}, {18, 18}, 6.5f), Segment(p, {-18, 18}, {18, -18}, 6.5f)))};
}

Spot Check(Vector2 p) {
    return {1, Covered(std::min(Segment(p, {-18, 0}, {-5, -14}, 6), Segment(p, {-5, -14}, {19, 15}, 6)))};
}

/// Points up.
Spot Arrow(Vector2 p) {
    const float side = (std::abs(p.X) * 24 + (p.Y - 23) * 12) / Vector2{24, 12}.Length();
    return {1, Covered(std::max(side, -24 - p.Y))};
}

/// Points up; its fingertip is at the upper end.
Spot Hand(Vector2 p) {
    constexpr float Melting = 10;    // of the thumb into the palm
    const float palm = Box(p - Vector2{12, -22}, {30, 21}, 16), thumb = Segment(p, {-14, -26}, {-33, -3}, 8);
    const float both = std::max(Melting - std::abs(palm - thumb), 0.0f);
    const float hand = std::min({std::min(palm, thumb) - both * both / (4 * Melting),
                                 Segment(p, {-10, -12}, {-10, 35}, 9.5f), Segment(p, {6, -12}, {6, 6}, 9.5f),
                                 Segment(p, {20.5f, -12}, {20.5f, 3}, 8.5f), Segment(p, {34, -14}, {34, -3}, 7.5f)});
    const float seam = std::min({Segment(p, {-2, -8}, {-2, 12}, 0), Segment(p, {13.7f, -9}, {13.7f, 8}, 0),
                                 Segment(p, {27.4f, -10}, {27.4f, 4}, 0)});
    const float inside = Clamp01((-hand - 2.5f) / 1.5f) * (0.35f + 0.65f * Clamp01(seam - 0.3f));
    return {0.15f + inside * (0.73f + 0.12f * Clamp01((p.Y + 44) / 30)), Covered(hand)};
}

// ---------------------------------------------------------------- all of them

struct Drawing {
    Spot (*SpotAt)(Vector2 point);
    int Size = 96;    // pixels
    float Border = 0, UnitsPerPixel = 1;
};

/// In the order of Shape.
constexpr Drawing Drawings[] = {{Panel, 96, 46, 0.75f},
                                {Pill, 64, 31, 0.75f},
                                {Shadow, 96, 47},
                                {Ring, 96, 46, 0.75f},
                                {Glow},
                                {Cross, 64},
                                {Check, 64},
                                {Arrow, 48},
                                {Hand}};
static_assert(std::size(Drawings) == std::size_t(Shape::Hand) + 1);

Ref<Sprite> Render(const Drawing& drawing) {
    const int size = drawing.Size;
    std::vector<std::uint32_t> pixels;
    pixels.reserve(std::size_t(size) * size);
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            const Spot spot = drawing.SpotAt({x + 0.5f - size / 2.0f, size / 2.0f - y - 0.5f});
            pixels.push_back(Engine::PackColor((Color::White() * spot.Light).WithAlpha(spot.Opacity)));
        }
    }
    const Engine::SharedPictures::Place place = Engine::SharedPictures::Add(size, size, pixels);
    const Ref<Sprite> sprite = Make<Sprite>(place.Source, place.Area);
    sprite->UnitsPerPixel = drawing.UnitsPerPixel;
    sprite->Left = sprite->Right = sprite->Top = sprite->Bottom = drawing.Border;
    return sprite;
}

}    // namespace

const Ref<Sprite>& ShapeOf(Shape shape) {
    static std::array<Ref<Sprite>, std::size(Drawings)> shapes;
    Ref<Sprite>& sprite = shapes.at(std::size_t(shape));
    if (!sprite) sprite = Render(Drawings[std::size_t(shape)]);
    return sprite;
}

Ref<Image> AddShape(SceneObject& object, Shape shape, Color tint) {
    const Ref<Image> image = object.Add<Image>();
    image->SetSource(ShapeOf(shape));
    image->SetRoundEnds(shape == Shape::Pill);
    image->SetHollow(shape == Shape::Ring);
    image->SetTint(tint);
    return image;
}

}    // namespace Kit
