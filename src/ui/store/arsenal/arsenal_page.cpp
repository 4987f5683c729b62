/*
 * Runs the arsenal page: it joins the two data providers, the shared scroll list, the tab buttons
 * and the windows that open from a card. Opening the page attaches all handlers and then selects
 * the ball tab. Each change of tab goes through SelectSection, which rebuilds the chosen provider
 * and hands it to the list, while an inventory change rebuilds the selected provider and reloads
 * the list in place. A tapped card opens the item window, whose events lead on to the ball equip
 * window, back to the top of the list, or out of the page when silver is short.
 */
#include "ui/store/arsenal/arsenal_page.h"

#include "integrations/track.h"
#include "player/player_data.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/info_popup.h"
#include "ui/store/arsenal/arsenal_cells.h"
#include "ui/store/arsenal/arsenal_page_view.h"

namespace UISystem {

// Providers and windows are made once and used again at every opening; the providers hold no rows
// until Init.
ArsenalMenuController::ArsenalMenuController(const Ref<Client::Services>& services)
    : _services(services),
      _balls(Make<ArsenalBallsDataProvider>(services)),
      _gear(Make<ArsenalEquipDataProvider>(services)),
      _itemWindow(Make<ArsenalItemController>(services, ArsenalItemController::Source::Arsenal)),
      _ballEquipWindow(Make<ArsenalBallEquipController>(services)),
      _infoPopup(Make<InfoPopupController>()) {}
// Defaulted here, where InfoPopupController is a complete type; the header only declares it.
ArsenalMenuController::~ArsenalMenuController() = default;

ArsenalMenuView& ArsenalMenuController::Shown() const { return LocalView<ArsenalMenuView>(); }
Ref<UISwipedPage> ArsenalMenuController::SwipedPage() const { return Shown().SwipedPage.Lock(); }
// Follows the flag alone, so the flag has to be set before this is called for a new tab.
ArsenalDataProvider& ArsenalMenuController::Selected() const { return _isBallSectionSelected ? *_balls : *_gear; }

// ---- Opening and closing ----

void ArsenalMenuController::OnWindowDidShow() {
    using Self = ArsenalMenuController;
    Client::PlayerData& player = *_services->Player;
    // The list needs its pool before SelectSection below gives it rows to draw.
    Shown().List->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    Listen(Shown().ScrollHolder->OnBallSectionClicked, Bind<&Self::HandleBallTab>(this));
    Listen(Shown().ScrollHolder->OnEquipSectionClicked, Bind<&Self::HandleGearTab>(this));
    // A single callback and not an event: setting it again at the next opening replaces the old
    // one.
    Shown().TooltipRate->OnTooltipClick = Bind<&Self::HandleRateTooltip>(this);
    ListenToLists();
    Listen(player.PlayerInventory.OnInventoryUpdated, Bind<&Self::HandleInventory>(this));
    Listen(player.PlayerInventory.OnItemWatched, Bind<&Self::HandleItemWatched>(this));
    Listen(player.PlayerItemStats.EquipRate, Bind<&Self::HandleEquipRate>(this));
    Listen(_itemWindow->OnBallEquipClicked, Bind<&Self::HandleBallEquip>(this));
    Listen(_itemWindow->OnGearEquipped, Bind<&Self::HandleGearEquipped>(this));
    Listen(_itemWindow->OnNotEnoughSilverToUpgrade, Bind<&Self::HandleNotEnoughSilver>(this));
    // Balls come first at every opening, whichever tab was left open.
    SelectSection(true);
    UpdateBadges();
}

// Listens to both providers at once, so a change of tab has no handlers to move.
void ArsenalMenuController::ListenToLists() {
    for (const auto& list : {_balls, _gear}) {
        Listen(list->OnItemClick, Bind<&ArsenalMenuController::HandleItem>(this));
        Listen(list->OnSectionInfoClick, Bind<&ArsenalMenuController::HandleSectionInfo>(this));
    }
}

void ArsenalMenuController::OnWindowWillHide() {
    // The list goes first, since it reads its rows from the provider that is emptied after it.
    Shown().List->Clear();
    Shown().PlayerStats->Clear();
    _balls->Clear();
    _gear->Clear();
}

// ---- Tabs ----

void ArsenalMenuController::HandleBallTab() {
    Track(*_services, "inv_balls", _services->Player->GetAnalyticPlayerStats());
    SelectSection(true);
}
void ArsenalMenuController::HandleGearTab() {
    Track(*_services, "inv_gear", _services->Player->GetAnalyticPlayerStats());
    SelectSection(false);
}

// Also used for a tap on the tab already open, which then rebuilds its rows and goes back to the
// top. The provider of the other tab is left as it was.
void ArsenalMenuController::SelectSection(bool isBalls) {
    // Comes before the calls to Selected, which would otherwise still give the old tab.
    _isBallSectionSelected = isBalls;
    ArsenalMenuView& view = Shown();
    // Lets go of the old cells before the rows behind them are replaced.
    view.List->Clear();
    Selected().Init();
    // The same object serves as data source and as delegate; its rows are ready, as Init has just
    // run.
    view.List->Setup(&Selected(), &Selected());
    view.List->ResetScroll();
    isBalls ? view.ScrollHolder->ToBallSection() : view.ScrollHolder->ToEquipSection();
    isBalls ? view.PlayerStats->ToBallsLayout(_services) : view.PlayerStats->ToGearsLayout(_services);
}

// Covers both tabs, so the badge of the tab not open is kept up to date too.
void ArsenalMenuController::UpdateBadges() {
    const Client::PlayerInventory& items = _services->Player->PlayerInventory;
    Shown().ScrollHolder->SwitchBallNewItemBadge(items.IsAnyBallNew(), items.IsAnyBallReadyForUpgrade());
    Shown().ScrollHolder->SwitchGearNewItemBadge(items.IsAnyGearNew(), items.IsAnyGearReadyForUpgrade());
}

void ArsenalMenuController::HandleRateTooltip() { Track(*_services, "inv_equipRate_info"); }
void ArsenalMenuController::HandleEquipRate(std::uint64_t rate) { Shown().LblEquipRate->SetText(std::to_string(rate)); }

/// The rows follow from the templates alone, so the list stays where it is.
void ArsenalMenuController::HandleInventory() {
    UpdateBadges();
    // Only the open tab is rebuilt; the other gets its new data when SelectSection turns to it.
    Selected().Init();
    Shown().List->ReloadData();
}

// ---- Items ----

void ArsenalMenuController::HandleItem(const Ref<ItemCardData>& item) {
    TrackItem(*_services, "inv_item", *item);
    // The window is shown before it is given its item; SetupItem on the ball window below reaches
    // into the view, which has to be there by then.
    WindowsPool::Instance().ShowWindow(_itemWindow, WindowLayer::High);
    _itemWindow->SetupItem(item, false);
}

void ArsenalMenuController::HandleBallEquip(const Ref<ItemCardData>& ball) {
    WindowsPool::Instance().ShowWindow(_ballEquipWindow, WindowLayer::High);
    _ballEquipWindow->SetupItem(ball);
}
// Back to the top, where the equipped row shows the change.
void ArsenalMenuController::HandleGearEquipped() { Shown().List->ResetScroll(); }

void ArsenalMenuController::HandleSectionInfo(ArsenalDataProvider::ArsenalSectionType section) {
    using enum VisualArsenalSectionConfig::ArsenalSectionType;
    // Relies on the ball sections standing together in the enum, from BallPower to BallNewbiew.
    const bool isBalls = section >= BallPower && section <= BallNewbiew;
    Track(*_services, "inv_info", {{"inv_state", isBalls ? "balls" : "gear"}});
    const auto* info = Game::LocalConfigHolder::Default()->VisualArsenalSectionConfig->GetDataForSection(section);
    // The tap has been tracked by now, even if the section has no text to show.
    if (!info) return;
    _infoPopup->Setup(info->Title, info->Message);
    WindowsPool::Instance().ShowWindow(_infoPopup, WindowLayer::High);
}

// ---- For the tutorial ----

int ArsenalMenuController::ScrollToBall(const Text& ballId) {
    const int index = _balls->GetCellIndexForId(ballId);
    if (index >= 0) Shown().List->ScrollToIndex(index, false);
    return index;
}
// The gear provider has no rows until its tab is first chosen after opening, so call
// SwitchToEquipSection before this; otherwise the answer is -1.
int ArsenalMenuController::ScrollToEquip(const Text& equipId) {
    const int index = _gear->GetCellIndexForId(equipId);
    if (index >= 0) Shown().List->ScrollToIndex(index, false);
    return index;
}
// Accepts the -1 of a failed search and gives null for it, as it does for a row that has no cell
// of cards, such as a title. Scroll to the row first, so that it has a cell.
Ref<ItemCardView> ArsenalMenuController::GetItemCard(int cellIndex, const Text& itemId) const {
    const auto line = cellIndex < 0 ? nullptr : Shown().List->GetCellForIndex(cellIndex).As<ArsenalCardsCell>();
    return line ? line->GetItemForId(itemId) : nullptr;
}

}    // namespace UISystem
