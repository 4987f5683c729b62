#include "ui/meta_shell/profile/developer_popup.h"

#include "devtools/debug/debug_ui.h"
#include "devtools/debug/log_viewer.h"
#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/scene/scene.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/settings.h"
#include "foundation/config/stored_names.h"
#include "foundation/reporting/logger_loader.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/cheats.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/controls.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/profile/account_windows.h"

using namespace Kit;
using namespace Shared::Messages;

namespace UISystem {

void DeveloperPopupView::LayOut(SceneObject& root) {
    constexpr float Left = 84, Width = 768;
    const Kit::Window window = Kit::AddWindow(root, {72, 500, 936, 880}, PersonalKind, "DEBUG");
    SceneObject& panel = window.Panel->Host();
    BtnClose = window.BtnClose;
    DebugUIToggle = AddSwitchLine(panel, {Left, 110, Width, 120}, "", "DEBUG UI");
    BtnUnlock = AddButton(panel, {Left, 262, Width, 120}, Green, "+500 RATING");
    BtnGetMoney = AddButton(panel, {Left, 410, Width, 120}, Gold, "+50 000 SILVER");
    BtnSendLog = AddButton(panel, {Left, 558, Width, 120}, Blue, "SEND LOG");
    BtnResetAccount = AddButton(panel, {Left, 706, Width, 120}, Red, "RESET ACCOUNT");
}

void DeveloperPopupController::OnWindowDidShow() {
    DeveloperPopupView& shown = LocalView<DeveloperPopupView>();
    shown.DebugUIToggle->SetSilently(Settings::IsDebugUIEnable());
    Listen(shown.DebugUIToggle->OnChanged(), Bind<&DeveloperPopupController::HandleDebugUI>(this));
    Listen(shown.BtnClose->Command().OnClick(), Bind<&DeveloperPopupController::HandleClose>(this));
    Listen(shown.BtnUnlock->Command().OnClick(), Bind<&DeveloperPopupController::HandleUnlock>(this));
    Listen(shown.BtnGetMoney->Command().OnClick(), Bind<&DeveloperPopupController::HandleGetMoney>(this));
    Listen(shown.BtnResetAccount->Command().OnClick(), Bind<&DeveloperPopupController::HandleResetAccount>(this));
    Listen(shown.BtnSendLog->Command().OnClick(), Bind<&DeveloperPopupController::HandleSendLog>(this));
}

void DeveloperPopupController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

void DeveloperPopupController::HandleDebugUI(bool isOn) {
    ProjectConfiguration::Instance().UserDebugUIEnable = Settings::IsDebugUIEnable() = DebugUI::Enable = isOn;
    PlayerStorage::SetBool(Game::Vocabulary::DEBUG_UI_ENABLED, isOn);
}

void DeveloperPopupController::HandleUnlock(UIButton&) {
    const auto request = Make<CheatRatingRequest>();
    request->AddRating = 500;
    if (_services->Network) _services->Network->Send(request);
}

void DeveloperPopupController::HandleGetMoney(UIButton&) {
    const auto request = Make<CheatSilverRequest>();
    request->AddSilver = 50000;
    if (_services->Network) _services->Network->Send(request);
}

void DeveloperPopupController::HandleResetAccount(UIButton&) {
    if (!_services->Network) return;
    ExpectDeletion(*_services);
    Ask(*_services->Network, Make<WipePlayerRequest>(), Bind<&DeveloperPopupController::HandleReset>(this));
}
/// Only a reset that has happened costs the device its way into the account.
void DeveloperPopupController::HandleReset(const Ref<WipePlayerResponse>& answer) {
    if (!answer->Error) _leaving = ForgetAccount(*_services);
}

void DeveloperPopupController::HandleSendLog(UIButton&) {
    const Ref<LogViewer> viewer = Scenes::FindFirst<LogViewer>();
    if (!viewer) return LogError("debug", "Couldn't find reporter");
    const std::string path = Engine::PersistentFolder() + "/logs.txt";
    Files::Write(path, viewer->Text(), Files::Access::OwnerOnly);
    LoggerLoader::UploadLog(path);
}

namespace {
const RegisterWindow<DeveloperPopupController, DeveloperPopupView> window;
}

}    // namespace UISystem
