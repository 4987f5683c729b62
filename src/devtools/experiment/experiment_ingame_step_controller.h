#pragma once

#include <optional>
#include <set>

#include "devtools/experiment/conditions.h"
#include "engine/scene/component.h"
#include "gameplay/turn/turn_state_machine.h"

namespace Client {
class EntityTemplatesHolder;
}
namespace Engine {
class PhysicsBody;
struct Contact;
}    // namespace Engine
namespace Game {
class ExperimentSceneHolder;
class LaneSetup;
}    // namespace Game

namespace UISystem {
class InGameView;
}

namespace Experiment {

/// Plays the throws of one experiment in the match scene. Each finds its own conditions and leaves the lane as it was.
class ExperimentIngameStepController final : public Component {
public:
    // Set by whoever adds it.
    Ref<Client::PlayerData> Player;
    Ref<Client::EntityTemplatesHolder> Templates;
    Handle<UISystem::InGameView> Screen;
    ExperimentStage Stage = ExperimentStage::Empty;

    Event<> OnThrowBegan;
    Event<> OnExperimentEnded;

    const Ref<Game::TurnStateMachine>& Turn() const { return _turn; }    // of the present throw
    int FinishedThrows() const { return _finishedThrows; }

    void OnFirstFrame() override;
    void Update() override;
    void OnDestroy() override;

private:
    Routine Play();
    Routine PlayThrow();
    void SetUpLane();
    void BeginThrow();
    void UseBall();
    void EndThrow();
    void Apply(const Conditions& conditions);
    void Restore();
    void PushPin(const Engine::Contact& contact);

    Ref<Game::LaneSetup> _lane;
    Handle<Game::ObjectHolder> _scene;
    Handle<Game::ExperimentSceneHolder> _pinBox;
    Handle<Game::SlingshotModule> _slingshot;
    Ref<Game::TurnStateMachine> _turn;
    Ref<Shared::Messages::Models::MatchData> _match;

    Conditions _conditions;
    std::optional<float> _initialBackWallZ;
    float _deckUnevenness = 0;
    std::set<const Engine::PhysicsBody*> _pushedPins;    // in this throw
    int _finishedThrows = 0;
    bool _isIntroOver = false, _isPredictionReady = false, _hasTurnEnded = false;
};

}    // namespace Experiment
