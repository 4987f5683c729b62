#include "ui/store/chests/sparks.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/render/paint.h"
#include "engine/scene/time.h"

namespace UISystem {

void Sparks::OnActivated() {
    Graphic::OnActivated();
    _time = -DelaySeconds;
}
void Sparks::Update() { _time += Time::FrameSeconds(); }

namespace {

struct Spark {
    Vector2 Place;    // shares of the element
    float Light = 0;
};

Spark Rising(int index, float time) {
    constexpr float Seconds = 5;
    const float risen =
        Paint::Fraction(Paint::Chance(index, 1) + time / Seconds * (0.6f + 0.8f * Paint::Chance(index, 2)));
    const float sway = 0.02f * std::sin(time * 1.3f + float(index));
    const float twinkle = 0.65f + 0.35f * std::sin(time * 5 + float(index) * 2.1f);
    return {{Paint::Chance(index, 3) + sway, risen}, twinkle * std::sin(risen * float(M_PI))};
}

Spark Flying(int index, float time) {
    constexpr float Seconds = 0.9f, Fall = 0.12f;
    if (time < 0) return {};
    const float share = std::min(1.0f, time / (Seconds * (0.6f + 0.4f * Paint::Chance(index, 1))));
    const float flown = 1 - (1 - share) * (1 - share), reach = 0.2f + 0.3f * Paint::Chance(index, 2);
    const Vector2 way = Paint::Turned({reach, 0}, 360 * Paint::Chance(index, 3));
    return {Vector2{0.5f, 0.5f} + way * flown - Vector2{0, Fall * share * share}, 1 - share};
}

}    // namespace

void Sparks::Paint(const Engine::Painting& painting) {
    constexpr int Sides = 8;
    const Rect area = Area().Area();
    std::vector<Engine::PaintVertex> corners;
    std::vector<std::uint32_t> triangles;
    const auto add = [&](Vector2 point, float light) {
        const Color color = Engine::Lerp(Tint(), Color::White(), 0.5f * light);
        corners.push_back(
            {painting.Place(point), 0, 0, Engine::PackColor(color.WithAlpha(light * painting.Opacity)), 1});
    };
    for (int i = 0; i < Count; ++i) {
        const Spark spark = IsBurst ? Flying(i, _time) : Rising(i, _time);
        if (spark.Light <= 0) continue;
        const Vector2 middle = area.Min + area.Size() * spark.Place;
        const float reach = Reach * (0.4f + 0.6f * Paint::Chance(i, 4));
        const auto first = std::uint32_t(corners.size());
        add(middle, spark.Light);
        for (int side = 0; side < Sides; ++side) {
            // Long and short in turn: a star.
            add(middle + Paint::Turned({side % 2 ? reach * 0.35f : reach, 0}, side * 360.0f / Sides), 0);
            triangles.insert(triangles.end(), {first, first + 1 + side, first + 1 + (side + 1) % Sides});
        }
    }
    if (!corners.empty()) painting.List.AddTriangles(nullptr, painting.Clip, corners, triangles);
}

}    // namespace UISystem
