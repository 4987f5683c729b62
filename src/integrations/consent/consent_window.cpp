/*
 * Builds the consent window and runs it. The view lays out a panel with a heading, a description
 * and two link buttons, and the accept button below it; the controller puts in the localized texts
 * once the window is shown. The link buttons open web pages and leave the window up, so of the
 * three buttons only the accept button closes it and raises OnAccept.
 */
#include "integrations/consent/consent_window.h"

#include "engine/platform/system.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace Client {

void GDPRWindowView::LayOut(SceneObject& root) {
    constexpr Color Dusk = Color::FromHex(0x2a0f35), Dark = Color::FromHex(0x1a0828);
    // The tint is clear between 0.2 and 0.46, where the scene behind stays visible, and almost
    // opaque from 0.78 on, behind the texts and buttons.
    AddTint(root, {{0, Dusk.WithAlpha(0.56f)},
                   {0.2f, Dusk.WithAlpha(0)},
                   {0.46f, Dusk.WithAlpha(0)},
                   {0.78f, Dark.WithAlpha(0.97f)},
                   {1, Dark.WithAlpha(0.97f)}});
    SceneObject& sheet = AddSheet(root, Edge::Bottom);
    SceneObject& panel = AddPanel(sheet, {54, 1070, 972, 480}, Plum)->Host();
    // Begins 60 above the panel's edge and reaches 68 into it. 166 + 640 / 2 = 486 is the middle
    // of the 972 wide panel.
    LblHeader = AddRibbon(panel, {166, -60, 640, 128}, Violet, "WELCOME!");
    LblDescription = AddText(panel, {50, 100, 872, 190}, "", Letters::Text);
    LblDescription->SetSize(42);
    // The two buttons fill the panel's width: 48 + 422 + 32 + 422 + 48 = 972.
    BtnTerms = AddButton(panel, {48, 308, 422, 112}, Blue, "TERMS OF USE");
    BtnPrivacy = AddButton(panel, {502, 308, 422, 112}, Blue, "PRIVACY POLICY");
    for (const auto& button : {BtnTerms, BtnPrivacy}) button->Caption->SetSize(38);    // some names take two lines
    BtnAccept = AddPlayButton(sheet, {210, 1630, 660, 180}, Green, "ACCEPT");
}

GDPRWindowController::GDPRWindowController(Ref<UserConsentLanguage> texts, Text termsLink, Text privacyLink)
    : _texts(std::move(texts)), _termsLink(std::move(termsLink)), _privacyLink(std::move(privacyLink)) {}

void GDPRWindowController::OnWindowDidShow() {
    auto& view = LocalView<GDPRWindowView>();
    view.LblHeader->SetText(_texts->GDPRHeader.OrEmpty());
    view.LblDescription->SetText(_texts->GDPRDescription.OrEmpty());
    // A long name is split at its last space, since both captions share the narrow width of half a
    // panel.
    view.BtnTerms->Caption->SetText(BreakLongName(_texts->GDPRTermsButton.OrEmpty()));
    view.BtnPrivacy->Caption->SetText(BreakLongName(_texts->GDPRPrivacyButton.OrEmpty()));
    view.BtnAccept->Caption->SetText(_texts->GDPRAcceptButton.OrEmpty());

    Listen(view.BtnAccept->Command().OnClick(), Bind<&GDPRWindowController::Accept>(this));
    Listen(view.BtnTerms->Command().OnClick(),
           Bind(this, [this](UISystem::UIButton&) { OpenAddress(_termsLink.OrEmpty()); }));
    Listen(view.BtnPrivacy->Command().OnClick(),
           Bind(this, [this](UISystem::UIButton&) { OpenAddress(_privacyLink.OrEmpty()); }));
}

// Hidden first and raised afterwards, because listeners of OnAccept rely on the window having
// closed.
void GDPRWindowController::Accept(UISystem::UIButton&) {
    WindowsPool::Instance().HideWindow(this);
    OnAccept.Raise();
}

namespace {
// Ties the controller to its view, so that whoever shows the window only has to create the
// controller.
const UISystem::RegisterWindow<GDPRWindowController, GDPRWindowView> window;
}

}    // namespace Client
