#include "ui/meta_shell/pages/reward_page.h"

#include "ui/framework/generated/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void RewardPageView::LayOut(SceneObject& root) {
    AddPrizeBackdrop(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    LayOutLight(sheet);
    SceneObject& confetti = AddLayer(root, "Confetti");
    confetti.Add<Confetti>();

    SceneObject& front = AddSheet(root, Edge::Middle);
    LblTitle = AddRibbon(front, {180, 104, 720, 132}, Gold, "NEW BALL!");
    LblTitle->SetSize(72);
    const Ref<Glow> shadow = AddFloorShadow(front, {270, 985, 540, 90});
    ImgReward = AddPicture(front, {200, 320, 680, 680}, "Items/Balls/Large/power_2");
    LblRarity = AddTag(front, {430, 1010, 220, 68}, Orange, "");
    LblName = AddText(front, {20, 1096, 1040, 140}, "", Letters::Huge);
    LblName->SetSize(112);
    LayOutStat(front);
    const Ref<Glow> light = AddGlow(front, {120, 1560, 840, 360}, Green.Middle, 0.45f);
    BtnTake = AddPlayButton(front, {230, 1650, 620, 170}, Green, "TAKE IT");
    BtnTake->Caption->SetSize(92);

    const Ref<Image> flash = AddLayer(root, "Flash").Add<Image>();
    flash->SetTint(Color::White().WithAlpha(0.85f));

    // Dark at first; then the prize lands in a flash, and what is said of it follows.
    constexpr float Lands = 0.62f, Apart = 0.12f;
    ComeIn(ImgReward->Host(), Way::ShootsUp, 0.3f);
    ComeIn(flash->Host(), Way::Flashes, Lands);
    for (SceneObject* part : {&sheet, &confetti, &shadow->Host()}) ComeIn(*part, Way::Fades, Lands);
    ComeIn(*LblTitle->Host().Parent()->Parent(), Way::Drops, Lands + Apart);
    ComeIn(*LblRarity->Host().Parent(), Way::PopsUp, Lands + 2 * Apart);
    ComeIn(LblName->Host(), Way::PopsUp, Lands + 3 * Apart);
    ComeIn(*LblStat->Host().Parent(), Way::Follows, Lands + 4 * Apart);
    LblStatValue->Host().Add<CountsUp>([](CountsUp& counts) { counts.StartsAtZero = true; });
    ComeIn(light->Host(), Way::Fades, Lands + 0.8f);
    ComeIn(BtnTake->Host(), Way::PopsUp, Lands + 0.8f);
    root.Add<TapShowsAll>();
}

void RewardPageView::LayOutLight(SceneObject& sheet) {
    AddRays(sheet, {-320, -180, 1720, 1720}, Gold.Middle, 0.7f);
    AddGlow(sheet, {-110, 10, 1300, 1300}, Orange.Middle, 0.8f);
    AddGlow(sheet, {120, 240, 840, 840}, Gold.Middle, 0.9f);
}

void RewardPageView::LayOutStat(SceneObject& sheet) {
    SceneObject& panel = AddPanel(sheet, {90, 1284, 900, 276}, Plum)->Host();
    ImgStat = AddPicture(AddCard(panel, {36, 44, 180, 180}, Orange)->Host(), {8, 8, 164, 164}, "UI/Stats/power");
    LblStat = AddLeftText(panel, {256, 38, 400, 50}, "", Letters::Head);
    LblStatValue = AddText(panel, {656, 28, 200, 66}, "", Letters::Title);
    LblStatValue->SetAlign(Engine::TextAlign::Right);
    LblStatValue->SetTint(WarmLetters);
    BarStat = AddBar(panel, {256, 106, 600, 48}, Gold);
    LblText = AddLeftText(panel, {256, 176, 600, 46}, "", Letters::Text);
    LblText->SetTint(SoftLetters);
}

namespace {
const RegisterWindow<RewardPageController, RewardPageView> reward{WindowLook::FullPage};
}

}    // namespace UISystem
