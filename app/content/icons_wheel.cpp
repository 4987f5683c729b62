#include "icon_parts.h"

#include <cmath>

using namespace Engine;

namespace {

/// Of every other prize of the wheel: its colour at the hub and at the rim.
struct Field {
    Color Inner, Outer;
};

/// What turns, with ten fields; the first lies on top.
Ref<Picture> Drum(const Field& odd, const Field& even, Color edge) {
    constexpr int Side = 860, Fields = 10;    // pixels: as many as the wheel has units
    constexpr float Pixel = 2.0f / Side, Turn = 360.0f / Fields;
    IconBrush brush(Side);
    brush.Fill([&](Vector2 p) {
        const float distance = p.Length(), degrees = std::atan2(p.X, p.Y) / DegreesToRadians;
        const Field& field = int(std::floor(degrees / Turn + 0.5f)) % 2 ? even : odd;
        return Lerp(field.Inner, field.Outer, Paint::Smooth(0.2f, 1, distance))
            .WithAlpha(Clamp01((1 - distance) / Pixel));
    });
    const Color line = Hex(0xfff3d0);
    const auto border = [](int i) {
        const float angle = (float(i) + 0.5f) * Turn * DegreesToRadians;
        return Vector2{std::sin(angle), std::cos(angle)};
    };
    for (int i = 0; i < Fields; ++i) brush.Stain(Bar({0, 0}, border(i), 0.008f), line);
    brush.Stain(Ring({0, 0}, 1, 0.08f), Hex(0x2a0612, 0.45f), 0.08f);    // the shadow of the rim
    brush.Stain(Ring({0, 0}, 0.968f, 0.009f), line);
    brush.Stain(Ring({0, 0}, 1, 0.023f), edge);
    for (int i = 0; i < Fields; ++i) {
        const Vector2 knob = border(i) * 0.94f;
        brush.Stain(Disc(knob, 0.046f), Hex(0x2a0612, 0.5f), 0.03f);
        brush.Stain(Disc(knob, 0.04f), edge);
        brush.Stain(Disc(knob, 0.03f), DeepGold);
        brush.Stain(Disc(knob, 0.022f), Hex(0xffd45c), 0.014f);
        brush.Stain(Disc(knob, 0.011f), White, 0.014f);    // lit from the front, as it turns
    }
    return brush.Result();
}

constexpr Vector2 Head{0, 0.2f};    // of the pointer

/// A disc drawn out to a tip below it.
float Drop(Vector2 p) {
    constexpr float Radius = 0.56f, Tip = 0.04f, Length = 0.96f, Narrowing = (Radius - Tip) / Length;
    const Vector2 at{std::abs(p.X - Head.X), Head.Y - p.Y}, outward{std::sqrt(1 - Narrowing * Narrowing), Narrowing};
    const float along = at.Y * outward.X - at.X * outward.Y;
    if (along < 0) return at.Length() - Radius;
    if (along > Length * outward.X) return (at - Vector2{0, Length}).Length() - Tip;
    return Dot(at, outward) - Radius;
}

Ref<Picture> Pointer() {
    const Color edge = Hex(0x5e0c2c);
    IconBrush brush(192, 256);
    brush.Glow(Moved(Drop, {0, -0.05f}), Hex(0x2a0612, 0.6f), 0.16f);
    brush.Draw([](Vector2 p) { return Drop(p) - 0.075f; }, edge, {0, 0.01f, 0});
    brush.Draw(Drop, Hex(0xff9a86), Hex(0xc42348), {0, 0.3f, 0.3f});
    brush.Stain([](Vector2 p) { return std::abs(Drop(p) + 0.025f) - 0.02f; }, Hex(0xffd0c4));
    brush.Stain(Disc(Head, 0.28f), Hex(0x8a1539));
    brush.Draw(Disc(Head, 0.23f), White, Hex(0xffe9c0), {0, 0.1f, 0.15f});
    return brush.Result();
}

}    // namespace

void AddWheel(IconList& to) {
    to.Add("UI/Wheel/free", [] {
        return Drum({Hex(0xff8db0), Hex(0xf0447f)}, {Hex(0xfff8e4), Hex(0xffe2a8)}, Hex(0x620c38));
    });
    to.Add("UI/Wheel/paid", [] {
        return Drum({Hex(0x9a5cf0), Hex(0x5a22b8)}, {Hex(0xffe47a), Hex(0xffb51f)}, Hex(0x2f0f6c));
    });
    to.Add("UI/Wheel/pointer", Pointer);
}
