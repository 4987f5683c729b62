#pragma once

#include <optional>

#include "common/services.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/store/arsenal/item_card_data.h"

class GameTimer;
namespace Engine {
class SceneObject;
}
namespace Shared::Messages::Inventory {
struct PurchaseItemResponse;
}
namespace Shared::Messages::Models {
struct PlayerSharedPlacements;
struct WinChest;
}    // namespace Shared::Messages::Models
namespace Shared::Messages::Placements::Configs {
enum class PlacementId : std::int32_t;
}
namespace Shared::Messages::RewardLine {
struct StartWinChestUnlockResponse;
struct UnlockChestWithHardResponse;
}    // namespace Shared::Messages::RewardLine

namespace UISystem {

class ItemFlowController;
struct MetaMenuObjectProvider;
class ShopBuyWindowView;
class UIButton;

/// One item and what can be done with it: buy it, look what is in it, or unlock a won chest. Each opener has its own,
/// shows it and then calls Setup.
class ShopBuyWindowController : public BaseController {
public:
    using WinChest = Shared::Messages::Models::WinChest;
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    ENUM_MEMBER(PopupState, std::int32_t, None, ShopChestBuy, QuestChestInfo, MainMenuChestReadyToStart,
                MainMenuChestLocked, MainMenuChestInProgress)

    /// Bought coins fly to the provider's counters.
    explicit ShopBuyWindowController(const Ref<Client::Services>& services,
                                     const Ref<MetaMenuObjectProvider>& objectProvider = nullptr);
    ~ShopBuyWindowController() override;

    Event<CurrencyType, std::uint64_t> OnNotEnoughCurrency;    // how much is missing
    Event<const Ref<WinChest>&> OnChestWillOpen, OnChestWillInProgress;

    /// No terms: for information only. The room is the one whose chest a group stands for, or less than 1.
    void Setup(const Ref<ItemCardData::BaseEntityTemplate>& itemTemplate, const Ref<ItemCardData::BuyData>& buyData,
               const Ref<WinChest>& winChest, std::int32_t appearanceRoomId, PopupState state);

    // For the tutorial's hand and light.
    Ref<UIButton> BtnStartUnlocking() const;
    Engine::SceneObject& Panel() const;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnAwaitingChanged() override;

private:
    ShopBuyWindowView& Shown() const;
    void TrackChest(const char* event) const;
    void ShowTerms();
    void HandleShop();
    template <class Request, class Response>
    void AskForChest(const Callback<const Ref<Response>&>& handler);
    void AskForChests();
    bool IsTutorialChest() const;    // it can only be started
    void Close();

    PopupState ByTheRules(PopupState state) const;
    void SwitchState(PopupState state);
    void HandleTimerEnded();
    void ShowWinChest();
    std::optional<std::int32_t> SecondsLeft() const;
    std::optional<std::int32_t> NextStart() const;
    void ShowAdButton();

    void HandleBuy(UIButton&);
    void HandlePurchase(const Ref<Shared::Messages::Inventory::PurchaseItemResponse>& answer);
    void ShowCoins(bool isGold);
    void HandleStart(UIButton&);
    void HandleStarted(const Ref<Shared::Messages::RewardLine::StartWinChestUnlockResponse>& answer);
    void HandleOpenNow(UIButton&);
    void HandleOpened(const Ref<Shared::Messages::RewardLine::UnlockChestWithHardResponse>& answer);
    void HandleWatchAd(UIButton&);
    void HandleClose(UIButton&) { Close(); }
    void HandleFlowEnded();
    void HandlePlacements(const Ref<Shared::Messages::Models::PlayerSharedPlacements>&) { ShowAdButton(); }
    void HandleAdLoaded(PlacementId placement);
    void HandleWinChests(const List<Ref<WinChest>>& chests);

    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
    const Ref<ItemFlowController> _itemFlow;
    const Ref<GameTimer> _unlockTimer;
    Ref<ItemCardData::BaseEntityTemplate> _template;
    Ref<ItemCardData::BuyData> _buyData;
    Ref<WinChest> _winChest;
    PopupState _state = PopupState::None;
    std::int32_t _unlockTimeBeforeAd = 0;    // seconds
};

}    // namespace UISystem
