#pragma once

#include "core_loop/states/core_loop_state.h"
#include "engine/core/task.h"

namespace Core {
enum class InGameState : std::int32_t;
}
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
    void OnMatchGoesOn(Core::InGameState state);
    void OnMainMenuClick();
    void OnTransferUIShowed();
    void OnGameEnded();

    Ref<Game::GameStateMachine> _match;
    Ref<Shared::Messages::MatchSyncResponse> _sync;
    float _stillSeconds = 0;    // since something has happened in the match
};

}    // namespace Client::CoreLoop
