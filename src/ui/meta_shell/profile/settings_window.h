#pragma once

#include "common/services.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class SettingsView : public BaseView {
public:
    ELEMENTS((SettingsBack, Engine::Rectangle), (BtnClose, UIButton), (SoundToggle, Engine::Toggle),
             (MusicToggle, Engine::Toggle), (VibrationToggle, Engine::Toggle), (MetaHolder, SceneObject),
             (QualityTabs, UITabHolder), (PersonalInformationToggle, Engine::Toggle), (BtnSupport, UIButton),
             (BtnSocial, UIButton), (BtnPrivacy, UIButton), (BtnShowDebug, UIButton), (ObjWays, SceneObject),
             (LeaveMatchHolder, SceneObject), (BtnLeaveMatch, UIButton))
    void LayOut(SceneObject& root);

private:
    void LayOutMeta(SceneObject& panel);
};

/// The player's switches. In the menu also the ways to help, privacy and the game's pages; in a match the way out.
class SettingsController : public BaseController {
public:
    SettingsController(const Ref<Client::Services>& services, bool inMetaState);

    Event<const Ref<SettingsController>&> OnMatchLeavePressed;

    void OnWindowDidShow() override;

private:
    SettingsView& Shown() const { return LocalView<SettingsView>(); }
    void Arrange();
    void ShowValues();
    void HandleClose(UIButton&);
    void HandleLeave(UIButton&);
    void HandleSupport(UIButton&);
    void HandleSocial(UIButton&);
    void HandlePrivacy(UIButton&);
    void HandleShowDebug(UIButton&);
    void HandleSound(bool isOn);
    void HandleMusic(bool isOn);
    void HandleVibration(bool isOn);
    void HandleQuality(int tab);
    void HandlePersonalInformation(bool isWithheld);

    const Ref<Client::Services> _services;
    const bool _inMetaState;
};

}    // namespace UISystem
