#pragma once

#include <random>

#include "gameplay/physics/turn_state_machine.h"

namespace Game {

/// Throws by itself, with a finger like anybody's: takes a ball off the rack, rolls it aside, pulls it back
/// and lets go when the aim looks right. The same seed bowls the same game.
class ScriptedBowler : public Component {
public:
    struct Style {
        float LeastPull = 0.72f, MostPull = 0.8f;    // metres
        float Carelessness = 0.02f;                  // how far off the middle it may let go; 0 to 1
        float Haste = 1;                             // shortens the pauses
    };
    Style Manner;
    std::mt19937 Chance{1};

    /// Once the rack slides in.
    void Throw(const Ref<TurnStateMachine>& turn) { StartRoutine(Bowl(turn)); }

private:
    Routine Bowl(Ref<TurnStateMachine> turn);
    Routine Move(Ref<TurnStateMachine> turn, Vector3 from, Vector3 to);
    Routine WaitForAim(Ref<TurnStateMachine> turn);
    float ChooseLine(const PinHolder& pins);
    float Between(float least, float most) { return std::uniform_real_distribution(least, most)(Chance); }
    int Below(int count) { return std::uniform_int_distribution(0, count - 1)(Chance); }
};

}    // namespace Game
