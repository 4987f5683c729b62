/*
 * Holds the lookups of the inventory and the special offers, and lists the component records with
 * their common base. The lookups walk their lists from the front and change nothing.
 */
#include "match_rules/records/player_components.h"

#include "model/entities/base_entity.h"
#include "model/entities/offers.h"

namespace Shared::Messages::Models {

using namespace Entities;

// The rack preset is created along with the lists, so a new inventory already has one.
PlayerSharedInventory::PlayerSharedInventory() {
    StartEmpty(Presets, Arsenal);
    Rackspot = Make<RackspotPreset>();
}

// The first match wins. Empty entries stand for unknown kinds and are skipped.
Ref<BaseEntity> PlayerSharedInventory::GetArsenalItem(const Text& id) const {
    for (const auto& item : Arsenal) {
        if (item && item->TemplateId == id) return item;
    }
    return nullptr;
}

// Keeps the order of the arsenal and leaves out its empty entries.
std::vector<Ref<BaseEntity>> PlayerSharedInventory::FindEntities(EntityType entityType) const {
    std::vector<Ref<BaseEntity>> found;
    for (const auto& item : Arsenal) {
        if (item && item->Type == entityType) found.push_back(item);
    }
    return found;
}

// A caller that needs exactly this offer must compare the id of the result, since an unknown id
// gives the first one. The entries must not be null.
Ref<SpecialOfferGroupEntity> PlayerSharedSpecialOffers::GetRunningOffer(const Text& id) const {
    for (const auto& offer : Running) {
        if (offer->Id == id) return offer;
    }
    return Running.IsBlank() ? nullptr : Running[0];
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((PlayerSharedInfo, IPlayerSharedComponent), (PlayerSharedInventory, IPlayerSharedComponent),
        (PlayerSharedStat, IPlayerSharedComponent), (PlayerSharedQuests, IPlayerSharedComponent),
        (PlayerSharedRooms, IPlayerSharedComponent), (PlayerSharedWallet, IPlayerSharedComponent),
        (PlayerSharedState, IPlayerSharedComponent), (PlayerSharedRewardLine, IPlayerSharedComponent),
        (PlayerSharedSpecialOffers, IPlayerSharedComponent), (PlayerSharedLeagues, IPlayerSharedComponent),
        (PlayerSharedFeed, IPlayerSharedComponent), (PlayerSharedPlacements, IPlayerSharedComponent),
        (PlayerSharedAdRewardLine, IPlayerSharedComponent), (PlayerSharedWinChests, IPlayerSharedComponent))
