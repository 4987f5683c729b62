#pragma once

#include "foundation/state/subscriptions.h"
#include "match_flow/states/game_state_machine.h"

namespace Game {

/// What a throw has brought, told all at once while the deck is swept: the word for it, the new score, the followers
/// won.
class ThrowTally : public Object {
public:
    explicit ThrowTally(GameStateMachine& match) : _match(&match) {}

    void Tell();    // the throw has just been counted
    bool IsTold() const { return _untold == 0; }

private:
    void OnCheerEnded();
    void OnPartTold();
    void OnRead() { _untold = 0; }

    const Handle<GameStateMachine> _match;
    Subscriptions _shown;
    int _untold = 0;    // parts, and the pause in which they are read
};

}    // namespace Game
