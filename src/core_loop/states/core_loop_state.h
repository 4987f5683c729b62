#pragma once

#include "common/services.h"
#include "foundation/state/finite_state_machine.h"

namespace Client::CoreLoop {

class CoreLoopStateMachine;

ENUM(CoreLoopState, std::int32_t, Init, Authorization, Loading, MainMenu, Game, MatchLoading, TutorialGame,
     ExperimentGame, PVEGame)

/// What the frames bring to the current state, from the frame after its entry on.
class IMonoState {
public:
    virtual void Update(float /*deltaTime*/) {}
    virtual void FixedUpdate(float /*deltaTime*/) {}
    virtual void HandleBackAction() {}

protected:
    ~IMonoState() = default;
};

/// Base of the states of the core loop.
class MonoState : public BaseState<CoreLoopStateMachine, CoreLoopState>, public IMonoState {
public:
    using BaseState::BaseState;

protected:
    const Ref<Client::Services>& Services() const;
    bool IsCurrent() const;
};

/// Put one beside each state:
///     const RegisterState<GameState> game{CoreLoopState::Game};
using MakeState = Ref<IState<CoreLoopState>> (*)(CoreLoopStateMachine* context);
void AddStateClass(CoreLoopState name, MakeState make);
bool HasStateClass(CoreLoopState name);
template <class State>
struct RegisterState {
    explicit RegisterState(CoreLoopState name) {
        AddStateClass(name,
                      [](CoreLoopStateMachine* context) -> Ref<IState<CoreLoopState>> { return Make<State>(context); });
    }
};

}    // namespace Client::CoreLoop
