#pragma once

#include "core_loop/states/core_loop_state.h"
#include "engine/core/task.h"

namespace Game {
class GameStateMachine;
}
namespace Shared::Messages {
struct MatchSyncResponse;
}

namespace Client::CoreLoop {

/// Hosts a match against another player, or a practice, on the lane that was loaded for it.
class GameState final : public MonoState, public IParametrizedState<Ref<Shared::Messages::MatchSyncResponse>> {
public:
    explicit GameState(CoreLoopStateMachine* context);
    ~GameState() override;

    void SetParameters(Ref<Shared::Messages::MatchSyncResponse> sync) override { _sync = std::move(sync); }
    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;
    void FixedUpdate(float deltaTime) override;

    const Ref<Game::GameStateMachine>& Match() const { return _match; }    // while it is played

private:
    void OnMainMenuClick();
    void OnTransferUIShowed();
    void OnGameEnded();

    Ref<Game::GameStateMachine> _match;
    Ref<Shared::Messages::MatchSyncResponse> _sync;
};

}    // namespace Client::CoreLoop
