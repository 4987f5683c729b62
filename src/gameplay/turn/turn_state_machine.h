#pragma once

#include "foundation/state/finite_state_machine.h"
#include "gameplay/ball/ball_select_module.h"
#include "gameplay/events/subject.h"
#include "gameplay/scene/object_holder.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/turn/turn_context.h"
#include "gameplay/turn/turn_surroundings.h"
#include "match_rules/records/constants.h"

namespace Shared::Messages::Models {
struct MatchData;
}

namespace Core {

ENUM(TurnState, std::int32_t, Init, Throw, ThrowResult, Exit)

}    // namespace Core

namespace Game {

/// What a local turn works with.
struct TurnParts {
    Handle<Game::ObjectHolder> ObjectHolder;
    Handle<Client::IPlayerData> PlayerData;
    Handle<ISlingshot> Slingshot;
    Handle<::BallSelectMenu> BallSelectMenu;
    Ref<Shared::Messages::Models::MatchData> MatchData;    // of the local player
    Ref<Gameplay::PhysicSubject> PhysicSubject;
    Ref<TurnContext> StateContext;
    Ref<Game::BallSelectModule> BallSelectModule;
    Ref<ExtraEffectHelper> EffectHelper;
    Ref<ITurnSurroundings> Surroundings = Make<ITurnSurroundings>();
};

/// Hands the slingshot all that it works with. Once a match.
void ConnectSlingshot(const TurnParts& parts);

/// The local player's turn: ball and pins are set up, he throws or runs out of time, and the turn ends once
/// everything on the lane has come to rest.
class TurnStateMachine : public FiniteStateMachine<Core::TurnState> {
public:
    explicit TurnStateMachine(TurnParts parts);    // with its four states

    const TurnParts Parts;
    float TurnDuration = Shared::Messages::Constants::TURN_DURATION;    // seconds for the throw

    Event<> OnThrowEnded;    // the ball has left the hand
    Event<> OnPinsCount;     // as they are now; the deck is swept
    Event<> OnTurnEnded;
};

class InitTurnState : public BaseState<TurnStateMachine, Core::TurnState> {
public:
    using BaseState::BaseState;
    void OnEnter() override;
};

class ExitTurnState : public BaseState<TurnStateMachine, Core::TurnState> {
public:
    using BaseState::BaseState;
};

}    // namespace Game
