#include "pve_tutorial/match/pve_game_states.h"

#include "common/game_parameters.h"
#include "engine/scene/catalogue.h"
#include "foundation/config/settings.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/cameras/camera_follow.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/looks/visual_configs.h"
#include "gameplay/pins/pin_behaviours.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "match_flow/screen_event_context.h"
#include "match_rules/records/match_data.h"
#include "model/entities/presets.h"
#include "model/progression/sponsors.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"

namespace Game {

using Core::InGameState;
using Core::TurnState;

namespace {

/// Only the frame's own countdown ends a turn.
class PVETurnSurroundings final : public ITurnSurroundings {
public:
    bool IsTurnEndless() const override { return true; }
};

}    // namespace

void PVEPrepairGameState::OnEnter() { _context->Lane->LoadPrediction(Bind<&PVEPrepairGameState::GoOn>(this)); }

// ---- Ready ----

void PVEReadyGameState::OnEnter() {
    WindowsPool::Instance().ShowWindow(_context->Window, WindowLayer::Default);
    SetUpLane();
    SetUpScreen();
    _context->Scene().GameAnimationController->PlayIntro(true, Bind<&PVEReadyGameState::StartGame>(this));
}

void PVEReadyGameState::SetUpLane() {
    PVEGameStateMachine& match = *_context;
    const Client::PlayerData& player = *match.Services->Player;
    ObjectHolder& scene = match.Scene();
    scene.Ball->ResetBall();
    scene.Ball->SetMass(GameParameters::Default()->BallMass);
    const PVE::FramePins& pins = match.Rules->Pins;
    scene.PinHolder->SetPinLayoutPositions(Client::PinLayoutHelper::GetPinLayoutPositions(pins.Layout));
    scene.PinHolder->ResetPins(List<int>(pins.UpIndices));
    const auto gear = player.PlayerInventory.ActivePreset();
    scene.UnitAnimator->SetupCharacter(gear ? gear->Entities : List<Text>::Empty());
    const auto* room = LocalConfigHolder::Default()->VisualRoomsConfig->GetRoomData(match.Rules->PVELevel->RoomId);
    if (room && !room->PinsVisualPath.empty())
        scene.PinHolder->SetupPinsTexture(Engine::Catalogue::Load<Picture>(room->PinsVisualPath));

    match.Lane->UseControls(match.Screen().Slingshot.Lock(), match.Screen().BallSelect.Lock());
    match.Lane->UseCharacteristics(*player.PlayerItemStats.Characteristics());
    match.Screen().Slingshot->SwitchControl(Settings::ControlType());
    match.Lane->Parts.EffectHelper->EffectType().Bind(
        Bind<&ExtraEffectFXHolder::PlayExtraEffectFX>(match.Screen().ExtraEffects.Lock()));
    match.Lane->AnswerWith(Make<PVEEventContext>(match.Lane->Parts, match.Screen().GameResultFX,
                                                 match.Screen().ExtraEffects, match.Screen().Streaks));
}

void PVEReadyGameState::SetUpScreen() {
    PVEGameStateMachine& match = *_context;
    match.Screen().PinMonitor->SetFrameTimer(match.Rules->FrameTimer);
    match.Screen().PlayerMonitor->SetupPlayer(*match.Services->Player, match.SelectedSponsor());
    match.Screen().PlayerMonitor->SetExtraEffectHelper(match.Lane->Parts.EffectHelper);
    match.ShowPins();
}

void PVEReadyGameState::StartGame() {
    if (_context->CurrentStateType() != InGameState::Ready) return;    // left meanwhile
    _context->Window->StartGame();
    _context->Lane->Course->OnMatchStart();
    _context->ShowTower();
    _context->Tower->SetupTower();
    Listen(_context->Tower->OnAnimationEnded, Bind<&PVEReadyGameState::OnTowerShown>(this));
    _context->Tower->StartTower();
}

void PVEReadyGameState::OnTowerShown() {
    _context->HideTower();
    _context->SwitchState(InGameState::Turn);
}

// ---- A throw ----

void PVETurnGameState::OnEnter() {
    PVEGameStateMachine& match = *_context;
    ObjectHolder& scene = match.Scene();
    match.Lane->Parts.StateContext->Reset();
    scene.Ball->RenderRotator->ResetRotator();

    match.Rules->OnTurnStart();
    match.Lane->Parts.StateContext->PinLayout = match.Rules->Pins.Layout;
    constexpr bool mayBeCritical = false;
    match.Lane->OfferBalls(match.Rules->GetBallsForThrow(), true, mayBeCritical);
    match.Screen().PlayerMonitor->ResetState();
    MakeTurn();
    SetUpPins();
    match.ShowPins();

    match.Screen().Slingshot->SwitchBallSetupControlsForPlayerTurn(true);
    match.Screen().Slingshot->SwitchHelpHand(true);
    scene.GameAnimationController->OnStartAim(true);
    scene.GameAnimationController->OnStartTurn(true);
    match.PinBehaviours->OnStartThrow();
    match.Rules->OnThrowStart();
    _turn->SwitchState(TurnState::Throw);
    Listen(match.Screen().Slingshot->Mode(), Bind<&PVETurnGameState::OnSlingshotMode>(this));    // begins anew by now
}

void PVETurnGameState::MakeTurn() {
    TurnParts parts = _context->Lane->Parts;
    parts.MatchData = Shared::Messages::Models::MatchData::Create();
    parts.Surroundings = Make<PVETurnSurroundings>();
    _turn = Make<TurnStateMachine>(std::move(parts));
    _turn->OnTurnEnded.Attach(Bind<&PVETurnGameState::OnThrowSettled>(this));
    _context->Scene().FollowController->OnPlayerTurn();
    _turn->SwitchState(TurnState::Init, true);
}

void PVETurnGameState::SetUpPins() {
    PVEGameStateMachine& match = *_context;
    match.PinBehaviours->Reset();    // only now: until then the pins that stand are looked at
    match.Scene().PinHolder->ResetPins(List<int>(match.Rules->Pins.UpIndices));
    match.PinBehaviours->Prepare(List<PVE::PinType>(match.Rules->Pins.Types));
    Listen(match.PinBehaviours->OnPinFlashStateChanged, Bind<&PVETurnGameState::OnPinFlash>(this));
}

void PVETurnGameState::OnPinFlash(int pin, bool isVisible) { _context->Screen().PinMonitor->ShowFlash(pin, isVisible); }

/// Once the ball has been let go the throw counts, though it has not reached the lane yet.
void PVETurnGameState::OnSlingshotMode(Core::SlingshotMode mode) {
    if (mode == Core::SlingshotMode::Swing || mode == Core::SlingshotMode::Toss) _context->Rules->OnThrowMaked();
}

void PVETurnGameState::Execute(float seconds) {
    const auto turn = _turn;    // it may end
    if (turn) turn->Execute(seconds);
}

void PVETurnGameState::OnThrowSettled() {
    PVEGameStateMachine& match = *_context;
    match.PinBehaviours->OnEndThrow();
    match.Rules->OnThrowResultEnd(match.Lane->Parts.BallSelectModule->GetLastSelectedBall()->BallTemplateId,
                                  match.Scene().PinHolder->GetPinsUpIndices());
    match.SwitchState(InGameState::Score);
}

void PVETurnGameState::OnExit() {
    if (!_turn) return;
    PVEGameStateMachine& match = *_context;
    const auto turn = std::exchange(_turn, nullptr);
    match.Lane->Parts.EffectHelper->Clear();
    match.Lane->Parts.BallSelectMenu->SwitchBallSelect(false);
    match.Scene().Ball->RenderRotator->ResetRotator();
    if (!match.Rules->IsMatchCompleted()) match.Lane->Course->OnTurnEnded(Shared::Messages::ThrowResult::None, true);
    match.Scene().PinHolder->SweepFallen();
    match.ShowPins();
    turn->SwitchState(TurnState::Exit);
}

// ---- Between throws ----

void PVEScoreGameState::OnEnter() {
    PVEGameStateMachine& match = *_context;
    match.Scene().UnitAnimator->ResetUnit();
    if (!match.Rules->IsFrameCompleted() || match.Rules->IsMatchCompleted()) return match.OnTurnEnded();
    match.ShowTower();
    Listen(match.Tower->OnAnimationEnded, Bind<&PVEScoreGameState::OnTowerShown>(this));
    match.Tower->CompleteFrame(match.Rules->CompletedFrames);
}

void PVEScoreGameState::OnTowerShown() {
    _context->HideTower();
    _context->OnTurnEnded();
}

}    // namespace Game
