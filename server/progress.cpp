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
#include "model/configs/meta/leagues.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/placements.h"
#include "model/economy/season_pass.h"
#include "model/economy/special_offers.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/entities/item_templates.h"
#include "model/entities/offers.h"
#include "model/progression/fame.h"
#include "model/progression/leagues.h"
#include "model/progression/quest_templates.h"
#include "server/inventory.h"
#include "server/leagues.h"
#include "server/quests.h"
#include "server/store.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;

namespace Server {
namespace {

// The first season of the pass began on this Monday; the templates follow one another and begin again.
const DateTime FirstSeason = DateTime::At(2024, 1, 1);

/// Opens what the points have reached.
void ClimbSeasonPass(const World& world, RewardLine::SeasonVersion& season) {
    for (const auto& level : world.Get<Configs::RewardLevelConfig>().RewardLevelTemplates)
        if (season.RewardPoints >= level->RewardPoints) season.Level = std::max(season.Level, level->Level);

    const auto open = [](RewardLine::RewardSlot& slot) {
        if (slot.Status == RewardLine::RewardStatus::NotOpened) slot.Status = RewardLine::RewardStatus::NotReceived;
    };
    for (const auto& item : season.RewardLine) {
        if (item->RewardLevel > season.Level) continue;
        open(*item->FreeRewardSlot);
        if (season.PaidRewardLineUnlocked) open(*item->PaidRewardSlot);
    }
}

void KeepUpSeasonPass(const World& world, Player& player) {
    const auto seasons = Configs::SortedBy(world.Get<Configs::SeasonsConfig>().SeasonTemplates,
                                           &RewardLine::Template::SeasonTemplate::Order);
    std::int64_t round = 0;
    for (const auto& season : seasons) round += season->LengthInSeconds();
    if (round <= 0) return;

    const std::int64_t since = std::max<std::int64_t>(0, (world.Now() - FirstSeason).Ticks / TimeSpan::TicksPerSecond);
    std::int32_t number = static_cast<std::int32_t>(since / round * std::ssize(seasons)) + 1;
    std::int64_t left = since % round;
    auto present = seasons.begin();
    for (; left >= (*present)->LengthInSeconds(); ++present, ++number) left -= (*present)->LengthInSeconds();

    auto& line = player.Get<PlayerSharedRewardLine>();
    if (!line.CurrentSeason || line.CurrentSeason->SeasonNumber != number) {
        line.PreviousSeason = line.CurrentSeason;
        line.CurrentSeason = Make<RewardLine::SeasonVersion>();
        line.CurrentSeason->Id = (*present)->Id;
        line.CurrentSeason->Version = line.CurrentSeason->SeasonNumber = number;
        line.CurrentSeason->ExpireTimestamp =
            world.UnixNow() + static_cast<std::int32_t>((*present)->LengthInSeconds() - left);
        for (const auto& item : (*present)->RewardLineTemplate->RewardLineItems)
            line.CurrentSeason->RewardLine.Edit().push_back(RewardLine::RewardLineItem::Create(*item));
    }
    ClimbSeasonPass(world, *line.CurrentSeason);
}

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
            reached->Unlocked = followers >= step->Followers;
        }
    }
}

void KeepUpAds(const World& world, Player& player) {
    auto& placements = player.Get<PlayerSharedPlacements>().Placements.Edit();
    for (const auto& place : world.Get<Configs::AdPlacementsConfig>().PlacementTemplates) {
        const auto found = std::find_if(placements.begin(), placements.end(),
                                        [&](const auto& placement) { return placement->Id == place->Id; });
        if (found == placements.end())
            placements.push_back(Placements::Placement::Create(*place));
        else
            (*found)->RecalculateShowsLeft(world.UnixNow(), *place);
    }

    auto& line = player.Get<PlayerSharedAdRewardLine>();
    if (line.ExpireTimestamp <= world.UnixNow()) {    // a new day, a new ladder
        line.ExpireTimestamp = TimeHelper::LastSecondOfDay(world.Now());
        line.AdsViewed = 0;
        line.Items = List<Ref<AdRewardLine::AdRewardLineItem>>::Empty();
    }
    for (const auto& rung : world.Get<Configs::AdRewardLineConfig>().RewardItems) {
        if (rung->AdsToUnlock > line.AdsViewed) continue;
        if (Configs::FindRow(line.Items, &AdRewardLine::AdRewardLineItem::TemplateId, rung->Id)) continue;
        auto item = Make<AdRewardLine::AdRewardLineItem>();
        item->TemplateId = rung->Id;
        line.Items.Add(item);
    }
}

