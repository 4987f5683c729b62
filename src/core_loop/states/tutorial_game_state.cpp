#include "core_loop/states/tutorial_game_state.h"

#include "common/constants.h"
#include "common/game_parameters.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "foundation/config/settings.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scene/transfer_ui.h"
#include "gameplay/ball/ball.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/looks/visual_configs.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"
#include "match_flow/screen_event_context.h"
#include "model/configs/match/rooms_config.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "protocol/messages/match.h"
#include "pve_tutorial/tutorial/tutorial_ingame_step_controller.h"
#include "ui/framework/windows/windows_pool.h"

namespace Client::CoreLoop {
namespace {

using Tutorial::TutorialStage;

constexpr std::int32_t Room = 1;
/// Of a pin's usual one. They knock each other over better, so that a first perfect throw is nearly always a strike.
constexpr float PinWeight = 1.4f;

}    // namespace

TutorialGameState::TutorialGameState(CoreLoopStateMachine* context) : MonoState(context) {}
TutorialGameState::~TutorialGameState() = default;

void TutorialGameState::OnEnter() {
    const auto room = ConfigLocator::GetTypedConfig<Shared::Messages::Configs::RoomsConfig>()->GetRoomDataOfFirst(Room);
    _lane = Make<Game::LaneSetup>(_context->GetCastedRootObject<Game::ObjectHolder>(), Services()->Player,
                                  Services()->Templates, room);
    _lane->LoadPrediction(Bind<&TutorialGameState::PhysicLoaded>(this));
}

void TutorialGameState::PhysicLoaded() {
    _screen = Make<UISystem::InGameController>(Services());
    _guide = Make<UISystem::InGameTutorialController>();
    WindowsPool::Instance().ShowWindow(_screen, WindowLayer::Default);
    WindowsPool::Instance().ShowWindow(_guide, WindowLayer::Normal);
    _screen->Shown().ShowLaneOnly();
    SetUpThrows();

    _lessons = Make<Tutorial::TutorialIngameStepController>(
        Tutorial::LessonContext{Services(), _lane, &_screen->Shown(), &_guide->TutorialView()});
    Listen(_lessons->OnTutorialEnded, Bind<&TutorialGameState::HandleTutorialEnded>(this));
    _lessons->Start();
    _lane->Parts.ObjectHolder->GameAnimationController->PlayIntro(true, Bind<&TutorialGameState::StartGame>(this));
}

void TutorialGameState::SetUpThrows() {
    const Game::ObjectHolder& scene = *_lane->Parts.ObjectHolder;
    if (const auto preset = Services()->Player->PlayerInventory.ActivePreset())
        scene.UnitAnimator->SetupCharacter(preset->Entities);
    scene.Ball->ResetBall();
    scene.Ball->SetMass(Game::GameParameters::Default()->BallMass);

    const UISystem::InGameView& screen = _screen->Shown();
    _lane->PinWeight = PinWeight;
    _lane->UseControls(screen.Slingshot.Lock(), screen.BallSelect.Lock());
    screen.Slingshot->SwitchControl(Settings::ControlType());
    _lane->UseCharacteristics(*Services()->Player->PlayerItemStats.Characteristics());
    _lane->AnswerWith(
        Make<Game::TutorialEventContext>(_lane->Parts, screen.GameResultFX, screen.ExtraEffects, screen.Streaks));
    if (Services()->Tutorial->IsStageActive(TutorialStage::Eight)) return;
    _lane->Parts.EffectHelper->OverrideCriticalChance(0);    // one thing after the other
    _lane->Parts.EffectHelper->OverrideFocusChance(0);
    _lane->Parts.EffectHelper->OverrideLuckChance(0);
}

void TutorialGameState::StartGame() {
    _screen->TurnStarted(true);
    _lane->Parts.ObjectHolder->GameAnimationController->OnStartTurn(true);
}

void TutorialGameState::Update(float deltaTime) {
    const auto lessons = _lessons;    // their end may come meanwhile
    if (lessons) lessons->Update(deltaTime);
    if (_lane) _lane->Update();
}

void TutorialGameState::HandleTutorialEnded() {
    if (_context->TransferUi) _context->TransferUi->Show();    // the lane goes before the next picture is there
    _context->SwitchState(CoreLoopState::Loading);
}

void TutorialGameState::OnExit() {
    if (_lessons) std::exchange(_lessons, nullptr)->Stop();
    if (_lane->Parts.ObjectHolder) _lane->Parts.ObjectHolder->TrajectoryPredictionManager->UnloadPhysics();
    std::exchange(_lane, nullptr)->Clear();
    if (_guide) WindowsPool::Instance().HideWindow(std::exchange(_guide, nullptr));
    if (_screen) WindowsPool::Instance().HideWindow(std::exchange(_screen, nullptr));
    const auto& visuals = Game::LocalConfigHolder::Default()->VisualRoomsConfig;
    if (const auto* room = visuals->GetRoomData(Services()->Player->LastMatchData.LastPlayedRoomId))
        ResourceSystem::Instance()->UnloadLevel(room->VisualSceneName);
    ResourceSystem::Instance()->UnloadLevel(Game::Constants::GAME_SCENE_NAME);
}

namespace {
const RegisterState<TutorialGameState> state{CoreLoopState::TutorialGame};
}

}    // namespace Client::CoreLoop
