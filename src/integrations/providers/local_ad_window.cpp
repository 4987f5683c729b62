#include "integrations/providers/local_ad_window.h"

#include "engine/ui/label.h"
#include "foundation/scheduling/director.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

namespace Client::Providers {

void LocalAdWindowView::LayOut(SceneObject& root) {
    Kit::AddTint(root, {{0, Kit::Night.Foot}, {1, Kit::Night.Foot}});    // nothing shows through
    Kit::AddPrizeBackdrop(root);
    SceneObject& sheet = Kit::AddSheet(root, Kit::Edge::Middle);
    Kit::AddRays(sheet, {90, 420, 900, 900}, Kit::WarmLetters);
    Kit::AddPicture(sheet, {290, 620, 500, 500}, "Items/Balls/Large/power_2");
    Kit::AddText(sheet, {90, 260, 900, 150}, "STRIKE SODA", Kit::Letters::Huge);
    Kit::AddText(sheet, {90, 1340, 900, 80}, "Knocks you off your feet!", Kit::Letters::Head);
    LblCountdown = Kit::AddText(sheet, {340, 1560, 400, 90}, "", Kit::Letters::Title);
    BtnClose = Kit::AddCloseButton(sheet, {970, 110});
}

void LocalAdWindowController::OnWindowDidShow() {
    auto& view = LocalView<LocalAdWindowView>();
    Listen(view.BtnClose->Command().OnClick(), Bind(this, [this](UISystem::UIButton&) { Close(); }));
    Listen(view.WasLeft, Bind<&LocalAdWindowController::Close>(this));
    _secondsLeft = Seconds + 1;
    Director::Instance().GlobalScheduler().ScheduleUpdate(Bind<&LocalAdWindowController::Tick>(this), 1);
    Tick();
}

void LocalAdWindowController::Tick() {
    if (_secondsLeft == 0) return;
    --_secondsLeft;
    LocalView<LocalAdWindowView>().LblCountdown->SetText(_secondsLeft > 0 ? std::to_string(_secondsLeft)
                                                                          : "Thank you!");
    if (_secondsLeft == 0) OnWatched.Raise();
}

void LocalAdWindowController::Close() { WindowsPool::Instance().HideWindow(this); }

void LocalAdWindowController::OnWindowWillHide() {
    Director::Instance().GlobalScheduler().Unschedule(Bind<&LocalAdWindowController::Tick>(this));
}

namespace {
const UISystem::RegisterWindow<LocalAdWindowController, LocalAdWindowView> window;
}

}    // namespace Client::Providers
