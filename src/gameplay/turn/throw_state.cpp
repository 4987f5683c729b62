#include "gameplay/turn/throw_state.h"

#include <cmath>

#include "common/game_parameters.h"
#include "engine/math/whole.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/format.h"
#include "foundation/util/math_extensions.h"
#include "gameplay/ball/ball.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "gameplay/prediction/trajectory_physic_predictor.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"
#include "gameplay/turn/launch.h"
#include "match_rules/stats_conversion_helper.h"
#include "network/data/config_system.h"

using namespace Engine;

namespace Game {

using Core::SlingshotMode;
using Core::TurnState;
using Shared::Messages::Configs::StatConversionConfig;

namespace {

void TrackPrediction(const TurnParts& parts, bool isTracked) {
    const Ref<TrajectoryPhysicPredictor> predictor =
        parts.ObjectHolder->TrajectoryPredictionManager->TrajectoryPredictor();
    if (predictor) predictor->SetTracked(isTracked);
}

}    // namespace

void ThrowState::OnEnter() {
    const TurnParts& parts = _context->Parts;
    _turnTime = 0;
    _isCalculatedChancesForBalls = false;
    parts.StateContext->ThrowPower = 0;

    Listen(parts.Slingshot->OnBallThrow, Bind<&ThrowState::HandleBallThrow>(this));
    Listen(parts.Slingshot->Mode(), Bind<&ThrowState::HandleSlingshotModeChanged>(this));
    Listen(parts.BallSelectMenu->OnBallSelectMenuSwitched, Bind<&ThrowState::HandleBallSelectMenuSwitched>(this));
    Listen(parts.BallSelectMenu->OnBallSelectChanged, Bind<&ThrowState::HandleBallSelectChanged>(this));
    Listen(parts.BallSelectModule->OnBallSelected, Bind<&ThrowState::HandleBallSelected>(this));

    TrackPrediction(parts, true);
    parts.BallSelectMenu->SwitchState(true);
    parts.BallSelectMenu->SwitchBallSelect(true);
    parts.Slingshot->SwitchState(true);
    AddConsoleCommands();
}

void ThrowState::Execute(float deltaTime) {
    _turnTime += deltaTime;
    if (_turnTime < _context->TurnDuration || _context->Parts.Surroundings->IsTurnEndless()) return;

    // Once the ball has been let go the throw counts, though physics has not got it yet.
    const SlingshotMode mode = _context->Parts.Slingshot->Mode().Get();
    if (mode == SlingshotMode::Swing || mode == SlingshotMode::Toss) return;
    TrackPrediction(_context->Parts, false);
    _context->Parts.Slingshot->SwitchState(false);              // a ball that is still held goes back and stays there
    _context->Parts.BallSelectMenu->SwitchBallSelect(false);    // the result is shown where its balls lie
    _context->Parts.ObjectHolder->Ball->SwitchFreeze(true);
    _context->SwitchState(TurnState::ThrowResult);
}

void ThrowState::OnExit() {
    const TurnParts& parts = _context->Parts;
    parts.Surroundings->OnBallSelectMenuSwitched(false);    // it closes too late to be heard
    parts.Surroundings->LockFrameMonitor();
    _commands.Clear();
}

void ThrowState::HandleSlingshotModeChanged(SlingshotMode mode) {
    if (mode == SlingshotMode::Ready) _context->Parts.Surroundings->OnDragStarted();
}

void ThrowState::HandleBallSelectMenuSwitched(bool isOpened) {
    if (!isOpened) _context->Parts.Surroundings->OnBallSelectMenuSwitched(false);
    if (!_isCalculatedChancesForBalls) _context->Parts.EffectHelper->CalculateChances();
    _isCalculatedChancesForBalls = true;
}

void ThrowState::HandleBallSelectChanged(bool shouldOpen) {
    if (shouldOpen) _context->Parts.Surroundings->OnBallSelectMenuSwitched(true);
}

void ThrowState::HandleBallSelected(const Text& ballId) {
    if (!ballId.IsBlank()) _context->Parts.Surroundings->OnBallChosen(ballId);
}

/// The slingshot's force only gives direction and loft: how fast the ball is lies with the player.
void ThrowState::HandleBallThrow(Vector3 force) {
    const TurnParts& parts = _context->Parts;
    const Ref<GameParameters>& tuning = GameParameters::Default();
    const auto stats = Client::ConfigLocator::GetTypedConfig<StatConversionConfig>();
    const Client::DummyPlayerModel& player = parts.PlayerData->PlayerIngameModel;
    ObjectHolder& scene = *parts.ObjectHolder;
    const float power = parts.Slingshot->SpeedProgress().Get();
    NoteThrow(power);

    const float pinWeight = MathExtensions::MathExtensionMethods::MapValue(
        power, {0, 1, tuning->AimOverpowerMaxMultiplier},
        {tuning->AimMinPinWeightMultiplier, tuning->AimMaxNormalPinWeightMultiplier,
         tuning->AimMaxOverpowerPinWeightMultiplier});
    scene.PinHolder->ApplyMassMultiplier(pinWeight);
    TrackPrediction(parts, false);

    const float speed =
        Launch::Speed(player.Speed.Value(), *parts.EffectHelper, parts.BallSelectModule->GetLastSelectedBall());
    const Vector3 velocity = Launch::Velocity(force, speed, force.Length() * player.LoftAngle.Value());
    const Vector3 spin = Launch::Spin(parts.PlayerData->BallModel.Spin.Value(), *stats);

    scene.Ball->SetSoundMultiplier(parts.PlayerData->PlayerItemStats.SpeedStat.Value() / 100.0f);
    scene.Ball->SetAnimatedThrowSpeed(parts.Slingshot->AnimatedThrowSpeed());
    scene.Ball->ThrowBall(velocity, spin);
    parts.StateContext->ThrowPower = power;

    const float best =
        Kesh::Match::StatsConversionHelper::SpeedStatToSpeed(100, *stats) * tuning->AimOverpowerMaxMultiplier;
    const float speedShare = (speed - tuning->FamePointMinSpeed) / (best - tuning->FamePointMinSpeed);
    parts.PhysicSubject->OnThrow(speedShare, ToWhole<std::int32_t>(std::ceil(power * player.Loft.Value())), power);

    scene.TrackFriction->RemoveConsoleCommands();
    scene.TrackFriction->StartThrow();
    _context->OnThrowEnded.Raise();
    _context->SwitchState(TurnState::ThrowResult);
}

void ThrowState::NoteThrow(float power) const {
    const TurnParts& parts = _context->Parts;
    TickTimer& timer = Director::Instance().SimpleTimer();
    ThrowFacts facts;
    facts.Power = power;
    facts.Accuracy = parts.Slingshot->ThrowStatus().Get();
    facts.Spin = parts.PlayerData->BallModel.Spin.Value();
    if (const auto ball = parts.BallSelectModule->GetLastSelectedBall()) {
        facts.BallId = ball->BallTemplateId;
        facts.BallLevel = ball->Level;
    }
    facts.TurnSeconds = timer.GetTimeSec(TickTimer::TimerType::TurnDuration);
    facts.AimSeconds = timer.GetTimeSec(TickTimer::TimerType::ThrowAimDuration);
    facts.Effect = parts.EffectHelper->EffectType().Get();
    parts.Surroundings->OnThrown(facts);
}

// ---- For developers

void ThrowState::AddConsoleCommands() {
    using namespace Console;
    const Handle<ObjectHolder> scene = _context->Parts.ObjectHolder;
    const auto addMass = [&](const char* id, const char* description, float GameParameters::*mass, auto apply) {
        const auto set = Bind(this, [mass, apply](float kilograms) {
            (*GameParameters::Default()).*mass = kilograms;
            apply(kilograms);
        });
        const auto command = Make<ConsoleCommandWithArgument<float>>(id, description, set);
        command->SetLiveValue(this, [mass] { return FormatNumber((*GameParameters::Default()).*mass); });
        _commands.Add({command});
    };
    addMass("BallMass", "Ball Mass (in kilo)", &GameParameters::BallMass,
            [scene](float kilograms) { scene->Ball->SetMass(kilograms); });
    addMass("PinMass", "Pin Mass (in kilo)", &GameParameters::PinMass,
            [scene](float kilograms) { scene->PinHolder->SetMass(kilograms); });
    const auto setLayout = Bind(this, [scene](std::string pattern) {
        scene->PinHolder->SetPinLayoutPositions(Client::PinLayoutHelper::GetPinLayoutPositions(pattern));
        scene->PinHolder->ResetPins();
    });
    _commands.Add({Make<ConsoleCommandWithArgument<std::string>>(
        "PinLayout", "Pass pin layout as string with pin indices, separated with coma ','", setLayout)});
    scene->TrackFriction->AddConsoleCommands();
}

}    // namespace Game
