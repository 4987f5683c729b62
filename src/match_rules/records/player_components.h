/*
 * Describes the components that make up a player's state, each a record of its own under a common
 * base. They hold mostly plain data; the inventory and the special offers add lookups over their
 * lists. Some constructors start their lists empty, while other components leave theirs as a new
 * record has them, so code that fills or walks a list has to know which case it is in.
 */
#pragma once

#include "match_rules/records/player_shared_component.h"
#include "match_rules/records/short_player_data.h"
#include "model/economy/season_templates.h"
#include "model/entities/presets.h"

namespace Shared::Messages::AdRewardLine {
// These types are only named here, as the components refer to them through Ref. Code that looks
// inside one needs its full definition.
struct AdRewardLineItem;
}
namespace Shared::Messages::Entities {
struct SpecialOfferGroupEntity;
}
namespace Shared::Messages::Leagues {
struct LeagueInfo;
}
namespace Shared::Messages::Placements {
struct Placement;
}
namespace Shared::Messages::Quests {
struct QuestBase;
}
namespace Shared::Messages::RewardLine {
struct SeasonVersion;
}

// The player's state as the server keeps it, one component a concern.
namespace Shared::Messages::Models {

struct ExtraWinChest;
struct WinChest;

// The numbers follow the order of the names, so a name put in the middle shifts the ones after it.
ENUM(ProfileMode, int32_t, Normal, Debug)
ENUM(Status, int32_t, Paying, NonPaying)
ENUM(PlayerLogicState, uint8_t, InMetaGame, InPvpMatch, InBotMatch)

struct PlayerSharedInfo : IPlayerSharedComponent {
    // Models:: is spelled out because the field has the same name as its type. EquipRate is signed
    // here but unsigned in the inventory.
    FIELDS((Nick, Text), (Rating, int32_t), (EquipRate, int64_t), (AdsDisabled, bool),
           (ProfileMode, Models::ProfileMode))
};

// Also serves as the arsenal validator, whose item lookup it answers from the owned items.
struct PlayerSharedInventory : IPlayerSharedComponent, Entities::IArsenalValidator {
    FIELDS((ActivePreset, int32_t), (EquipRate, uint64_t), (Charisma, float),
           (Presets, List<Ref<Entities::ArsenalPreset>>), (Rackspot, Ref<Entities::RackspotPreset>),
           (Arsenal, List<Ref<Entities::BaseEntity>>))    // the owned items; null for a kind that is not known here
    PlayerSharedInventory();

    Ref<Entities::BaseEntity> GetArsenalItem(const Text& id) const override;
    /// The owned items of a kind; an item that is no T gives an empty entry.
    template <class T>
    std::vector<Ref<T>> GetEntitiesByType(Entities::EntityType entityType) const {
        // FindEntities does the filtering by kind, and only the cast depends on T. The result is
        // as long as the list of matches, so test each entry before use.
        std::vector<Ref<T>> found;
        for (const auto& item : FindEntities(entityType)) found.push_back(item.template As<T>());
        return found;
    }

private:
    std::vector<Ref<Entities::BaseEntity>> FindEntities(Entities::EntityType entityType) const;
};

// DateOfJoin has 32 signed bits, which as Unix seconds reach into January 2038.
struct PlayerSharedStat : IPlayerSharedComponent {
    FIELDS((ShortStat, Ref<ShortPlayerData::ShortPlayerDataStat>), (WinRate10, float), (AvgScore10, float),
           (AvgFamePoints10, float),    // of the last ten matches
           (TotalFamePoint, uint64_t), (TotalFamePoint10, uint64_t), (TotalGoldEarned, uint64_t),
           (TotalSplits, uint64_t), (WinStreak, uint64_t), (Status, Models::Status),
           (DateOfJoin, int32_t),    // Unix seconds
           (PlayerSource, Text), (ChestOrder, int32_t), (NickChangesCount, int32_t), (PaymentsCount, uint64_t))
};

// The list starts empty, so a new component can be walked or added to at once.
struct PlayerSharedQuests : IPlayerSharedComponent {
    FIELDS((Quests, List<Ref<Messages::Quests::QuestBase>>))
    PlayerSharedQuests() { StartEmpty(Quests); }
};

struct PlayerSharedRooms : IPlayerSharedComponent {
    FIELDS((UnlockedRooms, List<int32_t>), (NewRooms, List<int32_t>), (LastUnlockedRoomId, int32_t))
    PlayerSharedRooms() { StartEmpty(UnlockedRooms, NewRooms); }
};

// The amounts are unsigned: taking 5 from 3 would wrap to a huge number, so compare before
// subtracting.
struct PlayerSharedWallet : IPlayerSharedComponent {
    FIELDS((Gold, uint64_t), (Silver, uint64_t))
};

struct PlayerSharedState : IPlayerSharedComponent {
    FIELDS((LogicState, PlayerLogicState))
};

// No constructor creates the seasons, so test each before use.
struct PlayerSharedRewardLine : IPlayerSharedComponent {
    FIELDS((CurrentSeason, Ref<RewardLine::SeasonVersion>), (PreviousSeason, Ref<RewardLine::SeasonVersion>))
};

// GetRunningOffer relies on a list without null entries.
struct PlayerSharedSpecialOffers : IPlayerSharedComponent {
    FIELDS((Running, List<Ref<Entities::SpecialOfferGroupEntity>>), (LastOfferId, Text), (PlayerTier, int32_t),
           (TierLetters, Text), (RecommendedSeasonPassInAppType, RewardLine::Template::SeasonPassInAppType))
    PlayerSharedSpecialOffers() { StartEmpty(Running); }

    /// The running offer of that id, else the first that runs, or none.
    Ref<Entities::SpecialOfferGroupEntity> GetRunningOffer(const Text& id) const;
};

// As with the seasons, neither league is created here.
struct PlayerSharedLeagues : IPlayerSharedComponent {
    FIELDS((CurrentLeagueInfo, Ref<Leagues::LeagueInfo>), (PreviousLeagueInfo, Ref<Leagues::LeagueInfo>))
};

struct PlayerSharedFeed : IPlayerSharedComponent {
    FIELDS((ProfileViews, int64_t))
};

// Unlike the quests, this list is not started empty.
struct PlayerSharedPlacements : IPlayerSharedComponent {
    FIELDS((Placements, List<Ref<Messages::Placements::Placement>>))
};

// Items is not started empty here either.
struct PlayerSharedAdRewardLine : IPlayerSharedComponent {
    FIELDS((Items, List<Ref<AdRewardLine::AdRewardLineItem>>), (ExpireTimestamp, int32_t), (AdsViewed, int32_t))
};

// The extra chest is kept apart from the list, so a walk over Chests does not meet it.
struct PlayerSharedWinChests : IPlayerSharedComponent {
    FIELDS((ExtraWinChest, Ref<Models::ExtraWinChest>), (Chests, List<Ref<WinChest>>))
};

}    // namespace Shared::Messages::Models
