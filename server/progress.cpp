#include "server/progress.h"

#include <algorithm>

#include "foundation/util/time_helper.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "match_rules/records/win_chest.h"
#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/meta/ad_placements.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/card_recommendations.h"
#include "model/economy/placements.h"
#include "model/economy/season_pass.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/entities/offers.h"
#include "model/progression/fame.h"
#include "model/progression/leagues.h"
#include "model/progression/quest_templates.h"
#include "model/progression/quests.h"
#include "server/ads.h"
#include "server/inventory.h"
#include "server/leagues.h"
#include "server/news.h"
#include "server/offers.h"
#include "server/quests.h"
#include "server/season_pass.h"
#include "server/store.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;

namespace Server {
namespace {

void KeepUpRooms(const World& world, Player& player) {
    auto& rooms = player.Get<PlayerSharedRooms>();
    for (const auto& room : world.Get<Configs::RoomsConfig>().RoomsGame) {
        if (room->EnterRating > player.Get<PlayerSharedInfo>().Rating || rooms.UnlockedRooms.Contains(room->RoomId))
            continue;
        rooms.UnlockedRooms.Add(room->RoomId);
        rooms.LastUnlockedRoomId = std::max(rooms.LastUnlockedRoomId, room->RoomId);
    }
}

/// Every fame level and step that the player's followers have reached.
void KeepUpFame(const World& world, Player& player) {
    auto& progress = player.Get<PlayerSharedFameInfo>().Progress;
    const std::int64_t followers = player.Get<PlayerSharedStat>().ShortStat->Followers;
    for (const auto& level : world.Get<Configs::FameLevelConfig>().FameLevels) {
        if (level->Followers > followers) continue;
        Ref<Fame::FameLevelProgress> known = Configs::FindRow(progress, &Fame::FameLevelProgress::FameLevel, level->Id);
        if (!known) {
            known = Make<Fame::FameLevelProgress>();
            known->FameLevel = level->Id;
            known->FameStepProgresses.Edit();
            progress.Add(known);
        }
        for (const auto& step : level->FameSteps) {
            auto reached =
                Configs::FindRow(known->FameStepProgresses, &Fame::FameStepProgress::FameStep, step->FameStepId);
            if (!reached) {
                reached = Make<Fame::FameStepProgress>();
                reached->FameStep = step->FameStepId;
                reached->LevelProgress.Edit();
                known->FameStepProgresses.Add(reached);
            }
            const bool isOpen =
                followers >= step->Followers && !step->PVELevels.IsBlank();    // the start has no towers
            const bool wasUnlocked = std::exchange(reached->Unlocked, isOpen);
            if (reached->Unlocked && !wasUnlocked) player.TowerSince = world.UnixNow();
        }
    }
}

/// A free ticket each day.
void KeepUpWheel(const World& world, Player& player) {
    using namespace WheelOfFortune;
    auto& tickets = player.Get<PlayerSharedWheelOfFortuneTickets>();
    if (!tickets.FreeTicket) tickets.FreeTicket = Make<SpinTicket>(SpinnerType::Free);
    if (!tickets.PaidTicket) tickets.PaidTicket = Make<SpinTicket>(SpinnerType::Paid);
    SpinTicket& free = *tickets.FreeTicket;
    const std::int32_t lastDay = TimeHelper::LastSecondOfDay(free.LastGivenTimestamp.value_or(0));
    if (lastDay >= TimeHelper::LastSecondOfDay(world.Now())) return;
    free.LastGivenTimestamp = world.UnixNow();
    const std::uint32_t most = world.Get<Config::WheelOfFortuneConfig>().MaxFreeTickets;
    if (free.Count < static_cast<std::int32_t>(most)) ++free.Count;    // advertisements may have given more
}

void KeepUpMenuChest(const World& world, Player& player) {
    if (player.MenuChest && world.Templates.GetTemplate(player.MenuChest->RewardTemplateId)) return;
    const auto& config = world.Get<Configs::MainMenuChestsConfig>();
    if (config.ChestGroupId.IsBlank()) return;
    player.MenuChest = Make<MainMenuChest>();
    player.MenuChest->RewardTemplateId = ChestOf(world, player, config.ChestGroupId);
    player.MenuChest->StartTime = world.Now();
    player.MenuChest->UnlockTimeInSeconds = config.FistUnlockTimeInSeconds;
}

/// A clock that was ahead and has been put right must not leave the player waiting until it is as late again: what has
/// been lies in the past, and no wait is longer than it would be from now on.
void KeepUpClock(const World& world, Player& player) {
    const std::int32_t now = world.UnixNow();
    const auto limit = [now](std::int32_t& moment, double seconds) {
        moment = static_cast<std::int32_t>(std::min<double>(moment, now + seconds));
    };
    limit(player.LastOfferEnd, 0);
    if (const auto& gold = player.Get<PlayerSharedFameInfo>().GoldInfo) limit(gold->LastGainedTimestamp, 0);
    const auto& ticket = player.Get<WheelOfFortune::PlayerSharedWheelOfFortuneTickets>().FreeTicket;
    if (ticket && ticket->LastGivenTimestamp) limit(*ticket->LastGivenTimestamp, 0);
    if (player.MenuChest) player.MenuChest->StartTime = std::min(player.MenuChest->StartTime, world.Now());
    for (const auto& chest : player.Get<PlayerSharedWinChests>().Chests.OrEmpty())
        if (chest->StartTimestamp) limit(*chest->StartTimestamp, 0);

    for (const auto& counter : player.Get<PlayerSharedPlacements>().Placements.OrEmpty())
        if (const auto place = Configs::FindRow(world.Get<Configs::AdPlacementsConfig>().PlacementTemplates,
                                                &Placements::Configs::PlacementTemplate::Id, counter->Id))
            limit(counter->NextCooldown, place->CooldownInHours * 3600);
    limit(player.Get<PlayerSharedAdRewardLine>().ExpireTimestamp, TimeHelper::LastSecondOfDay(now) - now);
    for (const auto& offer : player.Get<PlayerSharedSpecialOffers>().Running.OrEmpty())
        limit(offer->ExpireTimestamp, offer->DurationHrs * 3600);
    auto& cards = player.Get<CardRecommendations::PlayerSharedRecommendations>().ExpireTimestamp;
    if (cards > now + std::max(1, world.Get<Configs::RecommendationConfig>().CooldownHrs) * 3600) cards = now;
    for (const auto& given : player.Get<PlayerSharedQuests>().Quests.OrEmpty())
        if (const auto quest = given.As<Quests::Quest>())
            limit(quest->ExpireTimestamp, TimeHelper::LastSecondOfWeekEnd(now) - now);
}

}    // namespace

void Earn(World& world, Player& player, const Earnings& earnings) {
    FillPurse(player, {.Gold = earnings.Gold, .Silver = earnings.Silver});
    auto& stat = player.Get<PlayerSharedStat>();
    Add(stat.TotalGoldEarned, earnings.Gold);
    Add(stat.ShortStat->TotalSilverEarned, earnings.Silver);
    Add(stat.ShortStat->Followers, earnings.Followers);
    Add(stat.ShortStat->TotalFollowers, earnings.Followers);
    auto& info = player.Get<PlayerSharedInfo>();
    Add(info.Rating, earnings.Rating);
    info.Rating = std::max(0, info.Rating);
    if (const auto& season = player.Get<PlayerSharedRewardLine>().CurrentSeason)
        Add(season->RewardPoints, earnings.RewardPoints);
    if (const auto& league = player.Get<PlayerSharedLeagues>().CurrentLeagueInfo)
        Add(league->SoftCount, earnings.Silver);
    if (earnings.Silver > 0) FindLeaguePlace(world, player);

    Count(player, QuestStatAttributeLabel::SilverEarned, static_cast<std::int64_t>(earnings.Silver));
    const auto fame = player.Get<PlayerSharedFameInfo>().GetCurrent();
    if (fame && !fame->SelectedSponsor.IsBlank())
        Count(player, QuestStatAttributeLabel::SponsorSilverEarned, static_cast<std::int64_t>(earnings.Silver));
    Count(player, QuestStatAttributeLabel::Rating, std::max(0, earnings.Rating));
    Count(player, QuestStatAttributeLabel::FollowersEarned, earnings.Followers);
}

void Pay(World& world, Player& player, const Price& price) {
    // A purchase that a lost connection repeats comes before the client has asked whether there are new prices.
    Require(player.SeenContent.IsBlank() || player.SeenContent == world.ContentHash(), ErrorType::BadConfig,
            "the player has seen other prices");
    auto& wallet = player.Get<PlayerSharedWallet>();
    const ErrorType refusal = PlayerRules::WhyNotPay({.Gold = wallet.Gold, .Silver = wallet.Silver}, price);
    Require(refusal == ErrorType::Ok, refusal, "the player cannot pay that");
    wallet.Gold -= price.Gold;
    wallet.Silver -= price.Silver;
    Count(player, QuestStatAttributeLabel::GoldSpent, static_cast<std::int64_t>(price.Gold));
    Count(player, QuestStatAttributeLabel::SilverSpent, static_cast<std::int64_t>(price.Silver));
}

void FillPurse(Player& player, const PlayerRules::Sum& money) {
    auto& wallet = player.Get<PlayerSharedWallet>();
    Add(wallet.Gold, money.Gold);
    Add(wallet.Silver, money.Silver);
}

void KeepUp(World& world, Player& player) {
    KeepUpClock(world, player);
    KeepUpRooms(world, player);
    KeepUpFame(world, player);
    KeepUpSeasonPass(world, player);
    KeepUpLeagues(world, player);
    KeepUpAds(world, player);
    KeepUpWheel(world, player);
    KeepUpOffers(world, player);
    RenewRecommendations(world, player);
    KeepUpMenuChest(world, player);
    RenewQuests(world, player);
    UpdateEquipRate(world, player);
    TellAchievements(world, player);
}

}    // namespace Server
