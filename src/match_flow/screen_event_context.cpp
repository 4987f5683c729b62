#include "match_flow/screen_event_context.h"

#include "engine/scene/scene.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/hall/crowd.h"

namespace Game {

using Shared::Messages::ThrowResult;

void ScreenEventContext::PlayThrowResultFX(ThrowResult result) {
    _cheers->PlayThrowResultFX(result, _turn->PinsDown, _turn->ThrowPower > 0);
    _scene->GameAnimationController->MakeRoomBelowPins();    // for the text, or for the machine only
    const bool isFeast =
        result == ThrowResult::Strike || result == ThrowResult::Spare || result == ThrowResult::SpareAfterSplit;
    const auto crowd = isFeast ? Scenes::FindFirst<Gameplay::Crowd>() : nullptr;
    if (crowd) crowd->Applaud();
}

void ScreenEventContext::PlaySpeedFX(float throwPower) {
    LaneEventContext::PlaySpeedFX(throwPower);
    _streaks->Play(throwPower);
}
void ScreenEventContext::StopSpeedFX() {
    LaneEventContext::StopSpeedFX();
    if (_streaks) _streaks->Stop();
}

void ScreenEventContext::PlayBallHitPinFX() {
    LaneEventContext::PlayBallHitPinFX();
    _lights->BlinkForHit();
}

}    // namespace Game
