#include "match_flow/states/game_state_machine.h"

#include <algorithm>

#include "engine/math/whole.h"
#include "engine/scene/guard.h"
#include "gameplay/replay/replay_object_provider.h"
#include "gameplay/scene/object_holder.h"
#include "gameplay/turn/famepoints_module.h"
#include "integrations/game_analytic_context.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_flow/states/end_game_state.h"
#include "match_flow/states/event_context.h"
#include "match_flow/states/match_start_states.h"
#include "match_flow/states/score_game_state.h"
#include "match_flow/states/throw_tally.h"
#include "match_flow/states/turn_game_state.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/recorded_replay.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/match/throw_tuning.h"
#include "network/data/config_system.h"
#include "protocol/messages/match.h"
#include "ui/framework/windows/windows_pool.h"

namespace Game {

using Client::ConfigLocator;
using Core::InGameState;
using namespace Shared::Messages;

GameStateMachine::GameStateMachine(const Ref<Client::Services>& services, const Ref<Game::ObjectHolder>& scene,
                                   const Ref<MatchSyncResponse>& sync)
    : Services(services),
      RoomData(ConfigLocator::GetTypedConfig<Configs::RoomsConfig>()->GetRoomDataOfFirst(sync->RoomId)),
      Lane(Make<LaneSetup>(scene, services->Player, services->Templates, RoomData)),
      Match(Make<ClientMatchModule>(services->Network, services->Player)),
      Fame(Make<FamepointsModule>()),
      AnalyticContext(Make<GameAnalyticContext>()),
      ReplayObjects(Make<Replayer::ReplayObjectProvider>()),
      Chat(Make<InGameEmojiChatModule>(services->Analytics)),
      Window(Make<UISystem::InGameController>(services)),
      Tally(Make<ThrowTally>(*this)) {
    Services->Player->LastMatchData.LastMatchCompleted.Set(nullptr);    // else it would pass for the result of this one
    Match->Setup(sync);
    Match->LoadOpponentReplays();
    LogOpponents();
    Match->MatchEnded.Attach(Bind<&GameStateMachine::MatchEnded>(this));
    Window->OnMatchLeave.Attach(Bind<&GameStateMachine::HandleMatchLeave>(this));
    ReplayObjects->SetupReplayRecorder(scene);
    Fame->Init(ConfigLocator::GetTypedConfig<Configs::FamePointsConfig>(), RoomData,
               services->Player->PlayerItemStats.Charisma.Value(), Lane->Parts.StateContext);
    Fame->ShouldShow = !IsPractice();

    AddState(InGameState::Prepair, Make<PrepairGameState>(this));
    AddState(InGameState::Ready, Make<ReadyGameState>(this));
    AddState(InGameState::Turn, Make<TurnGameState>(this));
    AddState(InGameState::Score, Make<ScoreGameState>(this));
    AddState(InGameState::End, Make<EndGameState>(this));
}

GameStateMachine::~GameStateMachine() = default;

void GameStateMachine::LogOpponents() const {
    for (const auto& player : Match->GetPlayers()) {
        const Models::MatchMetaData& head = *player->MetaData;
        if (!head.MatchData || !head.PlayerData || head.PlayerData->PlayerId == LocalId()) continue;
        using namespace Shared::Messages::Constants;
        const auto* grade = std::ranges::find(ReplayQualityMap, head.Quality, &ReplayQuality::Grade);
        LogInfo("match", "Started match with quality = ", head.Quality,
                " (avg. time <= ", grade == std::end(ReplayQualityMap) ? 0 : grade->MostSeconds,
                "), score = ", head.Score);
    }
}

Ref<Models::PlayerMatchData> GameStateMachine::Opponent() const {
    for (const auto& player : Match->GetPlayers())
        if (player->MetaData->PlayerData->PlayerId != LocalId()) return player;
    return Match->GetPlayers().front();
}

std::int32_t GameStateMachine::MostFamePoints() const {
    const float audience = static_cast<float>(RoomData->Audience);
    return ToWhole<std::int32_t>(audience + audience * Services->Player->PlayerItemStats.Charisma.Value() / 100);
}

void GameStateMachine::Update(float seconds) {
    Execute(seconds);
    // Who leaves throws no more, though the server may take a while to agree.
    const auto turn = IsMatchLeaved ? CurrentState().As<TurnGameState>() : nullptr;
    if (turn && turn->LocalTurn()) Lane->Parts.Slingshot->SwitchState(false);
    Lane->Update();
}

void GameStateMachine::FixedUpdate(float seconds) {
    if (const auto turn = CurrentState().As<TurnGameState>()) turn->FixedUpdate(seconds);
}

void GameStateMachine::OnTurnEnded() {
    if (!Match->IsMatchCompleted() && IsMatchLeaved) return;    // the server has not agreed yet
    if (!Match->IsMatchCompleted()) return SwitchState(InGameState::Turn);
    if (CurrentStateType() == InGameState::End) return;
    SwitchState(InGameState::End);
    OnGameEnded.Raise();
}

/// The match ends once the server has agreed.
void GameStateMachine::HandleMatchLeave() {
    IsMatchLeaved = true;
    Match->LeaveMatch();
}

/// A lane that is still being made ready comes first: the result is shown on it.
void GameStateMachine::MatchEnded() {
    if (CurrentStateType() != InGameState::Prepair) OnTurnEnded();
}

void GameStateMachine::OnMainMenu() {
    Match->Destroy();
    OnMainMenuClick.Raise();
}

/// Also when the connection was lost in the middle of a turn, or the match was never set up whole.
void GameStateMachine::Clear() {
    Match->Destroy();
    if (const auto current = CurrentState()) {
        Engine::Guard(*current, "OnExit", [&] { current->OnExit(); });
        current->EndListening();
    }
    Engine::Guard(*Chat, "Clear", [&] { Chat->Clear(); });
    Engine::Guard(*Lane, "Clear", [&] { Lane->Clear(); });
    WindowsPool::Instance().HideWindow(Window);
}

}    // namespace Game
