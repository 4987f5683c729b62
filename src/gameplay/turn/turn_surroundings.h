#pragma once

#include "gameplay/slingshot/slingshot_throw_status.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "player/player_data.h"

namespace Game {

/// What is remembered of a throw for statistics.
struct ThrowFacts {
    float Power = 0;
    Core::SlingshotThrowStatus Accuracy{};
    std::int32_t Spin = 0;
    Text BallId;
    std::int32_t BallLevel = 0;
    float TurnSeconds = 0, AimSeconds = 0;
    ExtraEffectHelper::ExtraEffectType Effect{};
};

/// What the local player's turn sets off in the rest of the match: on the screen, in the chat, in statistics.
/// Modes of play that lack one of these leave it out.
class ITurnSurroundings : public Object {
public:
    virtual bool IsTurnEndless() const { return false; }    // for developers

    virtual void LockFrameMonitor() {}                // hides the score, and keeps it hidden
    virtual void OnBallSelectMenuSwitched(bool) {}    // the chat keeps out of the rack's way
    virtual void SwitchChatInput(bool) {}

    virtual void OnDragStarted() {}
    virtual void OnBallChosen(const Text&) {}
    virtual void OnThrown(const ThrowFacts&) {}
};

}    // namespace Game
