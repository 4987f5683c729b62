#include "ui/store/wheel/wheel_window_view.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/sparks.h"
#include "ui/kit/window.h"
#include "ui/store/store/prices.h"
#include "ui/store/wheel/wheel_window.h"

using namespace Kit;

namespace UISystem {

void WheelOfFortuneView::LayOut(SceneObject& root) {
    AddVeil(root)->SetTint(Night.Foot);
    AddHall(root, -608, 1540);
    SceneObject& hall = AddSheet(root, Edge::Middle);
    AddGlow(hall, {-60, 20, 1200, 900}, Orange.Middle, 0.6f);
    ComeIn(AddPicture(hall, {212, 100, 623, 1105}, "UI/Start/waving")->Host(), Way::Follows, 0.1f);
    const auto shade = [](float strength) { return Wine.Foot.WithAlpha(strength); };
    AddTint(root, {{0, shade(0.8f)},
                   {0.14f, shade(0.15f)},
                   {0.3f, shade(0)},
                   {0.52f, shade(0.4f)},
                   {0.8f, shade(0.95f)},
                   {1, shade(1)}});
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddGlow(sheet, {-160, 430, 1400, 1400}, Pink.Middle, 0.5f);
    SceneObject& prize = AddArea(sheet, {-260, 330, 1600, 1600}, "RewardFX");
    AddRays(prize, {0, 0, 1600, 1600}, Gold.Middle, 0.9f);
    ObjRewardFX = &prize;
    Wheel = WheelController::Add(sheet, {40, 630, 1000, 1000});
    _burst = &AddBurst(sheet, {540, 840}, 900, true);    // out of the prize on top
    ShowPrizeLight(false);
    _spin = AddPlayButton(sheet, {220, 1696, 640, 164}, Green, "FREE SPIN", "UI/Icons/gold");
    _spin->Caption->SetSize(84);
    ComeIn(_spin->Host(), Way::PopsUp);    // a price where the free spin was is seen to come
    BtnSpin = _spin;
    _purse = &AddArea(sheet, {44, 44, 244, 76}, "Purse");
    LblGold = AddPurse(*_purse, {0, 0, 244, 76}, "UI/Icons/gold");
    ShowFreeButton();
    BtnClose = AddCloseButton(sheet, {998, 82});
}

void WheelOfFortuneView::ShowPrizeLight(bool isShown) {
    ObjRewardFX->SetActive(isShown);
    _burst->SetActive(isShown);
}

void WheelOfFortuneView::ShowFreeButton() {
    _purse->SetActive(false);
    _spin->Dress(Green, PlayRelief);
    _spin->Caption->SetOutline(8, Green.Outline, 3);
    ShowPrice(*_spin, CurrencyType::None, "FREE SPIN");
}
void WheelOfFortuneView::ShowPaidButton(std::uint64_t price) {
    _purse->SetActive(true);
    _spin->Dress(Gold, PlayRelief);
    _spin->Caption->SetOutline(8, Gold.Outline, 3);
    price > 0 ? ShowPrice(*_spin, CurrencyType::Gold, std::to_string(price))
              : ShowPrice(*_spin, CurrencyType::None, "SPIN");
}

namespace {
const RegisterWindow<WheelOfFortuneController, WheelOfFortuneView> window;
}

}    // namespace UISystem
