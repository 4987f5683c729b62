/*
 * Runs game after game for one player on the lane as a single coroutine, which loads the scenes,
 * sets up controls and screen, and then bowls. The coroutine fixes the order of the steps, while
 * Update drives the turn's state machine frame by frame; callbacks raise the flags _isIntroOver
 * and _hasTurnEnded, and the coroutine waits for them. Gear comes from the sign-in or from a lent
 * set and is taken before a game begins, not within it. One turn context carries the fame points
 * for the turn, the fame module and the event context alike.
 */
#include "match_flow/lane_shell/free_play.h"

#include <limits>

#include "core_loop/presentation/unit_animator.h"
#include "core_loop/resources/resource_system.h"
#include "engine/render/screen.h"
#include "engine/scene/time.h"
#include "foundation/sound/sound_manager.h"
#include "gameplay/physics/ball.h"
#include "gameplay/physics/ball_render.h"
#include "gameplay/physics/pin_holder.h"
#include "gameplay/scene/crowd.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "match_flow/constants.h"
#include "match_flow/hud/ball_select_content.h"
#include "match_flow/lane_event_context.h"
#include "match_flow/lane_setup.h"
#include "match_flow/lane_shell/lane_screen.h"
#include "match_flow/lane_shell/sign_in.h"
#include "match_flow/presentation/camera_follow.h"
#include "match_flow/presentation/game_animations_state_controller.h"
#include "match_rules/client/famepoints_module.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/match/throw_tuning.h"
#include "model/entities/base_entity.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"

using namespace Engine;

namespace Game {
namespace {

using namespace Shared::Messages;
using Core::TurnState;
using Models::PlayerBallsData;

constexpr std::int32_t Room = 1;

// When this has passed, play starts with lent gear; BeginGame takes up a login that comes later.
constexpr float LongestSignIn = 3;    // seconds

// What the house lends: the stats of somebody who has played for a while, his figure, and six balls.
constexpr std::int32_t LentStat = 40;
constexpr const char* LentBowler = "character_1";
constexpr const char* LentBalls[] = {"power_1", "trajectory_1", "spin_1", "newbie_6", "power_2", "spin_3"};

Ref<BallSelectMenu::MatchBallState> MakeBall(const Text& id, std::int32_t level) {
    auto ball = Make<BallSelectMenu::MatchBallState>();
    ball->BallTemplateId = id;
    ball->Level = level;
    return ball;
}

Ref<Configs::RoomGame> RoomData() {
    return Client::ConfigLocator::GetTypedConfig<Configs::RoomsConfig>()->GetRoomData(Room);
}

void Applaud() {
    if (const auto crowd = Scenes::FindFirst<Gameplay::Crowd>()) crowd->Applaud();
}

/// What the events of a throw set off when one plays alone.
class FreePlayEventContext final : public LaneEventContext {
public:
    // Takes the slingshot and the turn context out of the parts once. Replacing either of them in
    // LaneSetup's Parts afterwards would not reach this object.
    FreePlayEventContext(const TurnParts& parts, Ref<FamepointsModule> fame, Ref<LaneScreen> screen)
        : LaneEventContext(parts),
          _slingshot(parts.Slingshot),
          _turn(parts.StateContext),
          _fame(std::move(fame)),
          _screen(screen) {}

