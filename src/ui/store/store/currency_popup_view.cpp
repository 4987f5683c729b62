#include "ui/store/store/currency_popup_view.h"

#include "foundation/util/ui_utils.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/store/store/buy_gold_popup.h"
#include "ui/store/store/buy_silver_popup.h"

using namespace Kit;

namespace UISystem {

void CurrencyPopupView::ShowGold(std::uint64_t gold) { LblGold->SetText(UIUtils::CurrencyFormat(gold)); }
void CurrencyPopupView::ShowSilver(std::uint64_t silver) { LblSilver->SetText(UIUtils::CurrencyFormat(silver)); }

void CurrencyPopupView::LayOut(SceneObject& root, std::string_view coin) {
    constexpr Vector2 Pile[] = {{335, -190}, {240, -80}, {430, -80}, {148, 54}, {522, 54}, {335, 54}};
    constexpr float CoinSide = 190;
    SceneObject& beside = AddVeil(root)->Host();    // a tap beside the panel closes it too
    BtnCloseBack = beside.Add<UIButton>();
    BtnCloseBack->UseStyle = false;
    SceneObject& panel = AddPanel(AddSheet(root, Edge::Middle), {110, 640, 860, 800}, Sunset)->Host();
    ComeIn(panel, Way::Grows);
    SceneObject& clip = AddRoundClip(panel, Kit::Box{0, 0, 860, 800}.Shrunk(5), 44);
    AddRays(clip, {-475, -820, 1800, 1800}, Gold.Middle, 0.3f);
    AddGlow(clip, {25, -330, 800, 800}, Orange.Middle, 1);
    float delay = 0.15f;
    for (const Vector2 place : Pile) {
        SceneObject& piece = AddPicture(panel, {place.X, place.Y, CoinSide, CoinSide}, coin)->Host();
        ComeIn(piece, Way::Drops, delay);
        delay += 0.05f;
        ImgCoin = &piece;
    }
    LblNeeded = AddText(panel, {20, 284, 820, 160}, "", Letters::Huge);
    LblNeeded->SetTint(WarmLetters);
    SceneObject& well = AddPlate(panel, {50, 466, 760, 112}, Well(56))->Host();
    AddPicture(well, {40, 17, 78, 78}, "UI/Icons/silver");
    LblSilver = AddLeftText(well, {132, 0, 240, 112}, "", Letters::Head);
    AddPicture(well, {430, 17, 78, 78}, "UI/Icons/gold");
    LblGold = AddLeftText(well, {522, 0, 230, 112}, "", Letters::Head);
    BtnClose = AddCloseButton(panel, {848, 10});
}

void BuySilverPopupView::LayOut(SceneObject& root) {
    CurrencyPopupView::LayOut(root, "Items/Currency/ICN_coins_silver_1");
    BtnBuy = AddButton(*BtnClose->Host().Parent(), {240, 632, 380, 120}, Gold, "", "UI/Icons/gold");
}
void BuyGoldPopupView::LayOut(SceneObject& root) {
    CurrencyPopupView::LayOut(root, "Items/Currency/ICN_coins_gold_1");
    BtnBuy = AddButton(*BtnClose->Host().Parent(), {240, 632, 380, 120}, Green, "OK");
}

namespace {
const RegisterWindow<BuySilverPopupController, BuySilverPopupView> silver;
const RegisterWindow<BuyGoldPopupController, BuyGoldPopupView> gold;
}    // namespace

}    // namespace UISystem
