/*
 * Announces a newly opened activity over a night view of the city with three sample towers. The
 * name is handed to the controller when it is made and reaches the label once the window is shown,
 * because there is no view to write to before that. OK hides the window and then tells the
 * listeners.
 */
#include "pve_tutorial/activities/new_step_popup.h"

#include "foundation/util/ui_utils.h"
#include "pve_tutorial/tower/pve_tower.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void NewStepUnlockedPopupView::LayOut(SceneObject& root) {
    AddVeil(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddRays(sheet, {-360, -20, 1800, 1800}, Pink.Middle, 0.35f);
    AddGlow(sheet, {-60, 200, 1200, 1200}, Pink.Middle, 0.6f);
    SceneObject& panel = AddPanel(sheet, {70, 400, 940, 1000}, Wine)->Host();
    ComeIn(panel, Way::Grows);
    SceneObject& view = AddRoundClip(panel, {36, 96, 868, 640}, 40);
    AddTint(view, {{0, Color::FromHex(0x1b0f4a)}, {0.55f, Color::FromHex(0x5a1d7a)}, {1, Color::FromHex(0x2a1058)}});
    AddPicture(view, {-106, 60, 1080, 601}, "UI/Fame/city");
    AddGlow(view, {-20, 60, 900, 900}, Gold.Middle, 0.6f);
    AddRays(view, {-166, -200, 1200, 1200}, Gold.Middle, 0.45f);
    PVETower::AddExample(view, {145, 650}, 1, 1, 0.24f);
    PVETower::AddExample(view, {715, 650}, 3, 2, 0.24f);
    // The middle tower is added last and is larger, 0.28 against 0.24, so it stands in front of
    // its neighbours.
    PVETower::AddExample(view, {424, 650}, 2, 2, 0.28f);
    AddRibbon(panel, {110, -66, 720, 132}, Pink, "NEW ACTIVITY!");
    LblActivityName = AddText(panel, {30, 752, 880, 120}, "", Letters::Huge, Wine);
    LblActivityName->SetSize(92);
    ComeIn(LblActivityName->Host(), Way::PopsUp, 0.5f);
    BtnOk = AddPlayButton(sheet, {300, 1310, 480, 180}, Green, "OK");
}

void NewStepUnlockedPopupController::OnWindowDidShow() {
    auto& view = LocalView<NewStepUnlockedPopupView>();
    Listen(view.BtnOk->Command().OnClick(), Bind<&NewStepUnlockedPopupController::HandleOk>(this));
    view.LblActivityName->SetText(UIUtils::GetUpperString(_unlockedActivityName));
}

void NewStepUnlockedPopupController::HandleOk(UIButton&) {
    // Hidden before the event is raised, so a listener that opens another window does not find
    // this one still in the way.
    WindowsPool::Instance().HideWindow(this);
    OkBtnClicked.Raise();
}

namespace {
const RegisterWindow<NewStepUnlockedPopupController, NewStepUnlockedPopupView> window;
}

}    // namespace UISystem
