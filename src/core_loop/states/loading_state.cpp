#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "engine/scene/catalogue.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scene/transfer_ui.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_manager.h"
#include "model/configs/match/throw_tuning.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/authorization_window.h"

using Tutorial::TutorialStage;
using UISystem::Constants::WindowLayer;

namespace Client::CoreLoop {
namespace {

constexpr float ReadyProgress = 0.9f;    // loaded, but not activated yet
constexpr float BarStart = 0.1f;
constexpr float FadeSeconds = 0.3f;    // until the loading picture is all there

}    // namespace

/// From a match back to the menu. The menu's scenes appear together, when all of them are loaded.
class LoadingState final : public MonoState {
public:
    using MonoState::MonoState;

    void OnEnter() override {
        _isLoadEnded = false;
        _operations.clear();
        SoundManager::Instance().PlayMusic(SoundTypes::MenuMusic);
        Listen(_context->OnScenelWasLoaded, Bind<&LoadingState::SceneLoaded>(this));
        _loadController = Make<UISystem::AuthorizationWindowController>();
        ResourceSystem::Instance()->LoadLevel(Game::Constants::AUTHORIZATION_SCENE_NAME, false);
    }

    void Update(float) override {
        if (_isLoadEnded || _operations.empty()) return;
        float sum = 0;
        bool areDone = true, areReady = true;
        for (const auto& operation : _operations) {
            sum += operation->Progress();
            areDone &= operation->IsDone();
            areReady &= operation->IsDone() || operation->Progress() >= ReadyProgress;
        }
        if (areDone) {
            _isLoadEnded = true;
            return _context->SwitchState(CoreLoopState::MainMenu);
        }
        if (areReady)
            for (const auto& operation : _operations) operation->AllowActivation();
        if (_loadController->IsActive())
            _loadController->SetProgress(BarStart + (1 - BarStart) * sum / static_cast<float>(_operations.size()));
    }

    void OnExit() override {
        _operations.clear();
        WindowsPool::Instance().HideWindow(_loadController);
        _loadController = nullptr;
        ResourceSystem::Instance()->UnloadLevel(Game::Constants::AUTHORIZATION_SCENE_NAME);
    }

private:
    void SceneLoaded(const std::string& name) {
        if (name != Game::Constants::AUTHORIZATION_SCENE_NAME) return;
        WindowsPool::Instance().ShowWindow(_loadController, WindowLayer::Blocker);
        _loadController->FadeIn();
        _loadController->SetProgress(BarStart);
        Director::Instance().StateScheduler().Schedule(Bind<&LoadingState::StartMenuLoading>(this), FadeSeconds);
    }

    /// Only now: loading holds the picture up, and the last one of the match has to be below until it has faded.
    void StartMenuLoading() {
        if (_context->TransferUi) _context->TransferUi->Hide();
        Load(Game::Constants::MAIN_MENU_SCENE_NAME);
        Load(Game::Constants::MAIN_MENU_VISUAL_SCENE_NAME);
        if (!Services()->Tutorial->IsStageActive(TutorialStage::Third)) return;
        const auto tuning = ConfigLocator::GetTypedConfig<Shared::Messages::Configs::GameParametersConfig>();
        if (tuning && !tuning->SkipComix)
            Load(Game::Constants::COMIX_SCENE_NAME);
        else
            Services()->Tutorial->CompleteStage(TutorialStage::Third);
    }

    void Load(std::string_view scene) {
        _operations.push_back(ResourceSystem::Instance()->LoadLevelAsync(scene, true));
        _operations.back()->AllowActivation(false);
    }

    Ref<UISystem::AuthorizationWindowController> _loadController;
    std::vector<Ref<Engine::SceneLoad>> _operations;
    bool _isLoadEnded = false;
};

namespace {

const RegisterState<LoadingState> loading{CoreLoopState::Loading};

// Nothing but a place for windows.
const RegisterScene Authorization{Game::Constants::AUTHORIZATION_SCENE_NAME, [] { UISystem::CreateRootPanel(); }};
const RegisterScene MatchLoading{Game::Constants::MATCH_LOADING_SCENE_NAME, [] { UISystem::CreateRootPanel(); }};

}    // namespace

}    // namespace Client::CoreLoop
