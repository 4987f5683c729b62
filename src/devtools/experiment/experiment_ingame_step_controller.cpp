/*
 * Plays the throws of one experiment stage on a real lane, one after the other, without a match
 * around them. The Play routine sets up the lane, waits for the intro and the prediction, then
 * repeats PlayThrow until ThrowCount is reached and raises OnExperimentEnded. Each throw gets a
 * fresh match record and turn machine; Update drives that machine, and its end event sets the flag
 * PlayThrow waits for. Conditions are applied to shared materials and scene objects, so Restore
 * has to put them back after each throw and on destruction.
 */
#include "devtools/experiment/experiment_ingame_step_controller.h"

#include <limits>

#include "engine/render/screen.h"
#include "engine/scene/scene.h"
#include "engine/scene/time.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/cameras/camera_follow.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/physics/experiment_scene_holder.h"
#include "gameplay/physics/lane.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "match_flow/lane_event_context.h"
#include "match_flow/lane_setup.h"
#include "match_flow/windows/ingame_window.h"
#include "match_rules/records/match_data.h"
#include "model/configs/match/rooms_config.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"

using namespace Engine;
using namespace Game;

namespace Experiment {
namespace {

using Core::TurnState;
using Shared::Messages::Models::MatchData;

constexpr std::int32_t Room = 1;
constexpr const char* PinLayout = "44,33,35,22,24,26,11,13,15,17";
constexpr std::int32_t BallLevel = 10;
constexpr float SidewaysWay = 0.4050001f;
constexpr float HookDirection = -1;    // out to the right; on dry boards all the spin brings it back into the pins

class ExperimentEventContext final : public LaneEventContext {
public:
    ExperimentEventContext(const TurnParts& parts, const Ref<GameResultFXHolder>& fx)
        : LaneEventContext(parts), _fx(fx) {}

