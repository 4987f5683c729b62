#pragma once

#include <functional>
#include <random>

#include "gameplay/turn/turn_state_machine.h"

namespace Game {

/// Throws by itself, with a finger like anybody's: takes a ball off the rack, rolls it aside, pulls it back
/// and lets go when the aim looks right. The same seed bowls the same game.
class ScriptedBowler : public Component {
public:
    struct Style {
        float LeastPull = 0.72f, MostPull = 0.8f;    // metres
        float Carelessness = 0.02f;                  // how far off the middle it may let go; 0 to 1
        float Haste = 1;                             // shortens the pauses
        float Aside = 0;                             // metres it may start beside the best line
    };
    Style Manner;
    std::mt19937 Chance{1};

    /// Once the rack slides in.
    void Throw(const Ref<TurnStateMachine>& turn) { _throw = StartRoutine(Bowl(turn)); }
    /// A throw for which only some of the controls are there: aims with the pad, or spins.
    void Learn(const Ref<TurnStateMachine>& turn) { _throw = StartRoutine(TakeLesson(turn)); }
    bool IsThrowing() const { return _throw.IsRunning(); }

private:
    Routine Bowl(Ref<TurnStateMachine> turn);
    Routine TakeLesson(Ref<TurnStateMachine> turn);
    Routine Slide(Handle<SceneObject> pad, float way, std::function<bool()> isThere);
    Routine Pull(Ref<TurnStateMachine> turn, float x);
    Routine Move(Ref<TurnStateMachine> turn, Vector3 from, Vector3 to);
    Routine WaitForAim(Ref<TurnStateMachine> turn);
    float ChooseLine(const PinHolder& pins);
    float Aside();
    float Between(float least, float most) { return std::uniform_real_distribution(least, most)(Chance); }
    int Below(int count) { return std::uniform_int_distribution(0, count - 1)(Chance); }

    RoutineHandle _throw;
};

}    // namespace Game
