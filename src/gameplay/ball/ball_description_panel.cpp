/*
 * Shows the data of a ball and moves the panel to the other side of the lane while the ball would
 * pass behind it. Without a ball or a main camera, the panel keeps its place and opacity.
 */
#include "gameplay/ball/ball_description_panel.h"

#include <cmath>

#include "engine/render/camera.h"
#include "engine/scene/time.h"
#include "foundation/util/ui_utils.h"

void BallDescriptionPanel::Setup(const Ref<Sprite>& icon, const Text& name, std::string_view category,
                                 std::int32_t level) {
    BallImg->SetSource(icon);
    BallNameLbl->SetText(UIUtils::GetStringWithUpperLetter(name));
    BallTypeLbl->SetText(UIUtils::GetUpperString(category));
    BallLvlLbl->SetText("LVL " + std::to_string(level));
}

void BallDescriptionPanel::SetBallActiveState(bool) { DescriptionPanelCanvasGroup->SetAlpha(0.5f); }

/// It fades here and comes there: on its way it would cross the lane.
void BallDescriptionPanel::Update() {
    const Engine::Camera* camera = Engine::Camera::Main();
    if (!Ball || !camera) return;

    constexpr float Seconds = 0.25f, OtherSide = -776, BallRadius = 80;    // units
    const Rectangle& place = *Rectangle::On(Host());
    const Rect area = place.WorldArea();
    // Converts the radius from the panel's units into those of its area: at half scale, 80 becomes
    // 40.
    const float reach = BallRadius * area.Width() / place.Width();
    const bool isInTheWay = camera->WorldToScreenPoint(Ball->Position()).X > area.Min.X - reach;
    const float step = Engine::Time::FrameSeconds() / Seconds;
    _aside = Engine::Clamp01(_aside + (isInTheWay ? step : -step));
    // The side changes at 0.5, just where the opacity reaches 0, so the jump is unseen. At 0.25
    // the panel is half faded and still in place.
    Shift.X = _aside > 0.5f ? OtherSide : 0;
    Alpha = std::abs(1 - 2 * _aside);
}
