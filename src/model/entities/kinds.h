#pragma once

#include <cstdint>

#include "engine/core/describe.h"

namespace Shared::Messages::Entities {

/// The kind of an owned item and of the template that it was made from.
ENUM(EntityType, int32_t, Character, Shoes, Gloves, Glasses, Accessory, Workout, Ball, Consumable, Card, Chest,
     GoldPack, SilverPack, ChestGroup, SpecialOfferItem, CardPack, CardPackGroup)

ENUM(EntityRarity, int32_t, Common, Rare, Epic)

/// The sections in which the arsenal lists balls.
ENUM(BallCategory, int32_t, Newbie, Power, Trajectory, Spin)

/// What gear does for a player. Stamina is shown as luck, concentration as focus.
ENUM(PlayerStatTypes, int32_t, None, Accuracy, Speed, Loft, Stamina, Concentration)
ENUM(BallStatTypes, int32_t, None, Power, Trajectory, Spin, Critical)

ENUM(RarityType, int32_t, Regular, Rare, Unique, Exclusive)

}    // namespace Shared::Messages::Entities
