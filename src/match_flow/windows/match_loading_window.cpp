#include "match_flow/windows/match_loading_window.h"

#include <algorithm>

#include "ui/framework/generated/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void MatchLoadingView::LayOut(SceneObject& root) {
    AddBackdrop(root, PersonalKind);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddGlow(sheet, {-110, 480, 1300, 1100}, Gold.Middle, 0.5f);
    AddFloorShadow(sheet, {140, 1180, 800, 190});
    AddPicture(sheet, {210, 640, 660, 660}, "Items/Balls/Large/spin_1")->Host().Add<Breathes>();
    LoadingBar = AddBar(sheet, {80, 1470, 840, 76}, Gold);
    AddPicture(sheet, {888, 1410, 150, 150}, "UI/Icons/pin");
    LblTips = AddText(sheet, {90, 1640, 900, 180}, "", Letters::Text, Plum);
}

void MatchLoadingController::OnWindowDidShow() {
    Listen(_tips->NewTipChoosen, Bind<&MatchLoadingController::ShowTip>(this));
    _tips->StartTips(0);
}

void MatchLoadingController::UpdateLoadingProgress(float percent) {
    if (View()) LocalView<MatchLoadingView>().LoadingBar->SetProgress(std::clamp(percent, 0.0f, 1.0f));
}

namespace {
const RegisterWindow<MatchLoadingController, MatchLoadingView> window{WindowLook::FullPage};
}

}    // namespace UISystem