/// A free ticket each day.
void KeepUpWheel(const World& world, Player& player) {
    using namespace WheelOfFortune;
    auto& tickets = player.Get<PlayerSharedWheelOfFortuneTickets>();
    if (!tickets.FreeTicket) tickets.FreeTicket = Make<SpinTicket>(SpinnerType::Free);
    if (!tickets.PaidTicket) tickets.PaidTicket = Make<SpinTicket>(SpinnerType::Paid);
    const std::int32_t today = TimeHelper::FirstSecondOfDay(world.Now());
    SpinTicket& free = *tickets.FreeTicket;
    if (free.LastGivenTimestamp.value_or(0) >= today) return;
    free.LastGivenTimestamp = world.UnixNow();
    free.Count = std::min<std::int32_t>(free.Count + 1, world.Get<Config::WheelOfFortuneConfig>().MaxFreeTickets);
}

void KeepUpOffers(const World& world, Player& player) {
    auto& running = player.Get<PlayerSharedSpecialOffers>().Running.Edit();
    std::erase_if(running, [&](const auto& offer) { return offer->ExpireTimestamp <= world.UnixNow(); });

    // The one offer that needs no event: it begins with the player.
    Text& last = player.Get<PlayerSharedSpecialOffers>().LastOfferId;
    if (!last.IsBlank()) return;
    for (const auto& group : world.Get<SpecialOffer::Config::SpecialOfferGroupConfig>().OfType(
             SpecialOffer::Config::SpecialOfferGroupType::StartOffer)) {
        auto offer = Make<Entities::SpecialOfferGroupEntity>();
        offer->Id = last = group->Id;
        offer->DurationHrs = group->DurationHrs;
        offer->ExpireTimestamp = world.UnixNow() + static_cast<std::int32_t>(group->DurationHrs * 3600);
        for (const auto& tier : group->SpecialOffers)
            offer->Rewards.Set(tier->Tier, world.Templates.GetTemplate(tier->SpecialOfferItemId)
                                               .As<Entities::Templates::SpecialOfferItemTemplate>());
        running.push_back(offer);
        return;
    }
}

void KeepUpMenuChest(const World& world, Player& player) {
    if (player.MenuChest) return;
    const auto& config = world.Get<Configs::MainMenuChestsConfig>();
    if (config.ChestGroupId.IsBlank()) return;
    player.MenuChest = Make<MainMenuChest>();
    player.MenuChest->RewardTemplateId = config.ChestGroupId;
    player.MenuChest->StartTime = world.Now();
    player.MenuChest->UnlockTimeInSeconds = config.FistUnlockTimeInSeconds;
}

}    // namespace

void Earn(World& world, Player& player, const Earnings& earnings) {
    auto& wallet = player.Get<PlayerSharedWallet>();
    auto& stat = player.Get<PlayerSharedStat>();
    wallet.Gold += earnings.Gold;
    wallet.Silver += earnings.Silver;
    stat.TotalGoldEarned += earnings.Gold;
    stat.ShortStat->TotalSilverEarned += earnings.Silver;
    stat.ShortStat->Followers += earnings.Followers;
    stat.ShortStat->TotalFollowers += earnings.Followers;
    auto& info = player.Get<PlayerSharedInfo>();
    info.Rating = std::max(0, info.Rating + earnings.Rating);
    if (const auto& season = player.Get<PlayerSharedRewardLine>().CurrentSeason)
        season->RewardPoints += static_cast<std::int32_t>(earnings.RewardPoints);

    Count(world, player, QuestStatAttributeLabel::SilverEarned, static_cast<std::int64_t>(earnings.Silver));
    Count(world, player, QuestStatAttributeLabel::FollowersEarned, earnings.Followers);
}

void Pay(World& world, Player& player, const Price& price) {
    auto& wallet = player.Get<PlayerSharedWallet>();
    Require(wallet.Gold >= price.Gold && wallet.Silver >= price.Silver, ErrorType::NotEnoughResources,
            "the player cannot pay that");
    wallet.Gold -= price.Gold;
    wallet.Silver -= price.Silver;
    Count(world, player, QuestStatAttributeLabel::GoldSpent, static_cast<std::int64_t>(price.Gold));
    Count(world, player, QuestStatAttributeLabel::SilverSpent, static_cast<std::int64_t>(price.Silver));
}

void KeepUp(World& world, Player& player) {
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
}

}    // namespace Server
