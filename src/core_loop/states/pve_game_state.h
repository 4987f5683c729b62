#pragma once

#include "core_loop/states/core_loop_state.h"

namespace Game {
class PVEGameStateMachine;
}
namespace Shared::Messages {
struct MatchSyncResponse;
}

namespace Client::CoreLoop {

/// Hosts a match in a tower. Which one it is says the network's router.
class PVEGameState final : public MonoState, public IParametrizedState<Ref<Shared::Messages::MatchSyncResponse>> {
public:
    explicit PVEGameState(CoreLoopStateMachine* context);
    ~PVEGameState() override;

    void SetParameters(Ref<Shared::Messages::MatchSyncResponse>) override {}
    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;

    const Ref<Game::PVEGameStateMachine>& Match() const { return _match; }    // while it is played

private:
    void HandleExitClick();
    void OnTransferUIShowed();

    Ref<Game::PVEGameStateMachine> _match;
};

}    // namespace Client::CoreLoop
