#pragma once

#include "gameplay/events/gameplay_event_system.h"
#include "gameplay/physics/turn_state_machine.h"
#include "match_rules/ball_select_runtime_player_helper.h"
#include "match_rules/records/match_data.h"

namespace Client {
class EntityTemplatesHolder;
}

namespace Game {

class FamepointsModule;
class LaneScreen;
class SignIn;

/// One player alone on the lane: throw after throw, three frames a game, game after game. The game server
/// tells the player's gear and balls; without one a set of the house is lent.
class FreePlay : public Component {
public:
    using MatchData = Shared::Messages::Models::MatchData;

    Event<> OnThrowBegan;    // the rack slides in
    Event<> OnGameEnded;     // the result is on the screen

    // From the first throw on.
    const MatchData& Score() const { return *_match; }
    const Ref<TurnStateMachine>& Turn() const { return _turn; }
    LaneScreen& Display() const { return *_screen; }

    void OnFirstFrame() override;
    void Update() override;

private:
    Routine Play();
    Routine LoadLane();
    Routine SetUp();
    void BuildScreen();
    void TakeGear();
    bool TakeOwnGear();    // false when the server has not told it
    void BorrowGear();
    void UseStats();
    Routine PlayGame();
    void ShowBowler();
    Routine PlayThrow();
    void SetUpRack();
    void SetUpSlingshot();
    void SetUpPrediction();
    void SetUpEffects();
    void BeginGame();
    void BeginThrow();
    Shared::Messages::ThrowResult EndThrow();
    std::vector<Ref<BallSelectMenu::MatchBallState>> OfferedBalls() const;
    void OnIntroEnded() { _isIntroOver = true; }
    void OnTurnEnded() { _hasTurnEnded = true; }
    void OnBallSelected(const Text& ballId);

    Ref<SignIn> _signIn;
    Ref<Client::PlayerData> _player = Make<Client::PlayerData>();
    List<Ref<BallSelectMenu::MatchBallState>> _ownBalls;
    Ref<Client::EntityTemplatesHolder> _templates;
    Ref<BallSelectModule> _rack = Make<BallSelectModule>();
    Ref<ExtraEffectHelper> _effects;
    Ref<FamepointsModule> _fame;
    Handle<ObjectHolder> _scene;
    Handle<SlingshotModule> _slingshot;
    Handle<BallSelectMenu> _menu;
    Handle<LaneScreen> _screen;

    Ref<Gameplay::PhysicSubject> _physics = Make<Gameplay::PhysicSubject>();
    Ref<Gameplay::MatchSubject> _course = Make<Gameplay::MatchSubject>();
    Ref<Gameplay::GameplayEventSystem> _events;

    bool _isIntroOver = false;
    TurnParts _parts;    // of every game, but for its score

    // Of the present game.
    Ref<MatchData> _match;
    Ref<TurnStateMachine> _turn;
    Kesh::Match::BallSelectRuntimePlayerHelper _balls;
    bool _hasTurnEnded = false;
};

}    // namespace Game
