/*
 * Builds the quest window's scene by code and changes it later at the controller's wish. LayOut
 * runs first: it stacks veil, backdrop and panel, hands the panel to LayOutSeason and LayOutBar,
 * and then adds tabs, list, ribbon and close button. It fills the handles that the other methods
 * work on, so none of them may be called before it. The constant at the end of the file ties this
 * view to QuestWindowController.
 */
#include "progression/quests/quest_window_view.h"

#include "engine/animation/tween.h"
#include "progression/quests/quest_ad_cell.h"
#include "progression/quests/quest_cell.h"
#include "progression/quests/quest_section_title_cell.h"
#include "progression/quests/quest_window.h"
#include "progression/quests/season_pass_cell.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/list.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/frame/page_body.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr float Edge = 5;    // of the panel, which the banner and the list leave free
// The tabs end at 326 + 96 = 422, so the list starts 18 below them. With column heads it starts
// 126 lower still, which is the strip they stand in.
constexpr float ListTop = 440, ListTopBelowHeads = 566;

}    // namespace

void QuestWindowView::LayOut(SceneObject& root) {
    AddVeil(root);
    AddBackdrop(root, ActivityKind);
    const Ref<Engine::Plate> plate = AddPanel(AddPageBody(root), {}, Wine);
    plate->Area().Stretch(30, 34, 30, 96);
    SceneObject& panel = plate->Host();
    ComeIn(panel, Way::Grows);
    LayOutSeason(panel);
    LayOutBar(panel);
    TabHolder = Client::QuestTabHolder::Add(panel, {36, 326, 948, 96});
    // The list gets no rectangle here: MakeRoomForColumnHeads stretches it, and has to be called
    // for the chosen tab before the list has its place.
    ScrollView = AddList(panel, {},
                         {CellOf<QuestSectionTitleCell>("Title"), CellOf<QuestAdCell>("AdReward"),
                          CellOf<QuestCell>("Quest"), CellOf<SeasonPassCell>("SeasonPass")});
    SeasonName = AddRibbon(panel, {170, -50, 680, 120}, Pink, "");
    BtnClose = AddCloseButton(panel, {990, 10});
}

void QuestWindowView::LayOutSeason(SceneObject& panel) {
    SceneObject& banner = AddRoundClip(panel, {Edge, Edge, 1010, 326}, 44);
    // The picture is taller than the clip that holds it: of its 421, the upper 40 and the lower 55
    // are cut off and 326 stay visible.
    ImgBackWall = AddPicture(banner, {0, -40, 1010, 421}, "");
    ImgBackWall->SetKeepsShape(false);
    Engine::Gradient fading;    // into the panel
    fading.Colors = {{0, Color::White().WithAlpha(0)}, {0.7f, Color::White()}};
    ImgBackWall->SetColors(fading);
    SeasonNumber = AddLeftText(panel, {40, 104, 400, 64}, "", Letters::Label);
    SeasonNumber->SetSize(38);
    TimerBack = AddPlate(panel, {708, 104, 276, 64}, Pill(64));
    const auto digits = AddDaysLeft(TimerBack->Host());
    SeasonTimerHours = digits[0];
    SeasonTimerMinutes = digits[1];
    SeasonTimerSeconds = digits[2];
}

void QuestWindowView::LayOutBar(SceneObject& panel) {
    ProgressBar = AddBar(panel, {100, 222, 790, 60}, Gold);
    ProgressBar->LblProgressText->SetSize(42);
    AddPicture(panel, {24, 188, 128, 128}, "UI/Sponsors/ICN_reward_pass");
    SceneObject& next = AddPlate(panel, {874, 204, 96, 96}, Raised(Gold, MarkRelief))->Host();
    LblNextLevel = AddText(next, {4, 0, 88, 92}, "", Letters::Title, Gold);
    LblNextLevel->SetSize(52);
    // The host of the plate, not the label, so that a jump scales the plate and its number
    // together.
    ObjNextLevel = &next;
}

void QuestWindowView::SetTimerColor(Color color) {
    // A style is set as a whole, so this starts from the same pill that LayOutSeason used and
    // keeps its shape. One colour for all three parts leaves no shading.
    PlateStyle style = Pill(64);
    style.Top = style.Middle = style.Bottom = color;
    TimerBack->SetStyle(style);
}

void QuestWindowView::MakeRoomForColumnHeads(bool hasHeads) {
    constexpr float RowSpacing = 24;
    Rectangle::On(ScrollView->Host())->Stretch(Edge, Edge, Edge, hasHeads ? ListTopBelowHeads : ListTop);
    ScrollView->Spacing = hasHeads ? 0 : RowSpacing;    // the way through the levels has no gaps
}

void QuestWindowView::JumpNextLevel() {
    constexpr float Most = 1.35f, HalfSeconds = 0.15f;
    // Made at the first jump and kept. Two swinging runs of 0.15 seconds go up to 1.35 and back,
    // 0.3 in all; a jump asked for during another starts over instead of adding a second tween.
    if (!_jump) {
        _jump = TweenScale(*ObjNextLevel, {Most, Most, 1}, HalfSeconds);
        _jump->Times = 2;
        _jump->Swings = true;
    }
    _jump->Restart();
}

namespace {
const RegisterWindow<QuestWindowController, QuestWindowView> window;
}

}    // namespace UISystem
