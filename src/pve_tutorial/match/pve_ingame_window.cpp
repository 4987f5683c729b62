#include "pve_tutorial/match/pve_ingame_window.h"

#include "gameplay/slingshot/slingshot_content.h"
#include "match_flow/hud/ball_select_content.h"
#include "match_flow/hud/ball_select_menu.h"
#include "ui/framework/generated/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/profile/settings_window.h"

using namespace Kit;

namespace UISystem {

void PVEInGameView::LayOut(SceneObject& root) {
    constexpr Color dusk = Color::FromHex(0x140b2b);
    AddTint(root, {{0, dusk.WithAlpha(0.75f)}, {0.16f, dusk.WithAlpha(0)}, {1, dusk.WithAlpha(0)}});
    Slingshot = Game::SlingshotContent::BuildOnScreen(root);
    BallSelect = BuildBallSelectMenu(root);
    BallSelect->SwitchState(false);

    SceneObject& sheet = AddSheet(root, Edge::Top);
    PlayerMonitor = PVE::PVEPlayerMonitorScreen::Add(sheet);
    PinMonitor = PVE::PVEPinMonitorScreen::Add(sheet, {396, 36, 524, 226});
    BtnSettings = AddSignButton(sheet, {948, 40, 96, 92}, Blue, "UI/Icons/gear");
    ExtraEffects = Game::GameResultFXHolder::Add(root);
    Sound = root.Add<SoundBehaviour>();
}

PVEInGameController::PVEInGameController(const Ref<Client::Services>& services) : _services(services) {}
PVEInGameController::~PVEInGameController() = default;

void PVEInGameController::OnWindowDidShow() {
    Listen(Shown().BtnSettings->Command().OnClick(), Bind<&PVEInGameController::ShowSettings>(this));
}

void PVEInGameController::OnWindowWillHide() {
    if (_question) Stay();
    if (_settingsController && _settingsController->IsActive()) WindowsPool::Instance().HideWindow(_settingsController);
    _settingsController = nullptr;
}

void PVEInGameController::StartGame() { Shown().Sound->Play(SoundTypes::IngameWelcome, false); }

void PVEInGameController::ShowSettings(UIButton&) {
    if (!_settingsController) {
        _settingsController = Make<SettingsController>(_services->Without(&Client::Services::Network), false);
        _settingsController->OnMatchLeavePressed.Attach(Bind<&PVEInGameController::OnLeavePressed>(this));
    }
    WindowsPool::Instance().ShowWindow(_settingsController, WindowLayer::High);
}

void PVEInGameController::OnLeavePressed(const Ref<SettingsController>&) {
    _question = Make<BaseAlertWindowController>("", "Are you sure you want\nto leave a match?");
    _question->AddButton(HSVButtonType::Green, "PLAY", Bind<&PVEInGameController::Stay>(this));
    _question->AddButton(HSVButtonType::Red, "LEAVE", Bind<&PVEInGameController::Leave>(this));
    WindowsPool::Instance().ShowWindow(_question, WindowLayer::Blocker);
}

void PVEInGameController::Stay() { WindowsPool::Instance().HideWindow(std::exchange(_question, nullptr)); }

void PVEInGameController::Leave() {
    Stay();
    const auto settings = _settingsController;
    OnMatchLeave.Raise();
    if (settings && settings->IsActive()) WindowsPool::Instance().HideWindow(settings);
}

namespace {
const RegisterWindow<PVEInGameController, PVEInGameView> window{WindowLook::Overlay};
}

}    // namespace UISystem