    // Cheer uses the pin count that the last ShowScore stored, so the score has to be shown before
    // this is called; EndThrow does that before it returns the result. The base version is not
    // called here, unlike in PlayBallHitPinFX.
    void PlayThrowResultFX(ThrowResult result) override {
        _screen->Cheer(result);
        if (result == ThrowResult::Strike || result == ThrowResult::Spare || result == ThrowResult::SpareAfterSplit)
            Applaud();
    }
    void PlayBallHitPinFX() override {
        LaneEventContext::PlayBallHitPinFX();
        _screen->BlinkForHit();
    }
    std::int32_t GetFamePoints() const override { return _turn->FamePoints; }
    void SetFamePoints(std::int32_t points) override { _turn->FamePoints = points; }
    std::int32_t CalculateFamepointValue(FamePointsValuesTypes kind, float measured) override {
        return _fame->CalculateFPValue(kind, measured);
    }
    float GetFamepointForCurrentThrowStatus() override {
        return _fame->GetAccurancyProgress(_slingshot->ThrowStatus().Get());
    }
    void AddThrowFamepoints(FamePointsValuesTypes kind, std::int32_t points, const std::string& words) override {
        _fame->AddThrowFP(kind, points, words);
        // The total is the context's sum at this moment plus the new points: with 30 in the
        // context and 10 earned, the screen reads +40. Entries of zero points are recorded but not
        // shown.
        if (points > 0) _screen->ShowFame(words, _turn->FamePoints + points);
    }

private:
    Handle<SlingshotModule> _slingshot;
    Ref<TurnContext> _turn;
    Ref<FamepointsModule> _fame;
    Handle<LaneScreen> _screen;
};

}    // namespace

// ---- Setting up

void FreePlay::OnFirstFrame() { StartRoutine(Play()); }

Routine FreePlay::LoadLane() {
    Client::ResourceSystem::Initialize();
    const Ref<SceneLoad> first = Scenes::LoadAdditive(Constants::INIT_SCENE_NAME);
    const auto isReady = [first] { return first->IsDone(); };
    co_await Until(isReady);
    // Made only after the init scene has finished loading, and started before the game scene, so
    // that the login runs while the lane is still loading.
    _signIn = Make<SignIn>();
    _signIn->Start();

    // Nobody waits for this load. Only the game scene is searched for the ObjectHolder below, so
    // only that one must be complete.
    Scenes::LoadAdditive(Constants::GAME_VISUAL_SCENE_NAME);
    const Ref<SceneLoad> load = Scenes::LoadAdditive(Constants::GAME_SCENE_NAME);
    const auto isLoaded = [load] { return load->IsDone(); };
    co_await Until(isLoaded);
    _scene = load->Loaded()->FindOnRoots<ObjectHolder>();
    _scene->PinHolder->SpawnPins(Shared::Messages::Constants::PIN_COUNT);
}

Routine FreePlay::SetUp() {
    const double start = Time::RealNow();
    // Ends at the login or after the time limit, whichever comes first. After this line the
    // routine does not pause again, so Update cannot meet a _lane that is only half set up.
    co_await Until([this, start] { return _signIn->IsDone() || Time::RealNow() - start > LongestSignIn; });
    BuildScreen();
    _templates = Make<Client::EntityTemplatesHolder>();
    _templates->Setup();
    _fame = Make<FamepointsModule>();
    // The order matters from here: UseControls needs what BuildScreen made, and TakeGear writes to
    // the player, the templates, _fame and _lane, all of which must exist by then.
    _lane = Make<LaneSetup>(_scene.Lock(), _player, _templates, RoomData());
    _lane->UseControls(_slingshot.Lock(), _menu.Lock());
    TakeGear();
    _slingshot->SwitchControl(SlingshotModule::ControlType::Slingshot);
    _lane->LoadPrediction();
    _lane->Parts.EffectHelper->EffectType().Bind(Bind<&LaneScreen::Announce>(_screen.Lock()));
    _lane->AnswerWith(Make<FreePlayEventContext>(_lane->Parts, _fame, _screen.Lock()));
}

void FreePlay::BuildScreen() {
    const Ref<SceneObject> canvas = SceneObject::Create("Screen");
    canvas->Add<Canvas>();
    CanvasScaler* scaler = canvas->Add<CanvasScaler>().Get();
    // Picks the side by which the canvas is scaled, so that the whole reference area fits. With a
    // 16:9 reference, a 21:9 screen gives 1 and a 4:3 screen gives 0. An unchanged value is not
    // set again, since this also runs as a resize handler.
    const auto showAll = Bind(this, [scaler] {
        const Vector2 screen = Screen::Size(), reference = scaler->ReferenceResolution();
        const float match = screen.X / screen.Y > reference.X / reference.Y ? 1 : 0;
        if (scaler->Match() != match) scaler->SetMatch(match);
    });
    showAll();
    Rectangle::On(*canvas)->OnResized().Attach(showAll);
    _slingshot = SlingshotContent::BuildOnScreen(*canvas);
    _menu = BuildBallSelectMenu(*canvas);
    _screen = LaneScreen::Build(*canvas);
    _menu->SwitchState(false);
    _signIn->Trouble().Bind(Bind<&LaneScreen::ShowTrouble>(_screen.Lock()));
}

/// The player's own, or what the house lends to whom the server has not named yet.
void FreePlay::TakeGear() {
    // TakeOwnGear gives up before it changes anything, so BorrowGear never mixes with half of the
    // player's own set. Either one must come first, because the lane's characteristics and the
    // fame module are fed from the stats it leaves.
    if (!TakeOwnGear()) BorrowGear();
    _lane->UseCharacteristics(*LaneSetup::CharacteristicsOf(_player->PlayerItemStats));
    _fame->Init(Client::ConfigLocator::GetTypedConfig<Configs::FamePointsConfig>(), RoomData(),
                _player->PlayerItemStats.Charisma.Value(), _lane->Parts.StateContext);
}

bool FreePlay::TakeOwnGear() {
    if (!_signIn->IsDone()) return false;
    const auto inventory = _signIn->Player()->GetComponent<Models::PlayerSharedInventory>();
    // A login alone is not enough: without an inventory, or with an empty rack, the lent set is
    // used and PlayerId stays as it was, so BeginGame will try again before the next game.
    if (!inventory || !inventory->Rackspot || inventory->Rackspot->Entities.IsBlank()) return false;

    _player->PlayerId.Set(_signIn->Player()->PlayerId);
    const auto& gear = inventory->Presets[inventory->ActivePreset]->Entities;
    _player->PlayerItemStats.UpdateStats(gear, inventory->Rackspot->Entities, *inventory, *_templates);
    _scene->UnitAnimator->SetupCharacter(gear);
    _ownBalls = decltype(_ownBalls)::Empty();
    for (const Text& id : inventory->Rackspot->Entities) {
        const auto owned = inventory->GetArsenalItem(id).As<Entities::BaseUpgradeableEntity>();
        // A ball on the rack that is not found in the arsenal as an upgradeable entity counts as
        // level 1.
        _ownBalls.Add(MakeBall(id, owned ? owned->Level : 1));
    }
    return true;
}

void FreePlay::BorrowGear() {
    Client::PlayerItemStats& stats = _player->PlayerItemStats;
    for (auto* stat :
         {&stats.SpeedStat, &stats.LoftStat, &stats.AccuracyStat, &stats.ConcentrationStat, &stats.StaminaStat})
        stat->Set(LentStat);
    _scene->UnitAnimator->SetupCharacter({LentBowler});
    _ownBalls = decltype(_ownBalls)::Empty();
    for (const char* id : LentBalls) _ownBalls.Add(MakeBall(id, 1));
}

// ---- The course of play

void FreePlay::Update() {
    // _lane is empty until SetUp has made it, and _turn until the first BeginGame, yet frames pass
    // during both waits.
    if (!_lane) return;
    if (_turn) _turn->Execute(Time::FrameSeconds());
    _lane->Update();
}

Routine FreePlay::Play() {
    co_await LoadLane();
    // One looks around the hall while the player signs in.
    _scene->GameAnimationController->PlayIntro(true, Bind<&FreePlay::OnIntroEnded>(this));
    co_await SetUp();
    _screen->Say(SoundTypes::IngameWelcome);
    // The intro runs alongside SetUp and may end before it. A flag remembers that, where waiting
    // for the event itself could miss it.
    co_await Until([this] { return _isIntroOver; });

    while (true) {
        co_await PlayGame();
        ShowBowler();
        _screen->ShowResult(*_match);
        OnGameEnded.Raise();
        // The button on the result panel hides the panel, and that is the signal for the next
        // game.
        co_await Until([this] { return !_screen->IsResultShown(); });
    }
}

/// Glad or sad about the game, before the lane.
void FreePlay::ShowBowler() {
    // The same bound at which LaneScreen::ShowResult changes from "GAME OVER" to "WELL BOWLED!";
    // keep the two in step, or the bowler's mood will contradict the words.
    constexpr int GoodScore = 40;
    using Mood = UnitAnimator::UnitAnimationTypes;
    _scene->GameAnimationController->ShowCharacter();
    const bool isGood = _match->GetScore() >= GoodScore;
    _scene->UnitAnimator->PlayUnitAnimation(isGood ? Mood::Happiness : Mood::Sadness, false);
    if (isGood) Applaud();
}

Routine FreePlay::PlayGame() {
    BeginGame();
    while (!_match->IsCompleted) co_await PlayThrow();
}

void FreePlay::BeginGame() {
    SoundManager::Instance().PlayMusic(SoundTypes::IngameMusic);
    // True when the server's player is not the one whose gear is in use, as after a login that
    // came during a game with lent balls. TakeGear must run before the rack is built, because it
    // replaces both _ownBalls and PlayerId.
    const bool hasServerComeLate = _signIn->IsDone() && _signIn->Player()->PlayerId != _player->PlayerId.Value();
    if (hasServerComeLate) TakeGear();
    _match = MatchData::Create();
    auto rack = Make<PlayerBallsData>();
    rack->PlayerID = _player->PlayerId.Value();
    rack->State = _ownBalls;
    // The rack is stored under this id, and OfferedBalls and EndThrow look it up by the player's
    // current id. PlayerId must therefore not change before the game is over.
    _balls.Setup(rack->PlayerID, {rack});

    // A copy, so the match is put only into this turn's parts and LaneSetup's own stay free of it.
    // The state context is a shared reference and remains the same object in both.
    TurnParts parts = _lane->Parts;
    parts.MatchData = _match;
    _turn = Make<TurnStateMachine>(std::move(parts));
    _turn->TurnDuration = std::numeric_limits<float>::max();    // nobody waits
    _turn->OnTurnEnded.Attach(Bind<&FreePlay::OnTurnEnded>(this));
    _lane->Course->OnMatchStart();
}

Routine FreePlay::PlayThrow() {
    BeginThrow();
    // The callback only sets a flag, so EndThrow switches states from this routine and not from
    // inside the state machine's own event.
    co_await Until([this] { return _hasTurnEnded; });
    // EndThrow is evaluated first, so the throw is already in the match and on the score sheet
    // when the course hears of it. The cheering is asked about no sooner than a frame later, which
    // leaves an effect time to start.
    _lane->Course->OnTurnEnded(EndThrow(), true);
    co_await NextFrame();
    co_await Until([this] { return !_screen->IsCheering(); });
}

void FreePlay::BeginThrow() {
    TurnContext& context = *_turn->Parts.StateContext;
    context.Reset();
    // Frames count from 1 here, and so do the throws within one: if the frame started with throw
    // index 2 and the last index is 3, this is 3 - 2 + 1 = 2. Both values are read from the
    // match's last frame, so it must already hold an open throw, even in a new game.
    context.CurrentFrame = static_cast<std::int32_t>(_match->Frames.size());
    context.CurrentThrow = _match->GetLastThrow()->ThrowIndex - _match->GetLastFrame().StartThrow->ThrowIndex + 1;
    // Has to be cleared before the state machine is set going below, or the end of the previous
    // throw would pass for the end of this one.
    _hasTurnEnded = false;
    _screen->ShowScore(*_match);
    _screen->HideFame();
    _fame->OnThrowStart();
    _screen->Say(SoundTypes::PlayerTurn);
    _scene->Ball->RenderRotator->ResetRotator();
    _scene->Ball->RenderRotator->SetUpdated(false);

    _lane->OfferBalls(OfferedBalls(), true);
    _scene->FollowController->OnPlayerTurn();
    _turn->SwitchState(TurnState::Init, true);
    _slingshot->SwitchBallSetupControlsForPlayerTurn(true);
    _slingshot->SwitchHelpHand(true);
    _scene->GameAnimationController->OnStartAim(true);
    _scene->GameAnimationController->OnStartTurn(true);
    _turn->SwitchState(TurnState::Throw);
    OnThrowBegan.Raise();
}

ThrowResult FreePlay::EndThrow() {
    const TurnContext& context = *_turn->Parts.StateContext;
    const Text ball = _lane->Parts.BallSelectModule->GetLastSelectedBall()->BallTemplateId;
    const bool isPerfect = _slingshot->ThrowStatus().Get() == Core::SlingshotThrowStatus::Perfect;
    // The standing pins are read before SweepFallen clears the lane. This call also moves the game
    // on, so the match's last throw and frame may be new ones afterwards.
    _match->SetThrowPinsUpAndProceedGame(_scene->PinHolder->GetPinsUpIndices(), _match->GetLastThrow()->ThrowIndex,
                                         isPerfect, ball, context.PinLayout);
    _scene->PinHolder->SweepFallen();
    _balls.BallSelected(_player->PlayerId.Value(), ball);
    _turn->SwitchState(TurnState::Exit);
    _lane->Parts.EffectHelper->Clear();
    _screen->ShowScore(*_match);

    // Looked up by the frame and throw noted in BeginThrow, not as the last ones: after a strike
    // in frame 1 the match may already hold frame 2, while CurrentFrame is still 1 and gives index
    // 0.
    const ThrowResult result = _match->Frames[context.CurrentFrame - 1].Info().GetThrowResult(context.CurrentThrow);
    // A copy from before the points are finalized, whereas context.FamePoints two lines below is
    // read from the live context afterwards. back() needs at least one entry, so it is reached
    // only when the throw earned something.
    const std::int32_t earned = context.FamePoints;
    _fame->FinalizeFamePoints(result);
    if (earned > 0) _screen->ShowFame(_fame->TakeThrowFP().Entries().back().Value.DescriptionText, context.FamePoints);
    return result;
}

std::vector<Ref<BallSelectMenu::MatchBallState>> FreePlay::OfferedBalls() const {
    const Text& own = _player->PlayerId.Value();
    // Only the number of balls allowed for this throw comes from the helper; the balls themselves
    // are taken from the head of the rack. That number must not exceed the size of the rack.
    const auto& rack = _balls.GetDataForID(own)->State.Items();
    return {rack.begin(), rack.begin() + _balls.GetBallsForThrow(own).size()};
}

}    // namespace Game
