#include "ui/meta_shell/profile/profile_data_provider.h"

#include "engine/core/log.h"
#include "foundation/collections/limited_size_dictionary.h"
#include "model/entities/fallback_profiles.h"
#include "model/entities/items.h"
#include "model/progression/leagues.h"
#include "network/data/config_system.h"
#include "player/player_data.h"

using Shared::Messages::Configs::ProfileDataFallbackConfig;
using Shared::Messages::Entities::BaseUpgradeableEntity;

namespace UISystem {

namespace {

using Provider = PlayerProfileDataProvider;
using ShortPlayerData = Provider::ShortPlayerData;

/// The last profiles that were looked at. The made-up ones must not change until the game ends.
LimitedSizeDictionary<std::string, PlayerProfileData>& Cache() {
    constexpr int MAX_CACHE_COUNT = 50;
    static LimitedSizeDictionary<std::string, PlayerProfileData> cache(MAX_CACHE_COUNT);
    return cache;
}

std::vector<Provider::ItemInfo> RackSpotToBalls(const ShortPlayerData::PlayerRackspotState& rack) {
    std::vector<Provider::ItemInfo> balls;
    for (const Text& id : rack.InitialBallsState.OrEmpty())
        for (const auto& ball : rack.BallsState.OrEmpty())
            if (ball->BallTemplateId == id) balls.push_back({id, ball->Level});
    return balls;
}

std::vector<Provider::ItemInfo> ArsenalToGear(const ShortPlayerData::PlayerInventoryState& inventory) {
    std::vector<Provider::ItemInfo> gears;
    for (const auto& item : inventory.InventoryState.OrEmpty()) gears.push_back({item->TemplateId, item->Level});
    return gears;
}

template <class Preset>
std::vector<Provider::ItemInfo> ItemsOf(const Client::PlayerInventory& inventory, const Ref<Preset>& preset) {
    std::vector<Provider::ItemInfo> items;
    if (!preset) return items;
    for (const Text& id : preset->Entities.OrEmpty()) {
        const auto item = inventory.GetEntity(id).template As<BaseUpgradeableEntity>();
        items.push_back({id, item ? item->Level : 1});
    }
    return items;
}

}    // namespace

void PlayerProfileDataProvider::Setup() {
    Client::PlayerData& player = *_player;
    Shown = {};
    Shown.PlayerID = player.PlayerId.Get();
    Shown.CurrentLeagueId = _player->CurrentLeagueId();
    const auto stats = player.Stats.Get();
    if (stats && stats->ShortStat) Shown.PlayerStats = stats->ShortStat;
    Shown.Silver = Shown.PlayerStats->TotalSilverEarned;
    Shown.Rating = player.Rating.Get();
    Shown.Charisma = player.PlayerItemStats.Charisma.Get();
    Shown.ProfileViews = player.ProfileViewCount.Get();
    Shown.EquipRate = player.PlayerItemStats.EquipRate.Get();
    Shown.Balls = ItemsOf(player.PlayerInventory, player.PlayerInventory.Rackspot());
    Shown.Gears = ItemsOf(player.PlayerInventory, player.PlayerInventory.ActivePreset());
    _subscriptions.Listen(player.Nick, Bind<&PlayerProfileDataProvider::HandleNick>(this));
    _subscriptions.Listen(player.AvatarID, Bind<&PlayerProfileDataProvider::HandleAvatar>(this));
}

void PlayerProfileDataProvider::Setup(const Ref<ShortPlayerData>& card) {
    Clear();
    const std::string& id = card->PlayerId.OrEmpty();
    if (const PlayerProfileData* known = Cache().TryGetValue(id)) {
        Shown = *known;
    } else {
        FillFrom(*card);
        Cache().Add(id, Shown);
    }
    Nick.Set(card->Nick);
    AvatarID.Set(card->Avatar);
}

void PlayerProfileDataProvider::FillFrom(const ShortPlayerData& card) {
    constexpr std::size_t FewestBalls = 6, FilledUpTo = 7;
    Shown = {};
    Shown.PlayerID = card.PlayerId;
    Shown.Rating = card.Rating;
    if (card.Rackspot) Shown.Balls = RackSpotToBalls(*card.Rackspot);
    if (Shown.Balls.size() < FewestBalls) {
        LogWarning("profile", "Player do not have balls!!!!! ID ", card.PlayerId);
        Shown.Balls.resize(FilledUpTo, {"newbie_1", 1});
    }
    const auto likely = Client::ConfigLocator::GetTypedConfig<ProfileDataFallbackConfig>();
    if (card.Stat || card.Inventory) {
        Shown.CurrentLeagueId = card.CurrentLeagueId;
        Shown.Charisma = card.Charisma;
        Shown.ProfileViews = card.ProfileViews;
        Shown.EquipRate = card.EquipRate;
        if (card.Stat) Shown.PlayerStats = card.Stat;
        Shown.Silver = Shown.PlayerStats->TotalSilverEarned;
        if (card.Inventory) Shown.Gears = ArsenalToGear(*card.Inventory);
    } else if (likely) {
        MakeUp(*likely);
    }
    if (Shown.ProfileViews == 0 && likely && card.PlayerId != _player->PlayerId.Get())
        Shown.ProfileViews = likely->GetFallbackByRating(card.Rating)->ProfieViews->GetRandValue();
    if (Shown.CurrentLeagueId.IsBlank()) Shown.CurrentLeagueId = _player->CurrentLeagueId();
    if (Shown.CurrentLeagueId.IsBlank()) Shown.CurrentLeagueId = "league_1";
}

void PlayerProfileDataProvider::MakeUp(const ProfileDataFallbackConfig& likely) {
    const auto band = likely.GetFallbackByRating(Shown.Rating);
    Shown.Charisma = band->PlayerCharisma->GetRandValue();
    Shown.ProfileViews = band->ProfieViews->GetRandValue();
    Shown.EquipRate = band->ER->GetRandValue();
    Shown.Silver = band->LifetimeSilver->GetRandValue();
    ShortPlayerData::ShortPlayerDataStat& stats = *Shown.PlayerStats;
    stats.DownedPins = band->Pins->GetRandValue();
    stats.EarnedCommonItems = std::uint16_t(band->CommonCollected->GetRandValue());
    stats.EarnedRareItems = std::uint16_t(band->RareCollected->GetRandValue());
    stats.EarnedEpicItems = std::uint16_t(band->EpicCollected->GetRandValue());
    stats.Followers = band->Followers->GetRandValue();
    stats.TotalFollowers = band->LifetimeFollowers->GetRandValue();
    stats.IdealMatches = band->PerfectGame->GetRandValue();
    stats.LongestWinStreak = band->LongestWinstreak->GetRandValue();
    stats.TotalMatches = band->GamesPlayed->GetRandValue();
    stats.TotalSilverEarned = band->LifetimeSilver->GetRandValue();
    stats.TotalSpares = band->Spares->GetRandValue();
    stats.TotalStrikes = band->Strikes->GetRandValue();
    stats.WinRate = float(band->Winrate->GetRandValue()) / 100;
    stats.TotalWins = std::uint32_t(stats.WinRate * float(stats.TotalMatches));
    for (const auto* gears :
         {&band->Glasses, &band->Shoes, &band->Gloves, &band->Medallions, &band->Workout, &band->Character}) {
        if (gears->IsBlank()) continue;
        const auto gear = band->GetRandGear(*gears);
        Shown.Gears.push_back({gear->TemplateID, gear->Level});
    }
}

}    // namespace UISystem
