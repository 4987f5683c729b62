#include "core_loop/states/game_state.h"

#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scene/transfer_ui.h"
#include "gameplay/looks/visual_configs.h"
#include "gameplay/replay/replay_helper.h"
#include "gameplay/scene/object_holder.h"
#include "match_flow/states/game_state_machine.h"
#include "match_rules/records/match_meta_data.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/quests/quest_module.h"
#include "protocol/messages/match.h"

namespace Client::CoreLoop {

GameState::GameState(CoreLoopStateMachine* context) : MonoState(context) {}
GameState::~GameState() = default;

void GameState::OnEnter() {
    const auto scene = _context->GetCastedRootObject<Game::ObjectHolder>();
    _match = Make<Game::GameStateMachine>(Services(), scene, _sync);
    std::vector<Ref<Shared::Messages::Models::ShortPlayerData>> cards;
    for (const auto& player : _sync->PlayerMetaData.OrEmpty()) cards.push_back(player->PlayerData);
    _match->Window->SetPlayersData(std::move(cards));
    _match->OnMainMenuClick.Attach(Bind<&GameState::OnMainMenuClick>(this));
    _match->OnGameEnded.Attach(Bind<&GameState::OnGameEnded>(this));
    _match->StateChanged.Attach(Bind<&GameState::OnMatchGoesOn>(this));
    _stillSeconds = 0;
    _match->Start();
}

void GameState::Update(float deltaTime) {
    const auto match = _match;    // its end may come meanwhile
    if (!match) return;
    match->Update(deltaTime);

    constexpr float LongestTurn = 90;    // seconds; a recorded one ends after 50
    const bool isWaiting = match->CurrentStateType() == Core::InGameState::End || Game::ReplayHelper::EndlessTurnTime;
    _stillSeconds = isWaiting ? 0 : _stillSeconds + deltaTime;
    if (_stillSeconds > LongestTurn) _context->GiveUpMatch("it stands still");
}

void GameState::OnMatchGoesOn(Core::InGameState state) {
    _stillSeconds = 0;
    if (state == Core::InGameState::Score) PlayerStorage::DeleteKey(Game::Vocabulary::MATCH_RETURNS);
}

void GameState::FixedUpdate(float deltaTime) {
    const auto match = _match;
    if (match) match->FixedUpdate(deltaTime);
}

void GameState::OnGameEnded() {
    if (Services()->Quests) Services()->Quests->StartShowQuestPopups();
}

void GameState::OnMainMenuClick() {
    if (!_context->TransferUi) return OnTransferUIShowed();
    _context->TransferUi->Show(Bind<&GameState::OnTransferUIShowed>(this));
}

/// Not when the connection went meanwhile: then the player has to log in.
void GameState::OnTransferUIShowed() {
    if (IsCurrent()) _context->SwitchState(CoreLoopState::Loading);
}

void GameState::OnExit() {
    _context->IsMatchLeft = _match && _match->IsMatchLeaved && !Services()->Network->IsConected();
    if (_match) std::exchange(_match, nullptr)->Clear();
    _sync = nullptr;
    if (Services()->Quests) Services()->Quests->StopShowQuestPopup(true);
    const auto& visuals = Game::LocalConfigHolder::Default()->VisualRoomsConfig;
    const auto* room = visuals->GetRoomData(Services()->Player->LastMatchData.LastPlayedRoomId);
    if (room) ResourceSystem::Instance()->UnloadLevel(room->VisualSceneName);
    ResourceSystem::Instance()->UnloadLevel(Game::Constants::GAME_SCENE_NAME);
}

namespace {
const RegisterState<GameState> state{CoreLoopState::Game};
}

}    // namespace Client::CoreLoop
