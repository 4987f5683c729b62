#pragma once

#include "common/services.h"
#include "engine/ui/pointers.h"
#include "protocol/envelope/base_message.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Shared::Messages::CardRecommendations {
struct PlayerSharedRecommendations;
}
namespace Shared::Messages::Inventory {
struct ArsenalPresetResponse;
struct PurchaseItemResponse;
struct UpgradeEntityResponse;
}    // namespace Shared::Messages::Inventory

namespace UISystem {

class ArsenalItemView;
class UIButton;

/// One item large, to upgrade and equip in the arsenal or to buy in the store. Show it, then call SetupItem.
class ArsenalItemController : public BaseController {
public:
    ENUM_MEMBER(Source, std::int32_t, Arsenal, Store)

    ArsenalItemController(const Ref<Client::Services>& services, Source source);

    Event<const Ref<ItemCardData>&> OnBallEquipClicked;
    Event<std::uint64_t> OnNotEnoughSilverToUpgrade, OnNotEnoughGoldToPurchase;    // how much is missing
    Event<> OnGearEquipped;

    void SetupItem(const Ref<ItemCardData>& itemData, bool showUpgradeFX);

    // For the tutorial's hand and light.
    Ref<UIButton> GetUpgradeButton() const;
    Ref<UIButton> GetEquipButton() const;
    Engine::SceneObject& GetStats() const;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnAwaitingChanged() override;

private:
    ArsenalItemView& Shown() const;
    Shared::Messages::ErrorType WhyNotUpgrade() const;
    void SetupButtons();
    void TrackUpgrade(const ItemCardData& before) const;

    void HandleClose(UIButton&);
    void HandleUpgrade(UIButton&);
    void HandleUpgraded(const Ref<Shared::Messages::Inventory::UpgradeEntityResponse>& answer);
    void HandleEquip(UIButton&);
    void EquipGear();
    void HandleEquipped(const Ref<Shared::Messages::Inventory::ArsenalPresetResponse>& answer);
    void HandleBuy(UIButton&);
    void HandleBought(const Ref<Shared::Messages::Inventory::PurchaseItemResponse>& answer);
    void SetupDebugButtons();
    void HandleDebugBuy(UIButton& button);
    void Buy(const Text& id, std::uint32_t count);
    void HandleRecommendations(const Ref<Shared::Messages::CardRecommendations::PlayerSharedRecommendations>& cards);
    void HandleInventory();
    bool IsShown(const Ref<ItemCardData::BaseEntity>& item) const;
    void ShowTopStats(Engine::PointerEvent&);
    void ShowOwnStats(Engine::PointerEvent&);

    const Ref<Client::Services> _services;
    const Source _source;
    Ref<ItemCardData> _itemData;
    bool _isUpgrading = false;    // by this very window
};

/// Tells the statistics what was done with which item.
void TrackItem(const Client::Services& services, const char* event, const ItemCardData& item);

}    // namespace UISystem
