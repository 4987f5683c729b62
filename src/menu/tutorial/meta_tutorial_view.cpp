/*
 * Builds what the menu tutorial shows: the mask, a closing panel with the welcome gift, a panel
 * that introduces the spin ball, and a skip button. Both panels are laid out in full and then
 * switched off, and the controller turns one on when its script gets there. The registration at
 * the end ties the view to that controller.
 */
#include "common/vocabulary.h"
#include "menu/tutorial/meta_tutorial_window.h"
#include "menu/tutorial/tutorial_spin_line.h"
#include "pve_tutorial/tutorial/tutorial_delayed_tap.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/plates.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void MetaTutorialWindowView::LayOut(SceneObject& root) {
    Mask = Tutorial::TutorialRectMask::Add(root);
    LayOutComplete(root);
    LayOutSpin(root);
    Btn_Skip = AddButton(AddSheet(root, Edge::Bottom), {24, 1846, 140, 56}, Grey, "SKIP");    // for developers
}

void MetaTutorialWindowView::LayOutComplete(SceneObject& root) {
    SceneObject& panel = AddLayer(root, "Complete");
    ObjTutorialComplete = &panel;
    AddVeil(panel);
    // The button fills the whole layer, so a tap anywhere on the panel counts, not just one on the
    // hint.
    SceneObject& everywhere = AddLayer(panel, "BtnCloseFull");
    everywhere.Add<Engine::Touchable>();
    BtnTutorialCompleteClose = everywhere.Add<UIButton>();

    SceneObject& sheet = AddSheet(panel, Edge::Middle);
    AddRays(sheet, {-200, -40, 1480, 1480}, Gold.Middle, 0.5f);
    AddGlow(sheet, {40, 200, 1000, 1000}, Violet.Middle, 0.8f);
    AddGlow(sheet, {560, 620, 520, 520}, Gold.Middle, 0.8f);
    AddPicture(sheet, {200, 230, 540, 840}, "UI/Tutorial/friend");
    SceneObject& gift =
        AddPicture(sheet, {640, 700, 360, 330}, "Items/Chests/ItmIcons/season_pass_common_chest")->Host();
    gift.Add<Hops>();
    SceneObject& paper = AddPlate(sheet, {60, 1010, 960, 330}, Paper(48))->Host();
    ComeIn(paper, Way::Grows);
    AddSpeech(paper, {30, 20, 900, 290},
              "<color=#9c00ff>TRAINING COMPLETE!</color>\nHere is your welcome gift.\nNow show them how it’s done!",
              60);
    const auto hint = AddText(sheet, {60, 1530, 960, 70}, Game::Vocabulary::TAP_TO_CONTINUE_LABEL, Letters::Head);
    hint->Host().Add<Breathes>();
    // The callback takes the hint by reference, so it has to run inside Add, while the locals of
    // this function still live.
    everywhere.Add<Tutorial::TutorialDelayedTapToContinue>([&](Tutorial::TutorialDelayedTapToContinue& delayed) {
        delayed.ObjTapToContinue = &hint->Host();
        delayed.Button = BtnTutorialCompleteClose;
    });
    // ShowComic turns it on after the comic.
    panel.SetActive(false);
}

void MetaTutorialWindowView::LayOutSpin(SceneObject& root) {
    SceneObject& panel = AddLayer(root, "Spin");
    ObjSpinTutorial = &panel;
    AddVeil(panel);
    SceneObject& window = AddPanel(AddSheet(panel, Edge::Middle), {70, 340, 940, 1260}, PrizeKind.Panel)->Host();
    ComeIn(window, Way::Grows);
    AddRibbon(window, {158, -56, 624, 120}, PrizeKind.Ribbon, "SPIN BALL");
    AddGlow(window, {120, 60, 700, 760}, Gold.Middle, 0.6f);
    const auto way = AddArea(window, {250, 150, 400, 500}, "Way").Add<Tutorial::TutorialSpinLine>();
    way->SetTint(WarmLetters);
    AddPicture(window, {310, 560, 280, 280}, "Items/Balls/Large/spin_1");
    AddText(window, {50, 868, 840, 120}, "This ball bends its way.\nLearn to throw it around the corner!",
            Letters::Head);
    BtnTrySpin = AddPlayButton(window, {170, 1040, 600, 150}, Green, "TRY IT");
    // InviteToSpin turns it on.
    panel.SetActive(false);
}

namespace {
// At namespace scope, so the pair is registered while the program sets up its statics, without a
// call from elsewhere.
const RegisterWindow<MetaTutorialWindowController, MetaTutorialWindowView> window{Leaves::AtOnce};
}

}    // namespace UISystem
