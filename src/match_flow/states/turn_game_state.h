#pragma once

#include "match_flow/states/turn_controllers.h"

namespace Game {

class FamePrediction;

/// One throw, the local player's or the opponent's recorded one. It is counted once, when the deck is swept.
class TurnGameState : public BaseState<GameStateMachine, Core::InGameState> {
public:
    explicit TurnGameState(GameStateMachine* match);
    ~TurnGameState() override;

    void OnEnter() override;
    void Execute(float seconds) override;
    void OnExit() override;
    void FixedUpdate(float seconds);

    /// The local player's turn in play, or none.
    Ref<PlayerControllWrapper> LocalTurn() const { return _turn.As<PlayerControllWrapper>(); }

private:
    void OfferBalls(bool isPlayerTurn);
    void SwitchToScore() { _context->SwitchState(Core::InGameState::Score); }
    void OnPinsCount();
    void CountTurn(ITurnControllWrapper& played);
    void ShowPins();
    std::int32_t ShowFamePoints();    // gives the player's own

    Ref<ITurnControllWrapper> _turn;
    Ref<FamePrediction> _prediction;
    Ref<Shared::Messages::Models::PlayerFrameData> _frame;
    bool _isCounted = false;
};

}    // namespace Game
