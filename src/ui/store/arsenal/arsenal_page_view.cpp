/*
 * Lays out the arsenal page: a scroll list with a head panel over its upper part, holding the
 * tabs, the equip rate and the player's stats. The list starts under the head, and a mover on the
 * head shrinks it as the list scrolls. The controller fills all of this in later.
 */
#include "ui/store/arsenal/arsenal_page_view.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/list.h"
#include "ui/kit/pieces.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/frame/page_body.h"
#include "ui/store/arsenal/arsenal_cells.h"
#include "ui/store/arsenal/arsenal_page.h"
#include "ui/store/arsenal/arsenal_tab_mover.h"

using namespace Kit;

namespace UISystem {

void ArsenalMenuView::LayOut(SceneObject& root) {
    SwipedPage = root.Add<UISwipedPage>();
    AddBackdrop(root, ArsenalKind);
    // The list starts at 512 - 108 = 404, while the head reaches down to 188 + 308 = 496 until it
    // shrinks.
    constexpr float HeadTop = 188, ListTop = 512 - ArsenalScrollTabMover::Height;
    SceneObject& body = AddPageBody(root);
    // The keys must match those the data providers return for their rows.
    List = AddList(body, {},
                   {CellOf<ArsenalBallPresetCell>("BallPreset"), CellOf<ArsenalEquipPresetCell>("EquipPreset"),
                    CellOf<ArsenalSectionTitleCell>("Title"), CellOf<ArsenalItemLineCell>("Line")},
                   4);
    ReachDown(List->Host(), ListTop);
    // Puts the first row at 404 + 108 = 512, 16 below the full head.
    List->LeftTopPadding = {0, ArsenalScrollTabMover::Height};
    const Ref<Engine::Plate> head = AddPanel(body, {36, HeadTop, 1008, 308}, Lagoon);
    ScrollHolder = ArsenalScrollHolder::Add(head->Host(), {0, 0, 1008, 116});
    SceneObject& stats = AddArea(head->Host(), {0, 136, 1008, 144}, "Stats");
    SceneObject& rate = AddWell(stats, {24, 0, 164, 144})->Host();
    AddPicture(rate, {44, 2, 76, 76}, "UI/Icons/bolt");
    LblEquipRate = AddText(rate, {6, 74, 152, 66}, "", Letters::Title);
    LblEquipRate->SetTint(WarmLetters);
    rate.Add<Engine::Touchable>();
    TooltipRate = rate.Add<TooltipButton>();
    TooltipRate->Description = "What all that you take into a match is worth.";
    PlayerStats = ArsenalPlayerStats::Add(stats, {206, 0, 782, 144});
    // Sits on the head, which stays active, and not on the tabs, which it switches off.
    head->Host()
        .Add<ArsenalScrollTabMover>([&](ArsenalScrollTabMover& mover) {
            mover.Head = head;
            mover.Tabs = &ScrollHolder->Host();
            mover.Stats = &stats;
            mover.List = List;
        })
        ->Start();
    // Agrees with the controller, which opens on balls.
    ScrollHolder->ToBallSection();
}

namespace {
const RegisterWindow<ArsenalMenuController, ArsenalMenuView> window;
}

}    // namespace UISystem
