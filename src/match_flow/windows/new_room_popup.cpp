#include "match_flow/windows/new_room_popup.h"

#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/format.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void NewRoomPopupView::LayOut(SceneObject& root) {
    AddPrizeBackdrop(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddGlow(sheet, {40, 300, 1000, 1000}, Gold.Middle, 0.7f);
    AddPanel(sheet, {110, 560, 860, 520}, Sunset);
    ImgRoom = AddPicture(AddRoundClip(sheet, {140, 590, 800, 450}, 36), {0, 0, 800, 450}, "UI/Rooms/room_2");
    LblMessage = AddText(sheet, {90, 1120, 900, 330}, "", Letters::Title, Plum);
    BtnClose = AddButton(sheet, {290, 1560, 500, 120}, Green, "GREAT!");
}

void NewRoomPopupController::OnWindowDidShow() {
    constexpr float ColourAfter = 1.2f, ButtonAfter = 5.3f;
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&NewRoomPopupController::Close>(this));
    Shown().BtnClose->Host().SetActive(false);
    Shown().LblMessage->SetText(Format("You’ve just\nUNLOCKED\nTour {0}!", _roomId));
    Shown().ImgRoom->SetSource(PictureAt(Format("UI/Rooms/room_{0}", _roomId)));
    Shown().ImgRoom->SetGrey(1);
    Director::Instance().StateScheduler().Schedule(Bind<&NewRoomPopupController::TurnToColour>(this), ColourAfter);
    Director::Instance().StateScheduler().Schedule(Bind<&NewRoomPopupController::ShowCloseButton>(this), ButtonAfter);
}

void NewRoomPopupController::OnWindowWillHide() { Director::Instance().StateScheduler().UnscheduleAllByTarget(this); }

void NewRoomPopupController::TurnToColour() {
    Shown().ImgRoom->SetGrey(0);
    Shown().Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::PremiumPassPurchase, false);
}
void NewRoomPopupController::ShowCloseButton() { Shown().BtnClose->Host().SetActive(true); }
void NewRoomPopupController::Close(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<NewRoomPopupController, NewRoomPopupView> window;
}

}    // namespace UISystem
