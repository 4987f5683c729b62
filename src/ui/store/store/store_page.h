#pragma once

#include <vector>

#include "common/services.h"
#include "engine/core/describe.h"
#include "ui/framework/lists/scroll_interfaces.h"
#include "ui/meta_shell/frame/meta_controller.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Shared::Messages::CardRecommendations {
struct PlayerSharedRecommendations;
}
namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Models {
struct PlayerSharedPlacements;
struct PlayerSharedSpecialOffers;
}    // namespace Shared::Messages::Models
namespace Shared::Messages::Placements::Configs {
enum class PlacementId : std::int32_t;
}
class GameTimer;

namespace UISystem {

class ArsenalItemController;
class BuyGoldPopupController;
class BuySilverPopupController;
class ItemFlowController;
class ShopBuyWindowController;
class StoreMenuView;
struct MetaMenuObjectProvider;

/// The menu's second page: offers, free things, cards, chests and silver, a row of a list each.
class StoreMenuController : public MetaPageController, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    ENUM_MEMBER(SectionType, std::int32_t, None, Header, Cards, Chests, Silver = 5, SpecialOffer, AdFree)

    StoreMenuController(const Ref<Client::Services>& services, const Ref<MetaMenuObjectProvider>& objectProvider);
    ~StoreMenuController() override;

    void ScrollToSectionOnActive(SectionType section);    // once the page is there

    Ref<UISwipedPage> SwipedPage() const override;
    void SetPageActive(bool isActive) override;
    void OnPageFocus() override;
    void OnPageFocusLost() override;
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

    int GetCellsCount() override { return int(_sections.size()); }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    Text GetCellTypeKeyForIndex(int index) override;
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return std::nullopt; }
    void CellWillDraw(UIScrollViewCell& cell) override;
    void CellWillHide(UIScrollViewCell& cell) override;

private:
    StoreMenuView& Shown() const;
    void ListenToGame();
    void ListenToWindows();

    std::vector<SectionType> SectionsToShow() const;
    void ReloadStore();
    void StartCardTimer();
    void ScrollToWanted();

    void HandleItem(const Ref<ItemCardData>& item);
    void HandleCard(const Ref<ItemCardData>& item);
    void TrackItem(const ItemCardData& item) const;
    void HandleNotEnough(CurrencyType currency, std::uint64_t missing);
    void ShowBuyGoldPopup(std::uint64_t missing) { HandleNotEnough(CurrencyType::Gold, missing); }
    void HandleFlowEnded();
    void HandleInventory();
    void HandleOffers(const Ref<Shared::Messages::Models::PlayerSharedSpecialOffers>&) { ReloadStore(); }
    void HandleCards(const Ref<Shared::Messages::CardRecommendations::PlayerSharedRecommendations>&) { ReloadStore(); }
    void HandlePlacements(const Ref<Shared::Messages::Models::PlayerSharedPlacements>&) { ReloadStore(); }
    void HandleCardTimerEnded();

    void HandleAdCard(PlacementId placement);
    void HandleAdCooldownEnded(PlacementId);
    void HandleAdLoaded(PlacementId placement);
    void HandleAdReward(PlacementId placement, const Ref<Shared::Messages::Entities::BaseEntity>& reward);
    void PlayCoins(bool isGold);
    void OpenWonChest();

    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
    const Ref<ShopBuyWindowController> _buyWindow;
    const Ref<ArsenalItemController> _itemWindow;
    const Ref<BuyGoldPopupController> _goldPopup;
    const Ref<BuySilverPopupController> _silverPopup;
    const Ref<ItemFlowController> _itemFlow;
    const Ref<GameTimer> _cardTimer;
    std::vector<SectionType> _sections;    // a row each
    SectionType _wantedSection = SectionType::None;
    Ref<Shared::Messages::Entities::BaseEntity> _wonChest;    // until the inventory has come too
    bool _hasInventoryCome = false;
    bool _isFocused = false;
};

}    // namespace UISystem
