#pragma once

#include "match_flow/scripted_players/scripted_bowler.h"

namespace Client::CoreLoop {
class CoreLoopStateMachine;
}

namespace Game {

/// Somebody who opens the game for the first time and does what it tells him: reads, taps what is lit, throws. Asked
/// once a frame, in whatever state the game is.
class ScriptedNewcomer final : public Object {
public:
    explicit ScriptedNewcomer(const Ref<Client::CoreLoop::CoreLoopStateMachine>& game) : _game(game) {}

    ScriptedBowler::Style Manner{.Haste = 0.3f};

    void Act();

private:
    void TakeLesson();
    void PlayMatch();
    void GoThroughMenu();
    bool TapOpenWindow();
    void Bowl(const Ref<TurnStateMachine>& turn, bool isLesson);

    const Ref<Client::CoreLoop::CoreLoopStateMachine> _game;
    Handle<ScriptedBowler> _bowler;    // goes with the lane
    double _nextTap = 0;
};

}    // namespace Game
