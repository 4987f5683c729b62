/*
 * Puts together the scene in which a game is played and registers it under two names. BuildGame
 * makes the lane first, then fills one ObjectHolder with the things that play on it: ball, pins,
 * friction, aiming aids, effects and bowler. Later steps read from that holder, so layers, cameras
 * and the scene root come after it is filled.
 */
#include "common/constants.h"
#include "foundation/config/settings.h"
#include "foundation/quality/debug_quality_selector.h"
#include "foundation/scene/scene_root_holder.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/ball/ball_visual_behaviour.h"
#include "gameplay/cameras/match_cameras.h"
#include "gameplay/hall/hall.h"
#include "gameplay/hall/wall_lights.h"
#include "gameplay/looks/ingame_fx_manager.h"
#include "gameplay/looks/pindeck_glow_blink.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/physics/lane.h"
#include "gameplay/prediction/trajectory_prediction_renderer.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"
#include "gameplay/scene/celebration.h"
#include "gameplay/scene/object_holder.h"
#include "gameplay/scene/pin_machine.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "ui/framework/windows/root_panel.h"

namespace Game {
namespace {

Ref<TrajectoryPredictorManager> AddPrediction(SceneObject& parent) {
    const Ref<SceneObject> object = parent.AddChild("Prediction");
    // Built from the inside out: the line goes into the renderer, and the renderer into the
    // manager, which is the one handed back.
    const auto line = object->Add<Line>([](Line& drawn) {
        SlingshotContent::DressAsFlow(drawn, 0.45f);
        drawn.WidthMultiplier = 0.1f;
    });
    const auto renderer = object->Add<TrajectoryPredictionRenderer>(
        [&](TrajectoryPredictionRenderer& prediction) { prediction.Renderer = line; });
    return object->Add<TrajectoryPredictorManager>(
        [&](TrajectoryPredictorManager& manager) { manager.PredictionRenderer = renderer; });
}

/// Throws towards the pins; for his joy and grief he turns round, so that the lanes lie behind him.
Ref<UnitAnimator> AddBowler(SceneObject& parent) {
    constexpr Vector3 place{0, 0, -0.8f};    // his last step ends before the foul line
    const Ref<SceneObject> object = parent.AddChild("Bowler");
    object->SetPosition(place);
    // A child of the bowler, so it stands where he stands and shows only while he is active too.
    const Ref<Gameplay::Celebration> celebration = Gameplay::Celebration::Build(*object);
    const auto bowler = object->Add<UnitAnimator>([&](UnitAnimator& unit) {
        unit.Celebration = &celebration->Host();
        unit.ThrowUnitPosition = unit.AnimationUnitRootPosition = unit.AnimationUnitPosition = place;
        unit.AnimationUnitRotation = {0, 180, 0};
    });
    // Handed over switched off; the holder keeps him until something activates him.
    object->SetActive(false);
    return bowler;
}

void BuildGame() {
    const Ref<SceneObject> root = SceneObject::Create("Game");
    const Ref<SceneObject> lane = root->AddChild("Lane");
    // Made once and passed on, so that the parts which share a surface share its material: track
    // goes to the boards and the friction, deck to the pin box and the friction, pinTop to the
    // pins and the holder.
    const auto track = Lane::MakeTrackMaterial(), deck = Lane::MakeDeckMaterial(), pinTop = Lane::MakePinTopMaterial();
    const Ref<SceneObject> borders = Lane::BuildTrack(*lane, track);
    // Hidden at first; the friction below gets hold of them.
    borders->SetActive(false);
    Gameplay::Hall::DressBorders(*borders);
    Lane::BuildGutters(*lane);
    // Created without a parent, so the pin box stands beside the Game object and is not among its
    // children.
    Lane::BuildPinBox(*SceneObject::Create("PinBox"), deck);

    const auto objects = root->Add<ObjectHolder>([&](ObjectHolder& holder) {
        // The order matters in here: the friction and the slingshot need the ball, and the pin
        // machine needs the pins.
        const Ref<Ball> ball = Lane::BuildBall(*root);
        holder.Ball = ball;
        holder.PinTopMaterial = pinTop;
        const Ref<PinHolder> pins = Lane::BuildPins(*root, pinTop);
        holder.PinHolder = pins;
        Gameplay::PinMachine::Build(*root, pins);
        holder.TrackFriction = Lane::BuildFriction(*lane, track, deck, borders, ball);
        holder.TrajectoryPredictionManager = AddPrediction(*root);
        holder.SlingshotObject = SlingshotContent::BuildOnLane(*root, ball->Visual->BallPreviewMaterial);
        holder.IngameFXManager = BuildLaneEffects(*root);
        holder.PindeckGlowBlink = BuildPindeckGlow(*root);
        holder.UnitAnimator = AddBowler(*root);
    });
    // What belongs to aiming and the ball goes on a layer of its own, children included. The wall
    // lights are built right in this list, as nothing else here needs them.
    for (SceneObject* moving :
         {&objects->Ball->Render->Host(), objects->Ball->Shadow.Get(), objects->Ball->CritFX.Get(),
          &objects->SlingshotObject->Host(), objects->SlingshotObject->SidewaysSign.Get(),
          &objects->TrajectoryPredictionManager->Host(), &WallLights::Build(*root)->Host()})
        moving->SetLayerOfAll(AimLayer());
    // Takes the holder as a whole, so it has to be complete by now.
    BuildMatchCameras(*root, *objects);
    UISystem::CreateRootPanel();
    root->Add<SceneRootHolder>()->RootObjects = {objects};
    if (Settings::IsDebugUIEnable()) root->Add<Client::Quality::DebugQualitySelector>();
}

// Registered when the program starts, before any scene is built. Both names lead to the same
// builder, so a change in BuildGame reaches both scenes.
const RegisterScene GameScene{Constants::GAME_SCENE_NAME, BuildGame};
const RegisterScene PveGameScene{Constants::PVE_GAME_SCENE_NAME, BuildGame};

}    // namespace
}    // namespace Game
