#include "ui/meta_shell/profile/account_windows.h"

#include "engine/core/log.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/util/ui_utils.h"
#include "integrations/fb_integration.h"
#include "integrations/providers/providers.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "protocol/messages/auth.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/bare_button.h"
#include "ui/kit/controls.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/popups/page_link.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr float Width = 936, Left = 84, ButtonWidth = 768;

const ConfigurationData& Pages() { return *ProjectConfiguration::Instance().StaticData; }

}    // namespace

// ---- Privacy ----

void PrivacyPopupView::LayOut(SceneObject& root) {
    const Kit::Window window = Kit::AddWindow(root, {72, 600, Width, 680}, PersonalKind, "PRIVACY");
    SceneObject& panel = window.Panel->Host();
    BtnCloseFull = AddBareButton(window.Veil->Host());    // a tap beside the panel
    BtnClose = window.BtnClose;
    BtnPrivacy = AddButton(panel, {Left, 120, ButtonWidth, 120}, Blue, "PRIVACY POLICY");
    BtnTermOfUse = AddButton(panel, {Left, 272, ButtonWidth, 120}, Blue, "TERMS OF SERVICE");
    AddLine(panel, {Left, 440}, ButtonWidth);
    BtnDeleteAccount = AddButton(panel, {Left, 488, ButtonWidth, 120}, Red, "DELETE ACCOUNT");
}

void PrivacyPopupController::OnWindowDidShow() {
    PrivacyPopupView& shown = LocalView<PrivacyPopupView>();
    Listen(shown.BtnCloseFull->Command().OnClick(), Bind<&PrivacyPopupController::HandleClose>(this));
    Listen(shown.BtnClose->Command().OnClick(), Bind<&PrivacyPopupController::HandleClose>(this));
    Listen(shown.BtnDeleteAccount->Command().OnClick(), Bind<&PrivacyPopupController::HandleDelete>(this));
    Listen(shown.BtnPrivacy->Command().OnClick(), OpensPage(this, Pages().PrivacyPage));
    Listen(shown.BtnTermOfUse->Command().OnClick(), OpensPage(this, Pages().TermsPage));
}

void PrivacyPopupController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }
void PrivacyPopupController::HandleDelete(UIButton&) {
    WindowsPool::Instance().ShowWindow(Make<DeleteAccountConfirmationController>(_services), WindowLayer::High);
}

// ---- Deleting the account ----

void DeleteAccountConfirmationView::LayOut(SceneObject& root) {
    const Kit::Window window = Kit::AddWindow(root, {72, 560, Width, 640}, PersonalKind, "DELETE ACCOUNT");
    SceneObject& panel = window.Panel->Host();
    BtnClose = window.BtnClose;
    AddText(panel, {60, 100, Width - 120, 130}, "Everything you have won will be gone.\nType “delete” to go on.",
            Letters::Text);
    InputDelete = AddField(panel, {Left, 260, ButtonWidth, 110}, "Type here");
    BtnCancel = AddButton(panel, {Left, 440, 368, 120}, Blue, "CANCEL");
    BtnDelete = AddButton(panel, {484, 440, 368, 120}, Red, "DELETE");
}

void DeleteAccountConfirmationController::OnWindowDidShow() {
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&DeleteAccountConfirmationController::HandleClose>(this));
    Listen(Shown().BtnCancel->Command().OnClick(), Bind<&DeleteAccountConfirmationController::HandleClose>(this));
    Listen(Shown().BtnDelete->Command().OnClick(), Bind<&DeleteAccountConfirmationController::HandleDelete>(this));
    Listen(Shown().InputDelete->OnChanged(), Bind<&DeleteAccountConfirmationController::HandleText>(this));
    Shown().InputDelete->SetText("");
}

void DeleteAccountConfirmationController::HandleText(const std::string& text) {
    Shown().BtnDelete->SetEnable(!IsAwaiting() && UIUtils::GetLowerString(text) == "delete");
}

void DeleteAccountConfirmationController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

void DeleteAccountConfirmationController::HandleDelete(UIButton&) {
    if (!_services->Network) return;
    ExpectDeletion(*_services);
    Ask(*_services->Network, Make<Shared::Messages::WipePlayerRequest>(),
        Bind<&DeleteAccountConfirmationController::HandleAnswer>(this));
}

void DeleteAccountConfirmationController::HandleAnswer(const Ref<Shared::Messages::WipePlayerResponse>& answer) {
    if (answer->Error) return LogError("account", "not deleted: ", answer->Error->Type, "; everything is kept");
    _leaving = ForgetAccount(*_services);
}

namespace {
constexpr std::string_view DeletedPlayer = "deleted_player";
}

void ExpectDeletion(const Client::Services& services) {
    PlayerStorage::SetString(DeletedPlayer, services.Player->PlayerId.Value().OrEmpty(), true);
}

Task<> ForgetIfDeleted(const Client::Services& services, const Text& playerId) {
    const std::string deleted = PlayerStorage::GetString(DeletedPlayer);
    if (deleted.empty()) return {};
    PlayerStorage::DeleteKey(DeletedPlayer);
    return playerId == deleted ? Task<>() : ForgetAccount(services);
}

Task<> ForgetAccount(const Client::Services& services) {
    PlayerStorage::DeleteAll();
    if (services.Social) services.Social->Logout();
    Client::Providers::Set::Current().Analytics->ClearUserProperties();
    return services.Network->Disconnect();
}

// ---- The game's pages ----

void SocialPopupView::LayOut(SceneObject& root) {
    const Kit::Window window = Kit::AddWindow(root, {72, 560, Width, 760}, PersonalKind, "SOCIAL");
    SceneObject& panel = window.Panel->Host();
    BtnCloseFullsize = AddBareButton(window.Veil->Host());
    BtnClose = window.BtnClose;
    BtnFB = AddButton(panel, {Left, 110, ButtonWidth, 120}, Blue, "FACEBOOK");
    BtnInstagram = AddButton(panel, {Left, 262, ButtonWidth, 120}, Pink, "INSTAGRAM");
    BtnReddit = AddButton(panel, {Left, 414, ButtonWidth, 120}, Orange, "REDDIT");
    BtnGiphy = AddButton(panel, {Left, 566, ButtonWidth, 120}, Violet, "GIPHY");
}

void SocialPopupController::OnWindowDidShow() {
    SocialPopupView& shown = LocalView<SocialPopupView>();
    Listen(shown.BtnCloseFullsize->Command().OnClick(), Bind<&SocialPopupController::HandleClose>(this));
    Listen(shown.BtnClose->Command().OnClick(), Bind<&SocialPopupController::HandleClose>(this));
    Listen(shown.BtnFB->Command().OnClick(), OpensPage(this, Pages().FacebookPage));
    Listen(shown.BtnInstagram->Command().OnClick(), OpensPage(this, Pages().InstagramPage));
    Listen(shown.BtnReddit->Command().OnClick(), OpensPage(this, Pages().RedditPage));
    Listen(shown.BtnGiphy->Command().OnClick(), OpensPage(this, Pages().GiphyPage));
}

void SocialPopupController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<PrivacyPopupController, PrivacyPopupView> privacy;
const RegisterWindow<DeleteAccountConfirmationController, DeleteAccountConfirmationView> deletion;
const RegisterWindow<SocialPopupController, SocialPopupView> social;
}    // namespace

}    // namespace UISystem
