#include "menu/tutorial/tutorial_spin_line.h"

#include "engine/animation/tween.h"
#include "engine/scene/time.h"
#include "ui/kit/shapes.h"

namespace Tutorial {
namespace {

constexpr float PointDistance = 50;
constexpr float Max[TutorialSpinLine::POINT_COUNT] = {0, 0, 4, 5, 7, 10, 16, 24, 38, 54, 67, 85, 98, 114, 140};
constexpr float Normal[TutorialSpinLine::POINT_COUNT] = {0, 0, 4, 5, 7, 10, 16, 24, 34, 45, 59, 72, 86, 100, 108};

constexpr float StepsPerSecond = 12, StepsAtRest = 14;    // before it begins again

}    // namespace

std::vector<Vector2> TutorialSpinLine::Points() const {
    const float toMax = Engine::Clamp01(Step / LAST_MAX_STEP);
    const float toNormal = Engine::Clamp01((Step - LAST_MAX_STEP) / (LAST_NORMAL_STEP - LAST_MAX_STEP));
    std::vector<Vector2> points;
    for (int i = 0; i < POINT_COUNT; ++i)
        points.push_back({Engine::Mix(Max[i] * toMax, Normal[i], toNormal), PointDistance * float(i)});
    return points;
}

void TutorialSpinLine::OnActivated() {
    Graphic::OnActivated();
    Step = 0;
}

void TutorialSpinLine::Update() {
    Step += StepsPerSecond * Time::FrameSeconds();
    if (Step > LAST_NORMAL_STEP + StepsAtRest) Step = 0;
}

/// A dot for each point, smaller with the distance; as high as the element.
void TutorialSpinLine::Paint(const Engine::Painting& painting) {
    const Rect area = Area().Area();
    const float scale = area.Height() / (PointDistance * (POINT_COUNT - 1));
    const Ref<Sprite>& dot = Kit::ShapeOf(Kit::Shape::Pill);
    float size = 34;
    for (const Vector2 point : Points()) {
        const Vector2 middle = Vector2{area.Center().X, area.Min.Y} + point * scale;
        painting.AddQuad(dot->Source, {middle - Vector2{size, size} / 2, middle + Vector2{size, size} / 2}, dot->Area,
                         Tint());
        size *= 0.95f;
    }
}

}    // namespace Tutorial
