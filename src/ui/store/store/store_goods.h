#pragma once

#include <vector>

#include "common/services.h"
#include "model/economy/placement_templates.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Shared::Messages::CardRecommendations {
struct RotationEntity;
}

namespace UISystem {

using Goods = std::vector<Ref<ItemCardData>>;

/// What the store has on its shelves for this player, in their order. Empty before the shop has come.
Goods ChestsForSale(const Client::Services& services);
Goods SilverForSale(const Client::Services& services);
/// For what one of these costs now; none when it is not for sale.
Ref<ItemCardData::BuyData> TermsInStore(const Client::Services& services, const Text& id);
/// The cards that the server recommends; Count says how many are left, none for a thing that has all of its own.
Goods CardsForSale(const Client::Services& services);
Ref<ItemCardData::BuyData> TermsOf(const Shared::Messages::CardRecommendations::RotationEntity& offer,
                                   const ItemCardData& item);

/// Something for watching an advertisement.
struct ShopAdCardData {
    Shared::Messages::Placements::Configs::PlacementId Placement{};
    Ref<ItemCardData> Item;
    double SecondsToWait = -1;    // until the next one; of chests only
    bool IsAvailable = false;
};
std::vector<ShopAdCardData> FreeItems(const Client::Services& services);

}    // namespace UISystem
