#include "ui/meta_shell/popups/authorization_window.h"

#include "ui/framework/generated/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

class AuthorizationWindowView : public BaseView {
public:
    ELEMENTS((LoadingBar, UIProgressBarView))

    void LayOut(SceneObject& root) {
        AddBackdrop(root, PersonalKind);
        AddLayer(root, "Confetti").Add<Confetti>();
        SceneObject& middle = AddSheet(root, Edge::Middle);
        AddRays(middle, {-210, 180, 1500, 1500}, Gold.Middle, 0.35f);
        AddGlow(middle, {90, 520, 900, 900}, Orange.Middle, 0.6f);
        AddPicture(middle, {190, 620, 700, 700}, "Items/Balls/Large/power_2");
        SceneObject& top = AddSheet(root, Edge::Top);
        AddText(top, {40, 150, 1000, 260}, "BOWLING", Letters::Huge, Wine)->SetSize(210);
        LoadingBar = AddBar(AddSheet(root, Edge::Bottom), {110, 1774, 860, 60}, Gold);
        LoadingBar->Extension()->SetTitleType(ProgressBarTitleType::None);
    }
};

void AuthorizationWindowController::SetProgress(float progress) {
    LocalView<AuthorizationWindowView>().LoadingBar->Extension()->SetCurrentValue(progress);
}

void AuthorizationWindowController::UpdateProgress(float fromProgress, float toProgress, float time) {
    UIProgressBarExtention& bar = *LocalView<AuthorizationWindowView>().LoadingBar->Extension();
    bar.SetCurrentValue(fromProgress);
    bar.AnimationTime = time;
    bar.AnimationType = ProgressBarAnimationType::ConstantTime;
    bar.RunAnimatedProgress(toProgress);
}

namespace {
const RegisterWindow<AuthorizationWindowController, AuthorizationWindowView> window{WindowLook::FullPage};
}

}    // namespace UISystem
