/*
 * Builds the two tab buttons with their badges and restyles them on demand. A tap only raises an
 * event; the look changes when the owner calls back through Show, so the tabs follow the page's
 * state and not the finger.
 */
#include "ui/store/arsenal/arsenal_scroll_holder.h"

#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr Relief TabRelief{30, 5, 8, 4, 0, 0};
constexpr float BadgeSize = 34;
}    // namespace

Ref<ArsenalScrollHolder> ArsenalScrollHolder::Add(SceneObject& head, Box box) {
    SceneObject& root = AddArea(head, box, "Tabs");
    const Ref<ArsenalScrollHolder> tabs = root.Add<ArsenalScrollHolder>();
    AddPlate(root, {8, 8, 992, 104}, Well(40));
    tabs->BtnBalls = AddButton(root, {14, 14, 484, 92}, Gold, "BALLS");
    tabs->BtnGear = AddButton(root, {510, 14, 484, 92}, Gold, "GEAR");
    tabs->BtnBalls->Command().OnClick().Attach(Bind<&ArsenalScrollHolder::HandleBalls>(tabs.Get()));
    tabs->BtnGear->Command().OnClick().Attach(Bind<&ArsenalScrollHolder::HandleGear>(tabs.Get()));
    // Each badge sits on the upper right corner of its tab: the ball tab ends at 14 + 484 = 498,
    // and its badge runs from 470 to 504.
    const auto addBadge = [&root](float left) {
        return AddPlate(root, {left, 4, BadgeSize, BadgeSize}, Spot(BadgeSize, Red));
    };
    tabs->_ballBadge = addBadge(470);
    tabs->_gearBadge = addBadge(966);
    return tabs;
}

// Dresses both tabs every time, so it may be called again for the tab already chosen.
void ArsenalScrollHolder::Show(bool isBalls) {
    constexpr float SELECTED_SECTION_TITLE_FONT_SIZE = 40, SECTION_TITLE_FONT_SIZE = 30;
    for (const auto& [tab, isSelected] : {std::pair(BtnBalls, isBalls), std::pair(BtnGear, !isBalls)}) {
        tab->Dress(isSelected ? Gold : Lagoon, TabRelief);
        tab->Caption->SetSize(isSelected ? SELECTED_SECTION_TITLE_FONT_SIZE : SECTION_TITLE_FONT_SIZE);
    }
}

// A new thing wins: with both flags set the badge is red, and with neither it is hidden.
void ArsenalScrollHolder::ShowBadge(Engine::Plate& badge, bool isNew, bool canRise) {
    badge.Host().SetActive(isNew || canRise);
    badge.SetStyle(Spot(BadgeSize, isNew ? Red : Green));
}

}    // namespace UISystem
