/*
 * Declares the consent window as a view with named controls and a controller that is given its
 * texts and links from outside. Whoever shows it attaches to OnAccept first.
 */
#pragma once

#include "engine/ui/label.h"
#include "integrations/consent/user_consent_settings.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Client {

class GDPRWindowView : public UISystem::BaseView {
public:
    // LayOut has to set all of these, as the controller uses them without testing for null.
    ELEMENTS((LblHeader, Engine::Label), (LblDescription, Engine::Label), (BtnAccept, UISystem::UIButton),
             (BtnTerms, UISystem::UIButton), (BtnPrivacy, UISystem::UIButton))
    void LayOut(SceneObject& root);
};

/// The very first question: it can only be accepted.
class GDPRWindowController final : public BaseController {
public:
    // The texts must not be null, as they are read unchecked; blank links become empty strings.
    GDPRWindowController(Ref<UserConsentLanguage> texts, Text termsLink, Text privacyLink);

    Event<> OnAccept;    // the window has closed

    void OnWindowDidShow() override;

private:
    void Accept(UISystem::UIButton&);

    const Ref<UserConsentLanguage> _texts;
    const Text _termsLink, _privacyLink;
};

}    // namespace Client
