#include "icon_parts.h"

using namespace Engine;

namespace {

void DrawSun(IconBrush& brush, Vector2 middle, float horizon) {
    constexpr int Bands = 40;
    const IconBrush::Shape sun = Both(Disc(middle, 0.735f), Above(horizon));
    for (int band = 0; band < Bands; ++band) {    // from cream above to orange at the hills
        const float top = middle.Y + 0.74f - band * 0.0235f;
        brush.Stain(Both(sun, Below(top)), Lerp(Hex(0xfff6c4), Hex(0xff9d62), float(band) / (Bands - 1)), 0.004f);
    }
}

void DrawPins(IconBrush& brush) {
    for (int row = 3; row >= 0; --row) {
        for (int pin = 0; pin <= row; ++pin) {
            const Vector2 at{(pin - row * 0.5f) * 0.28f, 0.02f - (3 - row) * 0.075f};
            const float size = 0.34f + (3 - row) * 0.025f;
            const IconBrush::Shape shape = Moved(PinShape(), at, size);
            brush.Glow(Oval(at + Vector2{0, -size}, {size * 0.36f, 0.02f}), Hex(0x4a1747, 0.5f), 0.05f);
            brush.Draw(shape, White, Hex(0xe6c4d4), {0.016f, 0.08f, 0.35f});
            for (const float y : {0.32f, 0.44f})
                brush.Stain(Both(shape, Box(at + Vector2{0, y * size}, {0.2f, 0.017f}, 0)), Red);
        }
    }
}

void DrawLane(IconBrush& brush) {
    brush.Draw(Area({{-0.58f, -0.27f}, {0.58f, -0.27f}, {1.7f, -1.2f}, {-1.7f, -1.2f}}, 0), Hex(0xf0b878),
               Hex(0xb86a3c), {0.02f, 0.02f, 0.1f});
    for (const float x : {-0.8f, -0.48f, -0.16f, 0.16f, 0.48f, 0.8f})
        brush.Stain(Area({{x * 0.58f - 0.004f, -0.28f},
                          {x * 0.58f + 0.004f, -0.28f},
                          {x * 1.7f + 0.01f, -1.2f},
                          {x * 1.7f - 0.01f, -1.2f}},
                         0),
                    Hex(0x7a3a20, 0.45f), 0.01f);
    DrawPins(brush);
    constexpr Vector2 ball{-0.69f, -0.4f};
    constexpr float radius = 0.33f;
    brush.Glow(Oval(ball - Vector2{0, radius * 0.85f}, {radius * 0.9f, radius * 0.25f}), Ink.WithAlpha(0.5f), 0.1f);
    BallPicture(brush, ball, radius, Hex(0xf5669e), PaintOfBall("carousel"));
}

constexpr int Lagoon = 0, City = 1, Mountains = 2, Canyon = 5;    // halls

/// The view of a hall, with pins on their lane before it unless titles stand there.
Ref<Picture> Lanes(int hall, int width, int height, bool hasLane) {
    const Picture& mural = MuralOf(hall);
    const float ratio = float(width) / height, share = ratio / (float(mural.Width) / mural.Height);
    IconBrush brush(width, height);
    brush.Fill([&](Vector2 p) { return MuralAt(mural, {0.5f + p.X / ratio * 0.5f * share, 0.5f - p.Y * 0.5f}); });
    if (hall == Lagoon) DrawSun(brush, {0, -0.28f}, -0.445f);    // it sinks behind the hills
    if (hasLane) DrawLane(brush);
    return brush.Result();
}

}    // namespace

void AddSeason(IconList& to) {
    int season = 0;
    for (const int hall : {Lagoon, City, Mountains, Canyon}) {
        const std::string name = "season_" + std::to_string(++season);
        to.Add("SeasonPass/Prints/" + name, [=] { return Lanes(hall, 940, 620, true); });
        to.Add("SeasonPass/Banners/" + name, [=] { return Lanes(hall, 960, 400, false); });
    }
}
