#include "match_flow/states/match_start_states.h"

#include "common/constants.h"
#include "common/game_parameters.h"
#include "foundation/config/settings.h"
#include "foundation/scheduling/director.h"
#include "gameplay/ball/ball.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/looks/visual_configs.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "gameplay/replay/replay_helper.h"
#include "integrations/client_analytic.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_flow/hud/lifts.h"
#include "match_flow/states/event_context.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_frame_data.h"
#include "match_rules/records/player_match_data.h"
#include "model/configs/match/rooms_config.h"
#include "modules/tutorial_module.h"
#include "ui/framework/windows/windows_pool.h"

namespace Game {

using Shared::Messages::Models::ShortPlayerData;
using Tutorial::TutorialStage;

void PrepairGameState::OnEnter() { _context->Lane->LoadPrediction(Bind<&PrepairGameState::StartGame>(this)); }

void PrepairGameState::StartGame() {
    _context->SwitchState(Core::InGameState::Ready);
    if (_context->Match->IsMatchCompleted()) _context->OnTurnEnded();    // ended meanwhile
}

void ReadyGameState::OnEnter() {
    GameStateMachine& match = *_context;
    WindowsPool::Instance().ShowWindow(match.Window, WindowLayer::Default);
    match.Screen().Monitors->PutUp();
    SetUpScreen();
    SetUpThrows();
    SetUpChat();
    StartRecording();
    const Client::Services& services = *match.Services;
    if (services.Tutorial && services.Analytics && services.Tutorial->IsStageActive(TutorialStage::Fifth))
        services.Analytics->SetIncreasedAmplitudeEventUploadPeriod();
    const bool isNew = !match.Match->GetPlayerThrowData();    // who comes back knows the hall
    match.Scene().GameAnimationController->PlayIntro(isNew, Bind<&ReadyGameState::StartGame>(this));
}

void ReadyGameState::SetUpScreen() {
    GameStateMachine& match = *_context;
    UISystem::InGameView& screen = match.Screen();
    const ShortPlayerData& player = *match.Match->GetPlayerMatchData(match.LocalId())->MetaData->PlayerData;
    const ShortPlayerData& opponent = *match.Opponent()->MetaData->PlayerData;
    screen.PlayerMonitor->Player()->SetupPlayer(player);
    screen.PlayerMonitor->Opponent()->SetupPlayer(opponent);
    screen.PlayerMonitor->SetExtraEffectHelper(match.Lane->Parts.EffectHelper);
    screen.TurnNotifier->SetupNicks(player.Nick,
                                    opponent.Nick.IsBlank() ? Text(Constants::DEFAULT_NICK) : opponent.Nick);
    screen.FamePointModule->Setup(match.MostFamePoints(), !match.IsPractice() && match.RoomData->ShowFollowerScoring);
    screen.FrameMonitor->SetThrowInfos(match.Match->GetMatchFrameInfos(match.LocalId()), match.LocalId());
    screen.PlayerMonitor->SwitchForPractice(match.IsPractice());
    screen.FrameMonitor->SwitchPracticePlate(match.IsPractice());
}

void ReadyGameState::SetUpThrows() {
    GameStateMachine& match = *_context;
    const ShortPlayerData& player = *match.Match->GetPlayerMatchData(match.LocalId())->MetaData->PlayerData;
    auto gear = List<Text>::Empty();
    if (player.Inventory)
        for (const auto& item : player.Inventory->InventoryState.OrEmpty()) gear.Add(item->TemplateId);
    match.Scene().UnitAnimator->SetupCharacter(gear);
    const auto* hall = LocalConfigHolder::Default()->VisualRoomsConfig->GetRoomData(match.Match->RoomId);
    if (hall && !hall->PinsVisualPath.empty())
        match.Scene().PinHolder->SetupPinsTexture(Catalogue::Load<Picture>(hall->PinsVisualPath));
    match.Scene().Ball->ResetBall();
    match.Scene().Ball->SetMass(GameParameters::Default()->BallMass);
    const auto& score = *match.Match->GetPlayerMatchData(match.LocalId())->MetaData->MatchData;
    match.Scene().PinHolder->SetPinLayoutPositions(
        Client::PinLayoutHelper::GetPinLayoutPositions(match.Match->GetNextThrowData()->PinLayout));
    match.Scene().PinHolder->ResetPins(score.GetLastThrowPinsUp());

    match.Lane->UseControls(match.Screen().Slingshot.Lock(), match.Screen().BallSelect.Lock());
    match.Screen().Slingshot->SwitchControl(Settings::ControlType());
    const auto& tutorial = match.Services->Tutorial;
    const bool knowsSpin = !tutorial || tutorial->IsStageCompleted(TutorialStage::Eight);
    match.Screen().Slingshot->SwitchTwistControl(knowsSpin);
    match.Lane->AnswerWith(Make<EventContext>(match));
}

/// Nobody chats in a practice, nor while a new player learns to bowl.
void ReadyGameState::SetUpChat() {
    GameStateMachine& match = *_context;
    bool isEnabled = !match.IsPractice();
    for (const auto stage : {TutorialStage::First, TutorialStage::Second, TutorialStage::Fifth, TutorialStage::Eight})
        if (match.Services->Tutorial && match.Services->Tutorial->IsStageActive(stage)) isEnabled = false;
    match.Screen().InGameChatPlayerInput->UseSlingshot(match.Screen().Slingshot.Lock());
    match.Chat->SetOpponent(match.Lane->Parts);
    match.Chat->Prepare(match.Screen().InGameChatPlayerInput.Lock(), match.Screen().InGameChatOutput.Lock());
    match.Chat->SwitchInput(false);
    match.Chat->SwitchEnabled(isEnabled);
}

void ReadyGameState::StartRecording() {
    GameStateMachine& match = *_context;
    if (ReplayHelper::ShouldSaveReplay && !match.IsPractice())
        match.Recorded = ReplayHelper::StartRecording(match.Match->GetPlayerMatchData(match.LocalId()));
}

void ReadyGameState::StartGame() {
    if (_context->CurrentStateType() != Core::InGameState::Ready) return;    // left meanwhile
    constexpr float Pause = 0.3f;
    _context->Window->StartGame();
    _context->Chat->TriggerHelper()->OnGameStarted();
    _context->Chat->SwitchInput(true);
    _context->Lane->Course->OnMatchStart();
    Director::Instance().StateScheduler().Schedule(Bind<&ReadyGameState::BeginTurns>(this), Pause);
}

void ReadyGameState::BeginTurns() {
    if (_context->CurrentStateType() == Core::InGameState::Ready) _context->SwitchState(Core::InGameState::Turn);
}

}    // namespace Game
