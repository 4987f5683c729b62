#pragma once

#include "core_loop/states/core_loop_state.h"

namespace Game {
class LaneSetup;
}
namespace Shared::Messages {
struct MatchSyncResponse;
}
namespace Tutorial {
class TutorialIngameStepController;
}
namespace UISystem {
class InGameController;
class InGameTutorialController;
}    // namespace UISystem

namespace Client::CoreLoop {

/// A new player's lessons on the lane, instead of a match. They are given on the first lane, with pins that pass a blow
/// on well.
class TutorialGameState final : public MonoState, public IParametrizedState<Ref<Shared::Messages::MatchSyncResponse>> {
public:
    explicit TutorialGameState(CoreLoopStateMachine* context);
    ~TutorialGameState() override;

    void SetParameters(Ref<Shared::Messages::MatchSyncResponse>) override {}
    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;

    const Ref<Tutorial::TutorialIngameStepController>& Lessons() const { return _lessons; }    // once they are prepared

private:
    void PhysicLoaded();
    void SetUpThrows();
    void StartGame();
    void HandleTutorialEnded();

    Ref<Game::LaneSetup> _lane;
    Ref<UISystem::InGameController> _screen;
    Ref<UISystem::InGameTutorialController> _guide;
    Ref<Tutorial::TutorialIngameStepController> _lessons;
};

}    // namespace Client::CoreLoop
