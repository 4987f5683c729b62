/*
 * Slides its object up and back in a quarter of a second each way, keeping the share of the way
 * travelled, so that a change of direction midway turns round without a jump.
 */
#include "match_flow/hud/lifts.h"

#include "engine/animation/ease.h"
#include "engine/scene/time.h"

namespace Game {

void Lifts::SwitchTo(bool isUp) {
    _isUp = isUp;
    // Set at once, before the fading has begun.
    IsAway = isUp && FadesAbove;
}

void Lifts::PutUp() {
    SwitchTo(true);
    _share = 1;
    Show();
}

void Lifts::Update() {
    constexpr float Seconds = 0.25f;
    const float step = Time::FrameSeconds() / Seconds;
    _share = Engine::Clamp01(_share + (_isUp ? step : -step));
    Show();
}

void Lifts::Show() {
    const float lifted = Engine::Eased(Engine::Ease::InOutQuad, _share);
    Shift.Y = Height * lifted;
    if (FadesAbove) Alpha = 1 - lifted;
}

}    // namespace Game
