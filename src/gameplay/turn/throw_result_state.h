#pragma once

#include "gameplay/turn/ball_way.h"
#include "gameplay/turn/turn_state_machine.h"

namespace Game {

/// Watches ball and pins until the throw can be scored.
class ThrowResultState : public BaseState<TurnStateMachine, Core::TurnState> {
public:
    ENUM_MEMBER(WaitState, std::int32_t, None, StartDelay, BallAction, SkipWaiting, PinAction, ScoreAction, PostDelay,
                ExtraEffect)

    using BaseState::BaseState;

    void OnEnter() override;
    void Execute(float deltaTime) override;
    void OnExit() override;

private:
    void Wait(WaitState state);
    void WaitForScore();
    void CountPins();
    bool IsBallMoving() const;
    bool CanBeSkipped() const;
    bool HasLuck() const;
    bool ArePinsDone() const;
    void TossPin() const;

    void OnPinHit(const Contact& contact);
    void OnLaneHit();
    void OnGutterHit();

    WaitState _state = WaitState::None;
    float _time = 0;    // seconds in this state
    BallWay _way;
    bool _areCounted = false;
};

}    // namespace Game
