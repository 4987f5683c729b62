#pragma once

#include <cstdint>

#include "match_rules/records/win_chest.h"
#include "model/entities/base_entity.h"
#include "model/entities/entity_template.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Configs {
struct PVELevel;
struct RoomGame;
}    // namespace Shared::Messages::Configs

/// What a player may buy, upgrade and unlock. Ok, or the reason why not.
namespace PlayerRules {

using Shared::Messages::ErrorType;
using Shared::Messages::Entities::BaseUpgradeableEntity;
using Shared::Messages::Entities::Templates::IUpgradeableEntityTemplate;
using Shared::Messages::Models::WinChest;

/// What something costs, or what a player has.
struct Sum {
    std::uint64_t Gold = 0, Silver = 0;
};

ErrorType WhyNotPay(const Sum& purse, const Sum& price);
/// How much more it takes.
Sum Missing(const Sum& purse, const Sum& price);

/// Its price is asked for only in rooms that are open to the player.
ErrorType WhyNotEnter(const Shared::Messages::Configs::RoomGame& room, const List<std::int32_t>& unlockedRooms,
                      const Sum& purse);

/// By its cards first, then by the price.
ErrorType WhyNotUpgrade(const BaseUpgradeableEntity& item, const Ref<IUpgradeableEntityTemplate>& itemTemplate,
                        const Sum& purse);

/// What a won tower pays. Who has won it before gets a tenth.
struct TowerPrize {
    std::uint64_t Silver;
    std::int32_t RewardPoints;
};
TowerPrize PrizeOf(const Shared::Messages::Configs::PVELevel& tower, bool isWonBefore);

/// Its cards reach for all levels: more of them would be of no use.
bool HasAllCards(const BaseUpgradeableEntity& item, const IUpgradeableEntityTemplate& itemTemplate);

/// One chest unlocks at a time.
ErrorType WhyNotStartUnlock(const List<Ref<WinChest>>& chests, const WinChest& chest, std::int32_t now);

}    // namespace PlayerRules
