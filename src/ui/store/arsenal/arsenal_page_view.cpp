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

namespace {
constexpr Relief TabRelief{30, 5, 8, 4, 0, 0};
}    // namespace

void ArsenalMenuView::LayOut(SceneObject& root) {
    SwipedPage = root.Add<UISwipedPage>();
    AddBackdrop(root, ArsenalKind);
    constexpr float HeadTop = 188, ListTop = 512 - ArsenalScrollTabMover::Height;
    SceneObject& body = AddPageBody(root);
    List = AddList(body, {},
                   {CellOf<ArsenalBallPresetCell>("BallPreset"), CellOf<ArsenalEquipPresetCell>("EquipPreset"),
                    CellOf<ArsenalSectionTitleCell>("Title"), CellOf<ArsenalItemLineCell>("Line")},
                   4);
    ReachDown(List->Host(), ListTop);
    List->LeftTopPadding = {0, ArsenalScrollTabMover::Height};
    const Ref<Engine::Plate> head = AddPanel(body, {36, HeadTop, 1008, 308}, Lagoon);
    SceneObject& tabs = AddArea(head->Host(), {0, 0, 1008, 116}, "Tabs");
    LayOutTabs(tabs);
    SceneObject& stats = AddArea(head->Host(), {0, 136, 1008, 144}, "Stats");
    SceneObject& rate = AddWell(stats, {24, 0, 164, 144})->Host();
    AddPicture(rate, {44, 2, 76, 76}, "UI/Icons/bolt");
    LblEquipRate = AddText(rate, {6, 74, 152, 66}, "", Letters::Title);
    LblEquipRate->SetTint(WarmLetters);
    rate.Add<Engine::Touchable>();
    TooltipRate = rate.Add<TooltipButton>();
    TooltipRate->Description = "What all that you take into a match is worth.";
    PlayerStats = ArsenalPlayerStats::Add(stats, {206, 0, 782, 144});
    head->Host()
        .Add<ArsenalScrollTabMover>([&](ArsenalScrollTabMover& mover) {
            mover.Head = head;
            mover.Tabs = &tabs;
            mover.Stats = &stats;
            mover.List = List;
        })
        ->Start();
    ShowSelected(true);
}

void ArsenalMenuView::LayOutTabs(SceneObject& tabs) {
    AddPlate(tabs, {8, 8, 992, 104}, Well(40));
    _balls = AddButton(tabs, {14, 14, 484, 92}, Gold, "BALLS");
    _gear = AddButton(tabs, {510, 14, 484, 92}, Gold, "GEAR");
    BtnBalls = _balls;
    BtnGear = _gear;
    const auto addBadge = [&tabs](float left) { return AddPlate(tabs, {left, 4, 34, 34}, Spot(34, Red)); };
    _ballBadge = addBadge(470);
    _gearBadge = addBadge(966);
}

void ArsenalMenuView::ShowSelected(bool isBalls) {
    constexpr float SELECTED_SECTION_TITLE_FONT_SIZE = 40, SECTION_TITLE_FONT_SIZE = 30;
    for (const auto& [tab, isSelected] : {std::pair(_balls, isBalls), std::pair(_gear, !isBalls)}) {
        tab->Dress(isSelected ? Gold : Lagoon, TabRelief);
        tab->Caption->SetSize(isSelected ? SELECTED_SECTION_TITLE_FONT_SIZE : SECTION_TITLE_FONT_SIZE);
    }
}

void ArsenalMenuView::ShowBadges(bool isBallNew, bool canBallRise, bool isGearNew, bool canGearRise) {
    _ballBadge->Host().SetActive(isBallNew || canBallRise);
    _ballBadge->SetStyle(Spot(34, isBallNew ? Red : Green));
    _gearBadge->Host().SetActive(isGearNew || canGearRise);
    _gearBadge->SetStyle(Spot(34, isGearNew ? Red : Green));
}

namespace {
const RegisterWindow<ArsenalMenuController, ArsenalMenuView> window;
}

}    // namespace UISystem
