#pragma once

#include "match_flow/states/game_state_machine.h"
#include "player/analytic_data.h"

namespace Game {

/// What the local player's turn sets off around the lane in a match.
class PvpTurnSurroundings final : public ITurnSurroundings {
public:
    explicit PvpTurnSurroundings(const Ref<GameStateMachine>& match) : _match(match) {}

    bool IsTurnEndless() const override;
    void LockFrameMonitor() override { _match->Screen().FrameMonitor->Lock(); }
    void OnBallSelectMenuSwitched(bool isOpened) override;
    void SwitchChatInput(bool isAvailable) override;

    void OnDragStarted() override;
    void OnBallChosen(const Text& ballId) override;
    void OnThrown(const ThrowFacts& facts) override;

private:
    const Handle<GameStateMachine> _match;
};

/// The first real match of a new player is told step by step.
void TrackLesson(const GameStateMachine& match, const char* step, const Client::AnalyticData& data = {});

}    // namespace Game
