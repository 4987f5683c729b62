/*
 * Decides whether a player can pay, enter a room, upgrade an item or start unlocking a chest, and
 * works out tower prizes. The functions keep no state and change nothing they are given; those
 * named WhyNot return Ok or the first reason against.
 */
#include "player_rules/purchases.h"

#include <algorithm>

#include "model/configs/match/pve_levels.h"
#include "model/configs/match/rooms_config.h"

using Shared::Messages::WinChests::Template::WinChestState;

namespace PlayerRules {

ErrorType WhyNotPay(const Sum& purse, const Sum& price) {
    return purse.Gold >= price.Gold && purse.Silver >= price.Silver ? ErrorType::Ok : ErrorType::NotEnoughResources;
}

Sum Missing(const Sum& purse, const Sum& price) {
    // The min keeps each difference from falling below zero: 30 of 50 leaves 20 missing, 80 of 50
    // leaves 0.
    return {price.Gold - std::min(purse.Gold, price.Gold), price.Silver - std::min(purse.Silver, price.Silver)};
}

ErrorType WhyNotEnter(const Shared::Messages::Configs::RoomGame& room, const List<std::int32_t>& unlockedRooms,
                      const Sum& purse) {
    if (!unlockedRooms.Contains(room.RoomId)) return ErrorType::MatchException;
    return WhyNotPay(purse, {.Silver = std::uint64_t(std::max(0, room.BuyInSilver))});
}

ErrorType WhyNotUpgrade(const BaseUpgradeableEntity& item, const Ref<IUpgradeableEntityTemplate>& itemTemplate,
                        const Sum& purse) {
    // Cards come before silver and silver before gold, so a player short of several hears only of
    // the first.
    const ErrorType cards = item.IsEnoughCardsForUpgrade(itemTemplate);
    if (cards != ErrorType::Ok) return cards;
    const auto next = itemTemplate->GetLevelParam(item.Level + 1);
    if (purse.Silver < next->UpgradeSilver) return ErrorType::NotEnoughUpgradeSilver;
    if (purse.Gold < next->UpgradeGold) return ErrorType::NotEnoughUpgradeGold;
    return ErrorType::Ok;
}

TowerPrize PrizeOf(const Shared::Messages::Configs::PVELevel& tower, bool isWonBefore) {
    const std::int32_t share = isWonBefore ? 10 : 1;
    // Whole division drops the rest: on a repeated win 255 silver becomes 25 and 7 points become
    // 0.
    return {std::uint64_t(std::max(0, tower.WinSilver / share)), std::max(0, tower.WinRewardPoins / share)};
}

bool HasAllCards(const BaseUpgradeableEntity& item, const IUpgradeableEntityTemplate& itemTemplate) {
    std::uint32_t needed = 0;
    // Sums each step still ahead: level 3 of 5 needs the cards of 4 and 5. At the top nothing is
    // needed, so the answer is true.
    for (std::int32_t level = item.Level + 1; level <= itemTemplate.GetMaxLevel(); ++level)
        needed += itemTemplate.GetLevelParam(level)->UpgradeCards;
    return item.CardsCount >= needed;
}

ErrorType WhyNotStartUnlock(const List<Ref<WinChest>>& chests, const WinChest& chest, std::int32_t now) {
    const bool isBusy = std::ranges::any_of(chests.OrEmpty(), [now](const Ref<WinChest>& other) {
        // Only a chest still being unlocked blocks the others; one that has finished by now does
        // not.
        return other->State != WinChestState::Locked && !other->Opened(now);
    });
    return isBusy || chest.State != WinChestState::Locked ? ErrorType::MetagameException : ErrorType::Ok;
}

}    // namespace PlayerRules
