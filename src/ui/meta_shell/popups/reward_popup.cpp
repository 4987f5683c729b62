#include "ui/meta_shell/popups/reward_popup.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

class RewardPopupView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton))

    void LayOut(SceneObject& root) {
        AddPrizeBackdrop(root);
        SceneObject& sheet = AddSheet(root, Edge::Middle);
        AddRays(sheet, {-420, -160, 1920, 1920}, Gold.Middle, 0.55f);
        AddLayer(sheet, "Confetti").Add<Confetti>();
        AddRibbon(sheet, {180, 300, 720, 132}, Gold, "YOUR REWARD");
        ComeIn(AddPicture(sheet, {240, 500, 600, 600}, "Items/Chests/ItmIcons/win_rare_chest")->Host(), Way::ShootsUp);
        BtnClose = AddPlayButton(sheet, {300, 1310, 480, 180}, Green, "OK");
    }
};

void RewardPopupController::OnWindowDidShow() {
    Listen(LocalView<RewardPopupView>().BtnClose->Command().OnClick(), Bind<&RewardPopupController::HandleClose>(this));
}
void RewardPopupController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<RewardPopupController, RewardPopupView> window;
}

}    // namespace UISystem
