#pragma once

#include "common/services.h"
#include "engine/core/task.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Shared::Messages {
struct WipePlayerResponse;
}

namespace UISystem {

/// After the server has deleted the account: the device loses its way into it, and the game starts anew.
Task<> ForgetAccount(const Client::Services& services);
/// Before the server is asked to: the answer may be lost with the line, or the game may end.
void ExpectDeletion(const Client::Services& services);
/// At a login. Another player is there when the account was deleted and the device has not heard of it.
Task<> ForgetIfDeleted(const Client::Services& services, const Text& playerId);

class PrivacyPopupView : public BaseView {
public:
    ELEMENTS((BtnCloseFull, UIButton), (BtnClose, UIButton), (BtnPrivacy, UIButton), (BtnTermOfUse, UIButton),
             (BtnDeleteAccount, UIButton))
    void LayOut(SceneObject& root);
};

/// The rules, and the way to delete the account.
class PrivacyPopupController : public BaseController {
public:
    explicit PrivacyPopupController(const Ref<Client::Services>& services) : _services(services) {}

    void OnWindowDidShow() override;

private:
    void HandleClose(UIButton&);
    void HandleDelete(UIButton&);

    const Ref<Client::Services> _services;
};

class DeleteAccountConfirmationView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (InputDelete, Engine::TextInput), (BtnCancel, UIButton), (BtnDelete, UIButton))
    void LayOut(SceneObject& root);
};

/// Deletes the account once the player has typed that he wants it. Until the server agrees nothing is lost: the
/// device keeps its way into the account.
class DeleteAccountConfirmationController : public BaseController {
public:
    explicit DeleteAccountConfirmationController(const Ref<Client::Services>& services) : _services(services) {}

    void OnWindowDidShow() override;
    void OnAwaitingChanged() override { HandleText(Shown().InputDelete->Written()); }

private:
    DeleteAccountConfirmationView& Shown() const { return LocalView<DeleteAccountConfirmationView>(); }
    void HandleText(const std::string& text);
    void HandleClose(UIButton&);
    void HandleDelete(UIButton&);
    void HandleAnswer(const Ref<Shared::Messages::WipePlayerResponse>& answer);

    const Ref<Client::Services> _services;
    Task<> _leaving;
};

class SocialPopupView : public BaseView {
public:
    ELEMENTS((BtnCloseFullsize, UIButton), (BtnClose, UIButton), (BtnFB, UIButton), (BtnInstagram, UIButton),
             (BtnReddit, UIButton), (BtnGiphy, UIButton))
    void LayOut(SceneObject& root);
};

/// The game's pages elsewhere.
class SocialPopupController : public BaseController {
public:
    void OnWindowDidShow() override;

private:
    void HandleClose(UIButton&);
};

}    // namespace UISystem
