#include "ui/meta_shell/popups/maintenance_popup.h"

#include "foundation/config/project_configuration.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/popups/page_link.h"

using namespace Kit;

namespace UISystem {

class MaintenancePopupView : public BaseView {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblMessage, Engine::Label), (BtnFB, UIButton), (BtnInstagram, UIButton),
             (BtnReddit, UIButton), (BtnGiphy, UIButton))

    void LayOut(SceneObject& root) {
        AddHall(root, -266, 1380);
        AddTint(root, {{0, Night.Foot.WithAlpha(0.8f)}, {0.4f, Night.Foot.WithAlpha(0.4f)}, {1, Night.Foot}});
        SceneObject& front = AddSheet(root, Edge::Middle);
        AddGlow(front, {40, 60, 1000, 1000}, Orange.Middle, 0.6f);
        AddPicture(front, {176, 150, 680, 1206}, "UI/Start/waving");
        SceneObject& panel = AddPanel(front, {72, 880, 936, 780}, Plum)->Host();
        LblTitle = AddText(panel, {30, 50, 876, 220}, "", Letters::Title);
        AddLine(panel, {44, 290}, 848);
        LblMessage = AddText(panel, {60, 336, 816, 60}, "News and pictures until then:", Letters::Text);
        LblMessage->SetTint(SoftLetters);
        BtnFB = AddButton(panel, {44, 440, 412, 104}, Blue, "FB");
        BtnInstagram = AddButton(panel, {480, 440, 412, 104}, Blue, "INSTAGRAM");
        BtnReddit = AddButton(panel, {44, 590, 412, 104}, Blue, "REDDIT");
        BtnGiphy = AddButton(panel, {480, 590, 412, 104}, Blue, "GIPHY");
    }
};

void MaintenancePopupController::OnWindowDidShow() {
    auto& view = LocalView<MaintenancePopupView>();
    view.LblTitle->SetText(_title.OrEmpty());
    const ConfigurationData& pages = *ProjectConfiguration::Instance().StaticData;
    Listen(view.BtnFB->Command().OnClick(), OpensPage(this, pages.FacebookPage));
    Listen(view.BtnInstagram->Command().OnClick(), OpensPage(this, pages.InstagramPage));
    Listen(view.BtnReddit->Command().OnClick(), OpensPage(this, pages.RedditPage));
    Listen(view.BtnGiphy->Command().OnClick(), OpensPage(this, pages.GiphyPage));
}

namespace {
const RegisterWindow<MaintenancePopupController, MaintenancePopupView> window;
}

}    // namespace UISystem