    // The effect is given the number of fallen pins: with a PIN_COUNT of 10 and 3 still standing,
    // that is 7.
    void PlayThrowResultFX(Shared::Messages::ThrowResult result) override {
        _fx->PlayThrowResultFX(result, Shared::Messages::Constants::PIN_COUNT - _scene->PinHolder->PinsUpCount());
    }

private:
    const Handle<GameResultFXHolder> _fx;
};

std::vector<Ref<LaneSetup::MatchBallState>> MakeBalls() {
    std::vector<Ref<LaneSetup::MatchBallState>> balls;
    // Counts down, so "spin_6" comes first in the list; UseBall selects index 0.
    for (int kind = 6; kind >= 1; --kind) {
        balls.push_back(Make<LaneSetup::MatchBallState>());
        balls.back()->BallTemplateId = "spin_" + std::to_string(kind);
        balls.back()->Level = BallLevel;
    }
    return balls;
}

}    // namespace

void ExperimentIngameStepController::OnFirstFrame() { StartRoutine(Play()); }

// Covers an experiment that is left in the middle of a throw, too. The scene may already be gone
// by then, hence the checks before anything is put back.
void ExperimentIngameStepController::OnDestroy() {
    Restore();
    if (!_lane) return;
    if (_scene) _scene->TrackFriction->DeckUnevenness = _deckUnevenness;
    _lane->Clear();
}

void ExperimentIngameStepController::Update() {
    if (!_lane) return;
    // There is no turn until the first BeginThrow, while the lane already needs its updates during
    // the intro.
    if (_turn) _turn->Execute(Time::FrameSeconds());
    _lane->Update();
}

Routine ExperimentIngameStepController::Play() {
    SetUpLane();
    // The two callbacks set flags, so they may come in either order, or even before this wait
    // begins.
    co_await Until([this] { return _isIntroOver && _isPredictionReady; });
    while (_finishedThrows < ThrowCount(Stage)) co_await PlayThrow();
    OnExperimentEnded.Raise();
}

void ExperimentIngameStepController::SetUpLane() {
    _slingshot = Screen->Slingshot;
    _scene = Scenes::FindFirst<ObjectHolder>();
    _pinBox = Scenes::FindFirst<ExperimentSceneHolder>();
    const auto rooms = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::RoomsConfig>();
    _lane = Make<LaneSetup>(_scene.Lock(), Player, Templates, rooms->GetRoomData(Room));
    _lane->UseControls(_slingshot.Lock(), Screen->BallSelect.Lock());
    _lane->UseCharacteristics(*Player->PlayerItemStats.Characteristics());
    _lane->AnswerWith(Make<ExperimentEventContext>(_lane->Parts, Screen->GameResultFX.Lock()));
    _slingshot->SwitchControl(SlingshotModule::ControlType::Slingshot);
    if (const auto preset = Player->PlayerInventory.ActivePreset())
        _scene->UnitAnimator->SetupCharacter(preset->Entities);
    // The former value is kept for OnDestroy. Restore leaves it alone, as the deck has to stay
    // even between throws.
    _deckUnevenness = std::exchange(_scene->TrackFriction->DeckUnevenness, 0.0f);    // throws are compared
    // Attached once for all throws. PushPin does nothing while ExtraPower is 0, which is also what
    // Restore leaves behind.
    _scene->Ball->OnCollisionWithPin.Attach(Bind<&ExperimentIngameStepController::PushPin>(this));

    _lane->LoadPrediction(Bind(this, [this] { _isPredictionReady = true; }));
    _scene->GameAnimationController->PlayIntro(true, Bind(this, [this] { _isIntroOver = true; }));
}

// ---------------------------------------------------------------- a throw

Routine ExperimentIngameStepController::PlayThrow() {
    BeginThrow();
    // EndThrow runs here in the routine rather than in the event handler, so the turn isn't
    // replaced or closed from inside its own event.
    co_await Until([this] { return _hasTurnEnded; });
    EndThrow();
    // Gives a result effect that begins a frame later the chance to start before the check for its
    // end.
    co_await NextFrame();
    co_await Until([this] { return !Screen->GameResultFX->IsAnimated(); });
}

void ExperimentIngameStepController::BeginThrow() {
    _match = MatchData::Create();
    // A copy, so the new match record goes to this turn alone. The state context is reached
    // through a pointer and is therefore shared with the lane; it is reset to the first throw of
    // the first frame each time.
    TurnParts parts = _lane->Parts;
    parts.MatchData = _match;
    parts.StateContext->Reset();
    parts.StateContext->CurrentFrame = parts.StateContext->CurrentThrow = 1;
    parts.StateContext->PinLayout = PinLayout;
    _turn = Make<TurnStateMachine>(std::move(parts));
    _turn->OnTurnEnded.Attach(Bind(this, [this] { _hasTurnEnded = true; }));
    _hasTurnEnded = false;

    // Has to come before the turn duration and UseBall, which both read the applied conditions.
    Apply(ConditionsOf(Stage, _finishedThrows));
    // The largest float stands for no limit.
    if (_conditions.IsEndless) _turn->TurnDuration = std::numeric_limits<float>::max();
    _scene->Ball->RenderRotator->ResetRotator();
    _lane->OfferBalls(MakeBalls(), true);
    _scene->FollowController->OnPlayerTurn();
    _turn->SwitchState(TurnState::Init, true);
    _slingshot->SwitchBallSetupControlsForPlayerTurn(true);
    _scene->GameAnimationController->OnStartAim(true);
    _scene->GameAnimationController->OnStartTurn(true);
    _turn->SwitchState(TurnState::Throw);
    UseBall();
    OnThrowBegan.Raise();
}

/// Nobody has to choose: all throws are made with the same ball.
void ExperimentIngameStepController::UseBall() {
    _lane->Parts.BallSelectModule->SelectBall(0);
    _lane->Parts.BallSelectMenu->SwitchState(false);
    Player->BallModel.Trajectory.Set(1);
    if (_conditions.Control) {
        _slingshot->SwitchControl(*_conditions.Control);
    } else {    // the aim stands still, so that throws are alike
        _lane->Parts.EffectHelper->OverrideFocusChance(1);
        _lane->Parts.EffectHelper->CalculateChances();
    }
    if (!_conditions.IsFromTheSide) return;
    // Waits for the roll-out to end before it moves the ball, 0.405 to the left of where it then
    // lies. The spin is the negative maximum at that moment. The conditions are checked again
    // because Restore may have reset them since the handler was attached.
    const auto moveAside = [this](bool isRollOut) {
        if (!isRollOut || !_conditions.IsFromTheSide) return;
        const Vector3 place = _scene->Ball->Host().Position();
        _scene->Ball->Host().SetPosition(place + Vector3{-SidewaysWay, 0, 0});
        Player->BallModel.Spin.Set(-Player->BallModel.MaxSpin.Value());
        _slingshot->SetDirectionProgress(HookDirection);
    };
    _scene->Ball->OnRollAnimationEnded.Attach(Bind(this, moveAside).During(*_turn));
}

// Records the result, then closes the turn and resets the lane. The pins are counted into the
// match first, because the result handed to the course is read from that record. The count of
// finished throws goes up last; it selects the conditions of the next throw.
void ExperimentIngameStepController::EndThrow() {
    const bool isPerfect = _slingshot->ThrowStatus().Get() == Core::SlingshotThrowStatus::Perfect;
    const auto ball = _lane->Parts.BallSelectModule->GetLastSelectedBall();
    _match->SetThrowPinsUpAndProceedGame(_scene->PinHolder->GetPinsUpIndices(), _match->GetLastThrow()->ThrowIndex,
                                         isPerfect, ball ? ball->BallTemplateId : Text(), PinLayout);
    _turn->SwitchState(TurnState::Exit);
    _lane->Parts.EffectHelper->Clear();
    _lane->Course->OnTurnEnded(_match->Frames[0].Info().GetThrowResult(1), true);
    Restore();
    ++_finishedThrows;
}

// ---------------------------------------------------------------- the lane's conditions

void ExperimentIngameStepController::Apply(const Conditions& conditions) {
    // Kept as a copy, since UseBall, the handler that moves the ball and PushPin read it later in
    // the throw.
    _conditions = conditions;
    // A new throw may push each pin once more.
    _pushedPins.clear();
    _scene->PinTopMaterial->Bounciness = conditions.PinTopBounciness;
    _pinBox->PMATPinBox->Bounciness = conditions.WallBounciness;
    _pinBox->PMATPinBoxBack->Bounciness = conditions.BackBounciness;
    _scene->TrackFriction->SelectedFrictionData = conditions.IsFromTheSide ? Lane::DryBoards : Lane::HouseOil;
    _scene->TrackFriction->Setup();
    if (conditions.BackWallZ) {
        SceneObject& wall = *_pinBox->GOPinBoxBackWall;
        Vector3 place = wall.LocalPosition();
        // Remembers the position only before the first move; a later call would otherwise take a
        // moved wall for the original.
        if (!_initialBackWallZ) _initialBackWallZ = place.Z;
        place.Z = *conditions.BackWallZ;
        wall.SetLocalPosition(place);
    }
    if (!conditions.Message.empty()) Director::Instance().Console().ShowMessage(conditions.Message);
}

// Applies the default conditions, which also clears the extra power and the start from the side.
// If the wall was never moved, the remembered position is empty and Apply leaves the wall alone.
// An empty message means nothing is written to the console. The position is forgotten afterwards,
// so the next move records it afresh.
void ExperimentIngameStepController::Restore() {
    if (!_scene || !_pinBox) return;
    Apply({.BackWallZ = _initialBackWallZ});
    _initialBackWallZ.reset();
    _lane->Parts.EffectHelper->ResetOverridedChances();
}

void ExperimentIngameStepController::PushPin(const Contact& contact) {
    // A pin can report several contacts in one throw; insert() succeeds only for the first, so the
    // push isn't added up. The order matters: a pin is entered only when there is power to push it
    // with.
    if (_conditions.ExtraPower <= 0 || !contact.Other || !_pushedPins.insert(contact.Other).second) return;
    const Ball& ball = *_scene->Ball;
    // Pushes from the centre of the ball through the point of contact. At a ball speed of 8 and an
    // extra power of 0.2 the impulse is 1.6.
    const Vector3 direction = (contact.Point - ball.Host().Position()).Normalized();
    contact.Other->AddImpulse(direction * (ball.Velocity().Length() * _conditions.ExtraPower));
}

}    // namespace Experiment
