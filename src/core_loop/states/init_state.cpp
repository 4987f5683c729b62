#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "devtools/commands/console_helper.h"
#include "devtools/debug/debug_ui.h"
#include "devtools/debug/log_viewer.h"
#include "engine/core/log.h"
#include "engine/platform/crash_report.h"
#include "engine/platform/files.h"
#include "engine/render/graphics.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/settings.h"
#include "foundation/config/stored_names.h"
#include "foundation/logging/logger.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/reporting/cloud_reporter.h"
#include "foundation/resources/package_installer.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scene/transfer_ui.h"
#include "foundation/scheduling/director.h"
#include "gameplay/input/vibration.h"
#include "integrations/client_analytic.h"
#include "integrations/game_integration_manager.h"
#include "integrations/notification_integration.h"
#include "menu/main_menu_scene.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/popups/authorization_window.h"

namespace Client::CoreLoop {
namespace {

void ChooseDebugUi() {
    ProjectConfiguration& project = ProjectConfiguration::Instance();
    project.UserDebugMode = project.StaticData->DebugMode;
    project.UserDebugUIEnable = PlayerStorage::HasKey(Game::Vocabulary::DEBUG_UI_ENABLED)
                                    ? PlayerStorage::GetBool(Game::Vocabulary::DEBUG_UI_ENABLED, false)
                                    : project.StaticData->DebugUIEnable;
    Settings::IsDebugUIEnable() = project.UserDebugUIEnable;
    DebugUI::Enable = project.UserDebugUIEnable;
    ReporterExtension::Enable = project.UserDebugMode == DebugMode::developer;
}

/// The log has it all; nobody else collects it yet.
class QualityStatisticsListener final : public Quality::IQualityStatisticsListener {
public:
    void OnInitialQualitySet(Quality::LevelOfQuality, const std::string&, bool, bool) override {}
    void OnPerformanceProblems(const Quality::PerformanceEvaluator::Stats&, Quality::LevelOfQuality,
                               const std::string&) override {}
};

}    // namespace

/// The first one, once a run: settles how the game runs on this device, brings its content within reach, and asks for
/// the player's consent.
class InitState final : public MonoState {
public:
    using MonoState::MonoState;

    void OnEnter() override {
        ChooseDebugUi();
        Console::ConsoleHelper::SetupConsoleGlobalCommmand(Services());
        Logger::SetCommonMaxLoggingLevel(Logger::LoggingLevel::All);
        Logger::SetCommonMaxStackTraceLevel(Logger::StackTraceLevel::All);
        SetUpQuality();
        Vibration::Enable = Settings::Vibration().Value();
        Listen(_context->OnScenelWasLoaded, Bind<&InitState::SceneLoaded>(this));
        StartReporter();
        AssetBundles::InstallDocuments();
        ResourceSystem::Initialize("");
        Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::BundleLoading, true);
    }

    void Update(float) override {
        if (_isLoading || !ResourceSystem::Instance()->IsReady()) return;
        _isLoading = true;
        ResourceSystem::Instance()->LoadAllBundles(Bind<&InitState::OnBundleLoaded>(this));
    }

private:
    void SetUpQuality() {
        auto& quality = Quality::QualityManagerSource::Instance();
        quality.Reset(false);
        quality.AutoQualityAdjustmentEnabled = true;
        quality.EnablePerformanceEvaluation(Quality::QualityManagerSource::MAIN_MENU_ENVIRONMENT, "");
        quality.StatisticsListener = Make<QualityStatisticsListener>();
        quality.OnShouldChangeQuality.Attach(Bind<&CoreLoopStateMachine::OnQualityNeedChange>(_context.Get()));
        _context->OnQualityNeedChange(quality.Quality());
        Screen::SetVerticalSync(0);    // the frame rate that was just chosen counts alone
    }

    void StartReporter() {
        const Ref<PlayerData> player = Services()->Player;
        _context->CloudReporter = Make<::CloudReporter>([player] { return player->PlayerId.Value().OrEmpty(); });
        _context->CloudReporter->Start();
        std::string breakdown = Engine::CrashReport::Open(Engine::PersistentFolder() + "/crash.txt");
        if (!breakdown.empty())
            Engine::WriteLog({Engine::LogKind::Error, "game", "its last run broke down", std::move(breakdown)});
    }

    void SceneLoaded(const std::string& name) {
        if (name != Game::Constants::INIT_SCENE_NAME) return;
        _context->TransferUi = Scenes::FindFirst<::TransferUi>();
        _hasScene = true;
        AskForConsent();
    }

    void OnBundleLoaded() {
        Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::BundleLoading);
        LogInfo("resources", "content ", ResourceSystem::Instance()->Version());
        ResourceSystem::RefreshImportantResourceHash();
        Engine::Graphics::Current().LoadAhead(UISystem::AuthorizationWindowController::Pictures());
        Engine::Graphics::Current().LoadAhead(PicturesOfMainMenu());
        _hasContent = true;
        AskForConsent();
    }

    /// The window that asks is part of the content, and stands in the first scene.
    void AskForConsent() {
        if (!_hasScene || !_hasContent) return;
        if (const auto missing = ResourceSystem::Instance()->MissingFiles(); !missing.empty()) return GiveUp(missing);
        GameIntegrationManager& integrations = *Services()->Integrations;
        Listen(integrations.OnGDRPCallback, Bind<&InitState::OnGDPRCallback>(this));
        Listen(integrations.OnEndCheckingPolicy, Bind<&InitState::OnSecurityFlowEnded>(this));
        integrations.StartInitProcess();
    }

    void GiveUp(const std::vector<std::string>& missingFiles) {
        std::string names;
        for (const std::string& name : missingFiles) names += (names.empty() ? "" : ", ") + name;
        const auto alert = Make<UISystem::BaseAlertWindowController>(
            "THE GAME IS DAMAGED", "Files are missing or damaged:\n" + names + "\n\nPlease install it again.");
        alert->SwitchWarningSign(true);
        alert->AddButton(UISystem::HSVButtonType::Red, "EXIT",
                         Bind(this, [] { Engine::Runtime::Current().RequestQuit(); }));
        WindowsPool::Instance().ShowWindow(alert, UISystem::Constants::WindowLayer::Blocker);
    }

    void OnGDPRCallback(bool isAgreed) {
        if (!isAgreed) Engine::Runtime::Current().RequestQuit();
    }

    void OnSecurityFlowEnded() {
        Services()->Integrations->Start();
        Services()->Analytics->Init(Services()->Integrations);
        Services()->Notifications->CheckRecevedNotification();
        Services()->Notifications->RequestNotificationAccess();
        _context->SwitchState(CoreLoopState::Authorization);
    }

    bool _hasScene = false, _isLoading = false, _hasContent = false;
};

namespace {
const RegisterState<InitState> init{CoreLoopState::Init};
}

}    // namespace Client::CoreLoop
