/*
 * Declares the panel that spreads the player's won chests over its cells and answers their taps.
 * The player's data, the cells, the popup and the advertisements report to private handlers, which
 * work between Setup and Destroy.
 */
#pragma once

#include "common/services.h"
#include "foundation/state/subscriptions.h"
#include "menu/home/chest_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Shared::Messages::Models {
struct PlayerSharedPlacements;
}
namespace Shared::Messages::Placements::Configs {
// The fixed underlying type makes the enum complete, so it can be passed by value here without its
// full definition.
enum class PlacementId : std::int32_t;
}

namespace UISystem {

class ShopBuyWindowController;

/// The chests that the player has won. One at a time is being unlocked.
class ChestsMM : public Component {
public:
    using WinChest = Shared::Messages::Models::WinChest;
    using WinChests = List<Ref<WinChest>>;

    // To be filled before Setup, which subscribes to the cells it finds. The Order of a chest is
    // an index into it.
    std::vector<Handle<ChestMMCell>> ChestList;    // in the order of the slots

    Event<CurrencyType, std::uint64_t> OnNotEnoughCurrency;

    void Setup(const Ref<Client::Services>& services, const Ref<MetaMenuObjectProvider>& objectProvider);
    void Destroy();
    Ref<ChestMMCell> GetChestMMCell(int index) const;    // or none

private:
    void HandleChests(const WinChests& chests);
    ChestStatesMM StateOf(const WinChest& chest, bool isAnyUnlocking) const;
    void ShowChest(const Ref<WinChest>& chest, bool isAnyUnlocking);
    // The message is ignored, since UpdateAdIcons reads the placements from the player's data
    // itself.
    void HandlePlacements(const Ref<Shared::Messages::Models::PlayerSharedPlacements>&) { UpdateAdIcons(); }
    void HandleAdLoaded(Shared::Messages::Placements::Configs::PlacementId placement);
    void UpdateAdIcons();
    void HandleTimerEnded(ChestMMCell&);
    void HandleClick(ChestMMCell& cell);
    void ShowInfo(const ChestMMCell& cell);
    void SwitchCellOf(const Ref<WinChest>& chest, ChestStatesMM state);
    // This and HandleWillOpen show the popup's choice at once; the next pass through HandleChests
    // sets the cells anew.
    void HandleWillProgress(const Ref<WinChest>& chest) { SwitchCellOf(chest, ChestStatesMM::InProgress); }
    void HandleWillOpen(const Ref<WinChest>& chest) { SwitchCellOf(chest, ChestStatesMM::Empty); }
    void HandleMissing(CurrencyType currency, std::uint64_t needed) { OnNotEnoughCurrency.Raise(currency, needed); }

    Ref<Client::Services> _services;
    Ref<ShopBuyWindowController> _chestInfoPopup;
    std::int32_t _unskippableMinutes = 0;
    Subscriptions _subscriptions;
};

}    // namespace UISystem
