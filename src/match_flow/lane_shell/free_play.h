#pragma once

#include "gameplay/physics/turn_state_machine.h"
#include "match_rules/ball_select_runtime_player_helper.h"
#include "match_rules/records/match_data.h"

namespace Client {
class EntityTemplatesHolder;
}

namespace Game {

class FamepointsModule;
class LaneScreen;
class LaneSetup;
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
    Routine PlayGame();
    void ShowBowler();
    Routine PlayThrow();
    void BeginGame();
    void BeginThrow();
    Shared::Messages::ThrowResult EndThrow();
    std::vector<Ref<BallSelectMenu::MatchBallState>> OfferedBalls() const;
    void OnIntroEnded() { _isIntroOver = true; }
    void OnTurnEnded() { _hasTurnEnded = true; }

    Ref<SignIn> _signIn;
    Ref<Client::PlayerData> _player = Make<Client::PlayerData>();
    List<Ref<BallSelectMenu::MatchBallState>> _ownBalls;
    Ref<Client::EntityTemplatesHolder> _templates;
    Ref<FamepointsModule> _fame;
    Ref<LaneSetup> _lane;    // once all is ready
    Handle<ObjectHolder> _scene;
    Handle<SlingshotModule> _slingshot;
    Handle<BallSelectMenu> _menu;
    Handle<LaneScreen> _screen;

    bool _isIntroOver = false;

    // Of the present game.
    Ref<MatchData> _match;
    Ref<TurnStateMachine> _turn;
    Kesh::Match::BallSelectRuntimePlayerHelper _balls;
    bool _hasTurnEnded = false;
};

}    // namespace Game
