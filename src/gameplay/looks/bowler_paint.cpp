#include <cmath>
#include <cstring>

#include "engine/render/paint.h"
#include "gameplay/looks/bowler_parts.h"

using namespace Engine;

/// The bowlers' faces and the front and back of their shirts. All measures are metres on the piece.
namespace BowlerFigures {

namespace {

constexpr float Soft = 0.0009f;    // of the edges

void Put(Color& on, float distance, Color paint, float soft = Soft, float opacity = 1) {
    on = Lerp(on, paint, Paint::Smooth(soft, -soft, distance) * opacity);
}

float Oval(Vector2 at, Vector2 half) {
    return (Vector2{at.X / half.X, at.Y / half.Y}.Length() - 1) * std::min(half.X, half.Y);
}

/// A part of a circle that is open downwards, or upwards with a bend below 0.
float Arc(Vector2 at, float halfWide, float bend, float radius) {
    float nearest = 1;
    Vector2 last;
    for (int i = 0; i <= 8; ++i) {
        const float x = (i / 4.0f - 1) * halfWide;
        const Vector2 next{x, bend * (1 - x * x / (halfWide * halfWide))};
        const float taper = radius * (1 - 0.5f * std::abs(i / 4.0f - 1));
        if (i) nearest = std::min(nearest, Paint::Segment(at, last, next, taper));
        last = next;
    }
    return nearest;
}

void PaintEye(Color& color, Vector2 at, const Look& look) {
    const Color dark = Color::FromHex(0x2b1c1e);
    const float opening = std::max(Oval(at, {0.027f, 0.034f}), at.Y - 0.029f + at.X * at.X * 14);
    Put(color, opening, Color::FromHex(0xfdfbf7));
    if (opening < 0) {
        const Vector2 iris = at - Vector2{0, -0.002f};
        Put(color, Paint::Disc(iris, 0.0225f), Darker(look.Eyes, 0.55f));
        Put(color, Paint::Disc(iris - Vector2{0, -0.002f}, 0.0185f), look.Eyes, 0.004f);
        Put(color, Paint::Disc(iris, 0.0115f), dark);
        Put(color, Paint::Disc(iris - Vector2{0.008f, 0.01f}, 0.0062f), Color::White());
        Put(color, Paint::Disc(iris - Vector2{-0.008f, -0.009f}, 0.003f), Color::White(), Soft, 0.7f);
        Put(color, 0.02f - at.Y, Darker(look.Skin, 0.6f), 0.012f, 0.5f);    // the lid's shadow
    }
    Put(color, Arc(at - Vector2{0, 0.016f}, 0.029f, 0.0145f, 0.0042f), dark);
    if (look.Cut == HairCut::Long)    // lashes
        for (const float side : {-1.0f, 1.0f})
            Put(color, Paint::Segment(at, {side * 0.024f, 0.018f}, {side * 0.036f, 0.027f}, 0.0022f), dark);
}

/// Smiles with the upper teeth, or pulls its corners down.
void PaintMouth(Color& color, Vector2 half, const Look& look, bool isGlad) {
    const Color lips = look.Skin * Color{0.72f, 0.42f, 0.4f, 1};
    const float bend = half.X * half.X;
    if (!isGlad) return Put(color, Arc(half - Vector2{0, -0.012f}, 0.034f, 0.014f, 0.0048f), lips);

    const float smile = std::max(Oval(half, {0.042f, 0.027f}), half.Y - bend * 4.5f);
    Put(color, smile - 0.0022f, lips);
    Put(color, smile, Color::FromHex(0x7c2a30));
    Put(color, std::max(smile, -0.0095f + bend * 2 - half.Y), Color::FromHex(0xfffaf0));
    Put(color, std::max(smile, Oval(half - Vector2{0, -0.027f}, {0.02f, 0.012f})), Color::FromHex(0xe0666a));
    Put(color, Arc(half - Vector2{0.046f, 0.002f}, 0.007f, 0.003f, 0.0022f), lips);
}

}    // namespace

Ref<Picture> PaintFace(const Look& look, bool isGlad) {
    const std::string name = std::string(isGlad ? "glad" : "sad") + " face of " + look.Id;
    auto picture = PaintedAhead(name, 1024, 512, [&look, isGlad](Picture& made) {
        const Color blush = look.Skin * Color{1, 0.72f, 0.68f, 1};
        Paint::Fill(made, [&](Vector2 on) {
            if (on.X < 0.01f && on.Y < 0.02f) return Color::White();    // for everything that has no picture
            const Vector2 at{(on.X - 0.5f) * 2 * float(M_PI) * PaintRadius, (1 - on.Y) * HeadPaintHigh};
            const Vector2 half{std::abs(at.X), at.Y};
            Color color = look.Skin;
            if (half.X > 0.2f || at.Y < 0.03f) return color;

            Put(color, Oval(half - Vector2{0.098f, 0.142f}, {0.03f, 0.024f}), blush, 0.022f, 0.75f);
            Put(color, Oval(half - Vector2{0, 0.158f}, {0.024f, 0.018f}), blush, 0.016f, 0.6f);    // the nose
            if (look.Cut == HairCut::Cap) {
                const float beard = std::max(Oval(half - Vector2{0, 0.12f}, {0.15f, 0.085f}),
                                             -Oval(half - Vector2{0, 0.185f}, {0.112f, 0.078f}));
                Put(color, beard, Darker(look.Hair, 0.8f), 0.004f, 0.85f);
            }
            // The nearer eye; its highlight lies on the same side in both.
            const Vector2 eye{at.X - std::copysign(0.062f, at.X), at.Y - 0.212f};
            PaintEye(color, eye, look);
            const Vector2 brow = Paint::Turned(half - Vector2{0.064f, 0.268f}, isGlad ? -7 : -24);
            Put(color, Arc(brow, 0.031f, 0.009f, 0.0068f), Darker(look.Hair, 0.75f));
            PaintMouth(color, half - Vector2{0, 0.108f}, look, isGlad);
            return color;
        });
    });
    picture->IsShrunkSmoothly = true;
    picture->IsRepeating = true;
    return picture;
}

namespace {

/// Lines through the corners of a field that is 2 wide and 2 high.
struct Letter {
    char Sign;
    std::vector<Vector2> Way;
};
const Letter Letters[] = {
    {'A', {{0, 0}, {1, 2}, {2, 0}, {1.6f, 0.8f}, {0.4f, 0.8f}}},
    {'B',
     {{0, 0}, {0, 2}, {1.4f, 2}, {1.6f, 1.5f}, {1.3f, 1.1f}, {0, 1.1f}, {1.5f, 1.1f}, {1.8f, 0.5f}, {1.4f, 0}, {0, 0}}},
    {'I', {{1, 0}, {1, 2}}},
    {'L', {{0.2f, 2}, {0.2f, 0}, {1.7f, 0}}},
    {'M', {{0, 0}, {0.2f, 2}, {1, 0.7f}, {1.8f, 2}, {2, 0}}},
    {'N', {{0.1f, 0}, {0.1f, 2}, {1.8f, 0}, {1.8f, 2}}},
    {'O', {{0.6f, 0}, {0, 0.6f}, {0, 1.4f}, {0.6f, 2}, {1.4f, 2}, {2, 1.4f}, {2, 0.6f}, {1.4f, 0}, {0.6f, 0}}},
    {'R', {{0, 0}, {0, 2}, {1.4f, 2}, {1.8f, 1.5f}, {1.4f, 1}, {0, 1}, {0.8f, 1}, {1.8f, 0}}},
    {'U', {{0, 2}, {0, 0.6f}, {0.6f, 0}, {1.4f, 0}, {2, 0.6f}, {2, 2}}},
    {'X', {{0, 0}, {1.8f, 2}, {0.9f, 1}, {0, 2}, {1.8f, 0}}},
};

float Word(Vector2 at, const char* word, float high) {
    const float unit = high / 2, step = 2.8f * unit;
    const float start = -(std::strlen(word) * step - 0.8f * unit) / 2;
    float nearest = 1;
    for (int i = 0; word[i]; ++i)
        for (const Letter& letter : Letters) {
            if (letter.Sign != word[i]) continue;
            const Vector2 corner{start + i * step, -unit};
            for (std::size_t k = 1; k < letter.Way.size(); ++k)
                nearest = std::min(nearest, Paint::Segment(at, corner + letter.Way[k - 1] * unit,
                                                           corner + letter.Way[k] * unit, unit * 0.24f));
        }
    return nearest;
}

}    // namespace

Ref<Picture> PaintShirt(const Look& look) {
    auto picture = PaintedAhead(std::string("shirt of ") + look.Id, 1024, 512, [&look](Picture& made) {
        const Color seam = Darker(look.Shirt, 0.72f);
        Paint::Fill(made, [&](Vector2 on) {
            if (on.X < 0.01f && on.Y < 0.02f) return Color::White();
            // Seen from the front, x runs to the left on the figure.
            const float around = (on.X - 0.5f) * 2 * float(M_PI) * PaintRadius;
            const Vector2 at{-around, Lerp(ShirtPaintHigh, ShirtPaintLow, on.Y)};
            Color color = look.Shirt;
            const float back = float(M_PI) * PaintRadius - std::abs(around);    // from the middle of the back
            if (back < 0.2f) {
                const Vector2 emblem{std::copysign(back, around), at.Y - 0.2f};
                Put(color, Paint::Disc(emblem, 0.075f), look.Trim);
                Put(color, Paint::Disc(emblem, 0.068f), look.Shirt);
                Put(color, Paint::Star(emblem, 5, 0.06f, 0.026f), look.Trim);
            }
            Put(color, std::abs(at.X + 0.078f) - 0.019f, look.Trim);    // a broad stripe between two thin ones
            Put(color, std::abs(std::abs(at.X + 0.078f) - 0.0275f) - 0.003f, look.Trim);
            Put(color, std::abs(at.X) - 0.0016f, seam);
            for (int button = 0; button < 5; ++button) {
                const Vector2 from{at.X - 0.009f, at.Y - 0.23f + button * 0.065f};
                Put(color, Paint::Disc(from, 0.0068f), seam, 0.002f);
                Put(color, Paint::Disc(from, 0.0055f), Color::FromHex(0xfff6e0));
            }
            const Vector2 patch{at.X - 0.075f, at.Y - 0.2f};
            const float halfPatch = 0.013f + 0.0095f * std::strlen(look.Name);
            Put(color, Paint::Box(patch, {halfPatch + 0.002f, 0.0195f}, 0.013f), seam, 0.003f);
            Put(color, Paint::Box(patch, {halfPatch, 0.0175f}, 0.011f), Color::FromHex(0xfffaf0));
            Put(color, Word(patch, look.Name, 0.0145f), Darker(look.Shirt, 0.6f));
            Put(color, at.Y + 0.08f, look.Trim);    // the hem

            const Vector2 half{std::abs(at.X), at.Y};
            if (std::abs(around) < 0.12f && at.Y > 0.2f) {
                Put(color, half.X - (at.Y - 0.262f) * 0.45f, Darker(look.Skin, 0.9f));
                const std::vector<Vector2> wing{
                    {0.002f, 0.268f}, {0.045f, 0.232f}, {0.083f, 0.29f}, {0.075f, 0.345f}, {0.035f, 0.345f}};
                Put(color, Paint::Polygon(half + Vector2{0, 0.005f}, wing) - 0.002f, seam, 0.004f);
                Put(color, Paint::Polygon(half, wing), look.Trim);
            }
            return color;
        });
    });
    picture->IsShrunkSmoothly = true;
    picture->IsRepeating = true;
    return picture;
}

}    // namespace BowlerFigures
