#include "ui/kit/sparks.h"

#include <algorithm>
#include <cmath>

#include "engine/render/paint.h"
#include "engine/ui/light.h"
#include "ui/kit/pieces.h"

namespace Kit {

using Engine::LightMesh;

namespace {

/// Bright in its middle; its edge may go in and out in turn.
void AddStar(LightMesh& mesh, Vector2 middle, float reach, float inner, int sides, float light) {
    const std::uint32_t first = mesh.AddCorner(middle, light);
    for (int side = 0; side < sides; ++side) {
        mesh.AddCorner(middle + Paint::Turned({side % 2 ? inner : reach, 0}, float(side) * 360.0f / float(sides)), 0);
        mesh.AddTriangle(first, first + 1 + std::uint32_t(side), first + 1 + std::uint32_t((side + 1) % sides));
    }
}

struct Spark {
    Vector2 Place;    // shares of the element
    float Light = 0;
};

Spark Rising(int index, float time) {
    constexpr float Seconds = 5;
    const float risen =
        Paint::Fraction(Paint::Chance(index, 1) + time / Seconds * (0.6f + 0.8f * Paint::Chance(index, 2)));
    const float sway = 0.02f * std::sin(time * 1.3f + float(index));
    const float twinkle = 0.8f + 0.2f * std::sin(time * 5 + float(index) * 2.1f);
    return {{Paint::Chance(index, 3) + sway, risen}, twinkle * std::sin(risen * float(M_PI))};
}

Spark Flying(int index, float time) {
    constexpr float Seconds = 0.9f, Fall = 0.12f;
    const float share = std::min(1.0f, time / (Seconds * (0.6f + 0.4f * Paint::Chance(index, 1))));
    const float flown = 1 - (1 - share) * (1 - share), reach = 0.2f + 0.3f * Paint::Chance(index, 2);
    const Vector2 way = Paint::Turned({reach, 0}, 360 * Paint::Chance(index, 3));
    return {Vector2{0.5f, 0.5f} + way * flown - Vector2{0, Fall * share * share}, 1 - share};
}

}    // namespace

// ---------------------------------------------------------------- sparks

void Sparks::Paint(const Engine::Painting& painting) {
    constexpr int Sides = 16, Points = 8;
    if (_seconds < 0) return;
    const Rect area = Area().Area();
    LightMesh mesh{painting, Tint()}, hearts{painting, Engine::Lerp(Tint(), Color::White(), 0.8f)};
    for (int i = 0; i < Count; ++i) {
        const Spark spark = IsBurst ? Flying(i, _seconds) : Rising(i, _seconds);
        if (spark.Light <= 0) continue;
        const Vector2 middle = area.Min + area.Size() * spark.Place;
        const float reach = Reach * (0.4f + 0.6f * Paint::Chance(i, 4));
        const float inner = IsBurst ? 0.35f * reach : reach;
        AddStar(mesh, middle, reach, inner, IsBurst ? Points : Sides, 0.9f * spark.Light);
        AddStar(hearts, middle, reach * 0.5f, inner * 0.5f, IsBurst ? Points : Sides, spark.Light);
    }
    hearts.Finish();
    mesh.Finish();
}

// ---------------------------------------------------------------- a ring

void LightRing::Paint(const Engine::Painting& painting) {
    constexpr float Seconds = 0.5f, Start = 0.25f;
    constexpr int Sides = 48;
    constexpr struct {
        float Inside, Light;    // shares of the reach
    } rings[] = {{0.5f, 0}, {0.14f, 0.5f}, {0.04f, 1}, {0, 0}};
    const float share = _seconds / Seconds;
    if (share <= 0 || share >= 1) return;
    const Rect area = Area().Area();
    const float light = std::min(1.0f, 5 * share) * (1 - share);
    const float spread = Engine::Lerp(Start, 1.0f, 1 - (1 - share) * (1 - share) * (1 - share));
    LightMesh mesh{painting, Tint()};
    for (int side = 0; side <= Sides; ++side) {
        const Vector2 way = Paint::Turned({0.5f, 0}, float(side) * 360.0f / Sides) * area.Size();
        for (const auto& ring : rings) {
            const std::uint32_t corner =
                mesh.AddCorner(area.Center() + way * (spread * (1 - ring.Inside)), ring.Light * light);
            if (side == 0 || &ring == rings) continue;
            const auto before = corner - std::uint32_t(std::size(rings));
            mesh.AddTriangle(before - 1, before, corner);
            mesh.AddTriangle(before - 1, corner, corner - 1);
        }
    }
    mesh.Finish();
}

// ---------------------------------------------------------------- all of it

SceneObject& AddBurst(SceneObject& parent, Vector2 middle, float reach, bool hasConfetti, float delaySeconds) {
    const Box whole{0, 0, 2 * reach, 2 * reach};
    SceneObject& burst = AddArea(parent, {middle.X - reach, middle.Y - reach, whole.Width, whole.Height}, "Burst");
    ComeIn(AddGlow(burst, whole.Shrunk(-0.4f * reach), Cream.Top, 0.7f)->Host(), Way::Flashes, delaySeconds);
    AddArea(burst, whole, "Ring").Add<LightRing>([=](LightRing& ring) {
        ring.DelaySeconds = delaySeconds;
        ring.SetTint(Gold.Top.WithAlpha(0.5f));
    });
    AddArea(burst, whole.Shrunk(0.2f * reach), "Sparks").Add<Sparks>([=](Sparks& sparks) {
        sparks.IsBurst = true;
        sparks.DelaySeconds = delaySeconds;
        sparks.Count = 50;
        sparks.SetTint(Gold.Top);
    });
    if (hasConfetti)
        AddArea(burst, whole, "Confetti").Add<Confetti>([=](Confetti& confetti) {
            confetti.IsBurst = true;
            confetti.DelaySeconds = delaySeconds;
            confetti.Count = 50;
        });
    return burst;
}

}    // namespace Kit
