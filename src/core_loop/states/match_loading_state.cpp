#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "devtools/experiment/experiment_module.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scene/transfer_ui.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/client_analytic.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_flow/windows/match_loading_window.h"
#include "modules/tutorial_module.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/quests/quest_module.h"
#include "protocol/messages/match.h"
#include "ui/framework/windows/windows_pool.h"

using namespace Shared::Messages;
using Core::CustomNetworkMode;
using Tutorial::TutorialStage;
using UISystem::Constants::WindowLayer;

namespace Client::CoreLoop {
namespace {

constexpr float MAX_LOADED_SCENE_PROGRESSBAR = 0.7f;    // the scenes' share of the bar
constexpr float MIN_LOADING_TIME = 2;                   // seconds; after a quicker load the bar fills more slowly
constexpr float ReadyProgress = 0.9f;                   // loaded, but not activated yet
constexpr float LongestLoading = 40;                    // seconds; then the answer or the scene does not come any more

}    // namespace

/// Into a match: asks the server for it and loads its lane. Whoever starts a match loads the scene "MatchLoading" and
/// switches here.
class MatchLoadingState final : public MonoState {
public:
    using MonoState::MonoState;

    void OnEnter() override {
        _readyToPlay = false;
        _loadingProgress = _loadingTime = _waitedTime = 0;
        _matchLoadingController = Make<UISystem::MatchLoadingController>();
        Listen(_context->OnScenelWasLoaded, Bind<&MatchLoadingState::SceneLoaded>(this));
        ListenWithErrors(*Services()->Network, Bind<&MatchLoadingState::OnSyncMessageReceve>(this));

        const auto request = Make<MatchSyncRequest>();
        request->RequestingPlayerId = Services()->Player->PlayerId.Value();
        request->ShouldAddOpponentReplays = true;
        Services()->Network->Send(request);
        // Who opens the game in the middle of a match has not been in the menu, which asks for them.
        if (Services()->Quests && Services()->Quests->QuestCount() == 0) Services()->Quests->CheckQuests();
    }

    void Update(float deltaTime) override {
        _waitedTime += deltaTime;
        if (_waitedTime > LongestLoading) return _context->GiveUpMatch("it does not load");
        if (!_visualScene || !_gameScene) return;
        if (_readyToPlay) return FakeProgress();

        _loadingTime += deltaTime;
        ShowProgress((_visualScene->Progress() + _gameScene->Progress()) / 2 * MAX_LOADED_SCENE_PROGRESSBAR);
        if (_visualScene->Progress() >= ReadyProgress && _gameScene->Progress() >= ReadyProgress) {
            _visualScene->AllowActivation();
            _gameScene->AllowActivation();
        }
        _readyToPlay = _visualScene->IsDone() && _gameScene->IsDone();
    }

    void OnExit() override {
        WindowsPool::Instance().HideWindow(_matchLoadingController);
        _matchLoadingController = nullptr;
        _matchSyncResponse = nullptr;
        _visualScene = _gameScene = nullptr;
    }

private:
    void SceneLoaded(const std::string& name) {
        if (name == Game::Constants::MATCH_LOADING_SCENE_NAME) StateReady();
    }
    void OnSyncMessageReceve(const Ref<MatchSyncResponse>& response) {
        if (response->Error) return _context->SwitchState(CoreLoopState::Loading);    // back to the menu
        _matchSyncResponse = response;
        StateReady();
    }

    /// Goes on once both the scene and the server's answer are here.
    void StateReady() {
        const bool hasScene = Scenes::Active() && Scenes::Active()->Name() == Game::Constants::MATCH_LOADING_SCENE_NAME;
        if (!hasScene || !_matchSyncResponse || _visualScene) return;
        Services()->Player->RememberBeforeMatch();
        if (_context->TransferUi) _context->TransferUi->Hide();
        WindowsPool::Instance().ShowWindow(_matchLoadingController, WindowLayer::Default);

        AnalyticData data = Services()->Player->GetAnalyticPlayerStats();
        data.Add("room_id", _matchSyncResponse->RoomId);
        Services()->Analytics->TrackEvent("match_loading_screen", data);

        const VisualRoomData* room =
            Game::LocalConfigHolder::Default()->VisualRoomsConfig->GetRoomData(_matchSyncResponse->RoomId);
        if (room) SoundManager::Instance().PlayMusic(room->RoomMusic, SoundTypes::RoomMusic, room->MusicVolume, true);
        _visualScene = Load(room ? room->VisualSceneName : std::string(Game::Constants::GAME_VISUAL_SCENE_NAME));
        _gameScene = Load(Mode() == CustomNetworkMode::PVE ? Game::Constants::PVE_GAME_SCENE_NAME
                                                           : Game::Constants::GAME_SCENE_NAME);
    }

