/*
 * Puts together the parts a throw needs and wires them to each other. The constructor fills Parts
 * and readies the scene; UseControls adds the slingshot and the ball menu, and UseCharacteristics
 * relies on that slingshot. ConnectPrediction is called both when the controls arrive and when the
 * physics have loaded, so either may be first. For each throw OfferBalls hands over the balls, the
 * chosen one switches the prediction on or off, and Update drives the events until Clear.
 */
#include "match_flow/lane_setup.h"

#include <algorithm>

#include "common/constants.h"
#include "common/game_parameters.h"
#include "engine/math/whole.h"
#include "gameplay/ball/ball.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/ingame_fx_manager.h"
#include "gameplay/looks/pindeck_glow_blink.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/prediction/trajectory_physic_predictor.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"
#include "match_rules/records/constants.h"
#include "match_rules/stats_conversion_helper.h"
#include "model/configs/match/rooms_config.h"
#include "model/entities/item_templates.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"

namespace Game {
namespace {

namespace Stats = Kesh::Match::StatsConversionHelper;
using Client::ConfigLocator;
using Client::EntityTemplatesHolder;
using Shared::Messages::Configs::StatConversionConfig;
using namespace Shared::Messages::Entities::Templates;

Ref<ExtraEffectHelper> MakeEffects(const Ref<Client::IPlayerData>& player,
                                   const Ref<EntityTemplatesHolder>& templates) {
    // Captures the templates by value, so they live for as long as the helper may ask for a ball.
    const auto critical = [templates](const LaneSetup::MatchBallState& ball) {
        const auto found = templates->GetCastedTemplateById<BallTemplate>(ball.BallTemplateId);
        return found->GetLevelParam(ball.Level).As<BallLevelParam>()->Critical;
    };
    // The stats go in as functions rather than numbers, so the helper reads them as they are when
    // it asks.
    return Make<ExtraEffectHelper>(
        ExtraEffectHelper::PlayerStats{critical, [player] { return player->PlayerItemStats.ConcentrationStat.Value(); },
                                       [player] { return player->PlayerItemStats.StaminaStat.Value(); }},
        ConfigLocator::GetTypedConfig<StatConversionConfig>());
}

}    // namespace

LaneSetup::LaneSetup(const Ref<ObjectHolder>& scene, const Ref<Client::IPlayerData>& player,
                     const Ref<EntityTemplatesHolder>& templates, const Ref<RoomGame>& room)
    : _templates(templates), _room(room) {
    Parts.ObjectHolder = scene;
    Parts.PlayerData = player;
    Parts.PhysicSubject = Make<Gameplay::PhysicSubject>();
    Parts.StateContext = Make<TurnContext>();
    Parts.BallSelectModule = Make<Game::BallSelectModule>();
    Parts.EffectHelper = MakeEffects(player, templates);
    Parts.BallSelectModule->Init(player, scene->Ball.Lock());

    // Only an empty rack is filled, so a scene that already has pins keeps them.
    if (scene->PinHolder->GetPins().empty()) scene->PinHolder->SpawnPins(Shared::Messages::Constants::PIN_COUNT);
    scene->TrackFriction->Setup();
    scene->TrackFriction->SwitchBorders(room->ShowBorders);
    scene->GameAnimationController->Setup(scene, scene->PindeckGlowBlink.Lock());
    scene->IngameFXManager->SetTrackedBall(*scene->Ball);
    scene->IngameFXManager->SetPinHolder(*scene->PinHolder);
}

void LaneSetup::UseControls(const Ref<SlingshotModule>& slingshot, const Ref<BallSelectMenu>& ballMenu) {
    Parts.Slingshot = slingshot;
    Parts.BallSelectMenu = ballMenu;
    Parts.BallSelectModule->Setup(ballMenu, _templates, slingshot, Parts.EffectHelper, _room->PowerToBallMass);
    Parts.BallSelectModule->OnBallSelected.Attach(Bind<&LaneSetup::OnBallSelected>(this));
    // Works on Parts, so the slingshot and the menu have to be stored there first.
    ConnectSlingshot(Parts);
    slingshot->SetAccuracyMultiplier(_room->AccuracyMultiplier);
    slingshot->OnAimEnded.Attach(Bind<&LaneSetup::OnAimEnded>(this));
    ConnectPrediction();
}

// Needs the slingshot from UseControls. The values land in the same Parts.PlayerData whoever
// throws, so call this again when the thrower changes, or the last one's speed, loft, aim and pin
// mass stay.
void LaneSetup::UseCharacteristics(const Characteristics& thrower) {
    const auto conversion = ConfigLocator::GetTypedConfig<StatConversionConfig>();
    const auto loft = ToWhole<std::int32_t>(thrower.Loft);
    Client::DummyPlayerModel& player = Parts.PlayerData->PlayerIngameModel;
    player.Speed.Set(Stats::SpeedStatToSpeed(ToWhole<std::int32_t>(thrower.Speed), *conversion));
    player.Loft.Set(std::min(loft, Constants::MAX_STAT_VALUE));
    player.LoftAngle.Set(Stats::TossStatToTossAngle(loft));
    Parts.Slingshot->SetPlayerAccuracyMultiplier(
        Stats::AccuracyStatToAimAngleMultiplier(ToWhole<std::int32_t>(thrower.Accuracy), *conversion));
    // A product of four factors: with PinWeight at 0.5 the pins get half the mass that the loft,
    // the default and the room give. A later change of PinWeight counts only from the next call.
    Parts.ObjectHolder->PinHolder->SetMass(Stats::LoftStatToPinMultiplier(player.Loft.Value(), *conversion) *
                                           GameParameters::Default()->PinMass * _room->PinWeightMultiplier * PinWeight);
}

void LaneSetup::AnswerWith(const Ref<Gameplay::IEventContext>& context) {
    // Takes the place of any earlier event system, so both subjects have to be added anew.
    _events = Make<Gameplay::GameplayEventSystem>(context);
    _events->AddSubject(Parts.PhysicSubject);
    _events->AddSubject(Course);
}

// ---- The prediction

void LaneSetup::LoadPrediction(const Callback<>& onLoaded) {
    // Stored before the load is asked for, so it is there even if the answer comes at once.
    _onPredictionLoaded = onLoaded;
    Parts.ObjectHolder->TrajectoryPredictionManager->LoadPhysics(Bind<&LaneSetup::OnPredictionLoaded>(this));
}

void LaneSetup::OnPredictionLoaded() {
    ConnectPrediction();
    // Emptied before the call, so it runs once for each load and may itself ask for another.
    if (_onPredictionLoaded) std::exchange(_onPredictionLoaded, {})();
}

/// Whichever comes last, the controls or the prediction.
void LaneSetup::ConnectPrediction() {
    const ObjectHolder& scene = *Parts.ObjectHolder;
    const auto predictor = scene.TrajectoryPredictionManager->TrajectoryPredictor();
    // While one side is missing this does nothing; the call made when the other arrives does the
    // work.
    if (!predictor || !Parts.Slingshot) return;
    predictor->SetTargetObject(&scene.Ball->Host());
    predictor->SetTrackFriction(scene.TrackFriction.Lock());
    predictor->SwitchBorders(_room->ShowBorders);
    predictor->SetPlayerData(Parts.PlayerData.Lock());
    predictor->SetSlingshotModule(Parts.Slingshot.Lock());
    predictor->SetBallSelectModule(Parts.BallSelectModule);
    predictor->SetExtraEffectHelper(Parts.EffectHelper);
}

void LaneSetup::TrackPrediction(bool isTracked) {
    if (!Parts.ObjectHolder) return;
    const auto predictor = Parts.ObjectHolder->TrajectoryPredictionManager->TrajectoryPredictor();
    if (!predictor) return;
    predictor->SetTracked(isTracked);
    if (isTracked) predictor->RequestPrediction();
}

// ---- Throws

void LaneSetup::OfferBalls(const std::vector<Ref<MatchBallState>>& balls, bool isPlayerTurn, bool mayBeCritical) {
    // Comes before the module gets the balls, since the module was set up with this same helper.
    if (mayBeCritical) Parts.EffectHelper->Prepare(balls);
    Parts.BallSelectModule->SetupBallForThrow(balls, isPlayerTurn);
}

// A blank id means that no ball is chosen, so there is nothing to predict.
void LaneSetup::OnBallSelected(const Text& ballId) { TrackPrediction(!ballId.IsBlank()); }
void LaneSetup::OnAimEnded() { Parts.BallSelectMenu->SwitchState(false); }

void LaneSetup::Update() {
    // There is nothing to drive before AnswerWith or after Clear.
    if (_events) _events->Update();
}

void LaneSetup::Clear() {
    _events = nullptr;
    Parts.EffectHelper->Clear();
    // The scene may have gone already; the steps above do not need it, those below do.
    if (!Parts.ObjectHolder) return;
    const auto predictor = Parts.ObjectHolder->TrajectoryPredictionManager->TrajectoryPredictor();
    if (predictor) predictor->ClearPredictor();
}

}    // namespace Game
