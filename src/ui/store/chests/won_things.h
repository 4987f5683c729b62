#pragma once

#include <vector>

#include "common/services.h"
#include "engine/core/list.h"
#include "engine/core/map.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Shared::Messages::Entities {
struct ChestItem;
}

namespace UISystem {

/// One thing of a reward or an offer: so many of a template, or money.
struct WonThing {
    Ref<ItemCardData::BaseEntityTemplate> Template;    // none: money
    CurrencyType Money = CurrencyType::None;
    std::uint32_t Count = 0;
    bool IsNew = false;
};

/// In the order in which they are dealt: items, then silver, then gold. Unknown items are left out.
std::vector<WonThing> ThingsIn(const Client::Services& services, const Map<Text, std::uint32_t>& items,
                               const List<Text>& newItems, std::uint32_t silver, std::uint32_t gold);
std::vector<WonThing> ThingsIn(const Client::Services& services, const Shared::Messages::Entities::ChestItem& chest);

/// The card of an item with its looks. No entity: the player does not own it.
Ref<ItemCardData> MakeCard(const Client::Services& services, const Ref<ItemCardData::BaseEntityTemplate>& itemTemplate,
                           const Ref<ItemCardData::BaseEntity>& entity);
/// As the player owns it, or a fresh one of its kind.
Ref<ItemCardData> MakeCard(const Client::Services& services, const Ref<ItemCardData::BaseEntityTemplate>& itemTemplate,
                           bool isNew);

}    // namespace UISystem
