#pragma once

#include "server/player.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace Server {

class World;

/// Gives the player so many of an item, a pack, a chest or a bundle, by the id of its template, and returns
/// what the client is to show. Chests and packs are opened at once; a group stands for its chest or pack in
/// the player's last room. Of an item that is owned already every further one is a card for its upgrade, or silver once
/// it cannot grow any more.
Ref<Shared::Messages::Entities::BaseEntity> Give(World& world, Player& player, const Text& templateId,
                                                 std::uint32_t count = 1);

/// False once the player has all cards that the item takes to its highest level.
bool CanGrow(const World& world, Player& player, const Text& templateId);
/// What cards of such an item are worth: as much as its first upgrade costs for each.
std::uint32_t SilverFor(const World& world, const Text& templateId, std::uint32_t count);

/// The same as a chest, which is all that the client can show: what is none lies in one without a template.
Ref<Shared::Messages::Entities::BaseEntity> GiveInChest(World& world, Player& player, const Text& templateId);

/// The chest that a group of chests stands for in the player's last room; any other id as it is. Whatever the client
/// is to show must be named so: it has no picture of a group.
Text ChestOf(const World& world, Player& player, const Text& templateId);

/// Works out what all that the player has equipped is worth.
void UpdateEquipRate(const World& world, Player& player);

}    // namespace Server
