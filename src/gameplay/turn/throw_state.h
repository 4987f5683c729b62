#pragma once

#include "foundation/console/command_list.h"
#include "gameplay/turn/turn_state_machine.h"

namespace Game {

/// The player picks a ball, aims and throws, or lets the time run out.
class ThrowState : public BaseState<TurnStateMachine, Core::TurnState> {
public:
    using BaseState::BaseState;

    void OnEnter() override;
    void Execute(float deltaTime) override;
    void OnExit() override;

private:
    void HandleBallThrow(Vector3 force);
    void HandleSlingshotModeChanged(Core::SlingshotMode mode);
    void HandleBallSelectMenuSwitched(bool isOpened);
    void HandleBallSelectChanged(bool shouldOpen);
    void HandleBallSelected(const Text& ballId);
    void NoteThrow(float power) const;

    void AddConsoleCommands();

    float _turnTime = 0;
    bool _isCalculatedChancesForBalls = false;
    Console::CommandList _commands;
};

}    // namespace Game