    static Ref<Engine::SceneLoad> Load(std::string_view scene) {
        const auto load = ResourceSystem::Instance()->LoadLevelAsync(scene, true);
        load->AllowActivation(false);
        return load;
    }

    CustomNetworkMode Mode() const {
        const auto& router = Services()->Network->GetRouter();
        return router ? router->CustomMode() : CustomNetworkMode::None;
    }

    void ShowProgress(float progress) {
        _loadingProgress = progress;
        _matchLoadingController->UpdateLoadingProgress(progress);
    }

    /// The last part of the bar goes by frames.
    void FakeProgress() {
        const float pace = _loadingTime < MIN_LOADING_TIME ? 3 - _loadingTime : 1;
        const float progress = _loadingProgress + 0.3f / pace * 0.65f;
        if (progress < 1) return ShowProgress(progress);
        TellStart();
        WindowsPool::Instance().HideWindow(_matchLoadingController);
        ResourceSystem::Instance()->UnloadLevel(Game::Constants::MATCH_LOADING_SCENE_NAME);
        Quality::QualityManagerSource::Instance().EnablePerformanceEvaluation(    // which goes with its scene
            Quality::QualityManagerSource::GAME_ENVIRONMENT, "");
        _context->SwitchStateWithParameters(MatchState(), _matchSyncResponse);
    }

    void TellStart() {
        TickTimer& timer = Director::Instance().SimpleTimer();
        timer.StopTimer(TickTimer::TimerType::MatchLoading);
        const Text& playerId = Services()->Player->PlayerId.Value();
        std::string opponent = "-", sequence;
        for (const auto& data : _matchSyncResponse->PlayerMetaData.OrEmpty()) {
            if (!data || !data->PlayerData) continue;
            if (data->PlayerData->PlayerId == playerId)
                sequence = data->PinLayoutSequenceId.OrEmpty();
            else if (opponent == "-")
                opponent = data->PlayerData->PlayerId.OrEmpty();
        }
        Game::InGameEmojiChatModule::ChooseBotProfileId();
        const bool isCore = !Services()->Network->GetRouter();
        Services()->Analytics->TrackEvent(
            "match_intro", {{"room_id", _matchSyncResponse->RoomId},
                            {"subroom_id", sequence},
                            {"opponent_id", opponent},
                            {"emoji_profile_id", Game::InGameEmojiChatModule::SelectedBotProfileId},
                            {"match_loading_time", timer.GetTimeSec(TickTimer::TimerType::MatchLoading)},
                            {"match_type", isCore ? "core" : UIUtils::GetLowerString(EnumName(Mode()))}});
        if (isCore || Mode() == CustomNetworkMode::Practice)
            timer.StartTimer(TickTimer::TimerType::MatchDuration, true);
    }

    CoreLoopState MatchState() const {
        const auto& tutorial = *Services()->Tutorial;
        if (Mode() == CustomNetworkMode::PVE) return CoreLoopState::PVEGame;
        if (Services()->Experiments->IsActive()) return CoreLoopState::ExperimentGame;
        for (const auto stage : {TutorialStage::First, TutorialStage::Second, TutorialStage::Eight})
            if (tutorial.IsStageActive(stage)) return CoreLoopState::TutorialGame;
        return CoreLoopState::Game;
    }

    Ref<UISystem::MatchLoadingController> _matchLoadingController;
    Ref<MatchSyncResponse> _matchSyncResponse;
    Ref<Engine::SceneLoad> _visualScene, _gameScene;
    float _waitedTime = 0;     // seconds since the request
    float _loadingTime = 0;    // that the scenes took
    float _loadingProgress = 0;
    bool _readyToPlay = false;
};

namespace {
const RegisterState<MatchLoadingState> matchLoading{CoreLoopState::MatchLoading};
}

}    // namespace Client::CoreLoop
