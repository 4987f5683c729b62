#pragma once

#include "gameplay/events/gameplay_event_system.h"
#include "gameplay/turn/turn_state_machine.h"

namespace Client {
class EntityTemplatesHolder;
}
namespace Shared::Messages::Configs {
struct RoomGame;
}
namespace Shared::Messages::Rpg {
struct PlayerRpgCharacteristics;
}

namespace Game {

/// The lane made ready for throws, the same way for every kind of match: ball, pins, rack, slingshot, prediction, and
/// what answers to a throw. Whose turn it is and what counts, the match decides. One a match:
///     _lane = Make<LaneSetup>(scene, player, templates, room);
///     _lane->UseControls(slingshot, ballMenu);                 // those of the match's window
///     _lane->UseCharacteristics(*player->PlayerItemStats.Characteristics());
///     _lane->AnswerWith(Make<MyEventContext>(_lane->Parts));
///     _lane->LoadPrediction(onReady);
/// Then for each throw OfferBalls, and a TurnStateMachine made of Parts with the match's score. Update each frame.
class LaneSetup final : public Object {
public:
    using Characteristics = Shared::Messages::Rpg::PlayerRpgCharacteristics;
    using RoomGame = Shared::Messages::Configs::RoomGame;
    using MatchBallState = BallSelectMenu::MatchBallState;

    LaneSetup(const Ref<Game::ObjectHolder>& scene, const Ref<Client::IPlayerData>& player,
              const Ref<Client::EntityTemplatesHolder>& templates, const Ref<RoomGame>& room);

    /// For local turns; a match adds its score and its surroundings.
    TurnParts Parts;
    const Ref<Gameplay::MatchSubject> Course = Make<Gameplay::MatchSubject>();

    float PinWeight = 1;    // of the room's usual one; set before the characteristics

    void UseControls(const Ref<SlingshotModule>& slingshot, const Ref<BallSelectMenu>& ballMenu);
    /// What the thrower's gear means for his throws. The opponent's while his turn is shown.
    void UseCharacteristics(const Characteristics& thrower);
    void AnswerWith(const Ref<Gameplay::IEventContext>& context);
    /// The line that shows where the ball will go. It takes some frames.
    void LoadPrediction(const Callback<>& onLoaded = {});

    void OfferBalls(const std::vector<Ref<MatchBallState>>& balls, bool isPlayerTurn, bool mayBeCritical = true);
    void TrackPrediction(bool isTracked);
    void Update();    // after the match
    void Clear();     // before the scene goes

private:
    void ConnectPrediction();
    void OnPredictionLoaded();
    void OnBallSelected(const Text& ballId);
    void OnAimEnded();

    const Ref<Client::EntityTemplatesHolder> _templates;
    const Ref<RoomGame> _room;
    Ref<Gameplay::GameplayEventSystem> _events;
    Callback<> _onPredictionLoaded;
};

}    // namespace Game
