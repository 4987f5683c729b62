#pragma once

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

namespace Shared::Messages::Models {

/// The player card: what opponents, leagues and the journal see of a player.
struct ShortPlayerData : Record {
    struct PlayerRackspotState;
    struct PlayerInventoryState;
    struct ShortPlayerDataStat;

    BY_POSITION FIELDS((PlayerId, Text), (Nick, Text), (Rating, int32_t), (Rackspot, Ref<PlayerRackspotState>),
                       (Avatar, Text), (EquipRate, uint64_t), (Stat, Ref<ShortPlayerDataStat>),
                       (Inventory, Ref<PlayerInventoryState>), (Charisma, double), (CurrentLeagueId, Text),
                       (ProfileViews, int64_t))
    ShortPlayerData();
};

/// The balls that a player brings into a match.
struct ShortPlayerData::PlayerRackspotState : Record {
    struct MatchBallState : Record {
        BY_POSITION FIELDS((BallTemplateId, Text), (Level, int32_t))
    };

    BY_POSITION FIELDS((BallsState, List<Ref<MatchBallState>>),    // the first three are offered for a throw
                       (InitialBallsState, List<Text>))            // template ids in starting order
    PlayerRackspotState() { StartEmpty(BallsState, InitialBallsState); }
};

struct ShortPlayerData::PlayerInventoryState : Record {
    struct InventoryEntryState : Record {
        BY_POSITION FIELDS((TemplateId, Text), (Level, int32_t))
    };

    BY_POSITION FIELDS((InventoryState, List<Ref<InventoryEntryState>>))
    PlayerInventoryState() { StartEmpty(InventoryState); }
};

struct ShortPlayerData::ShortPlayerDataStat : Record {
    BY_POSITION FIELDS((TotalSilverEarned, uint64_t), (TotalFollowers, uint64_t), (TotalMatches, uint32_t),
                       (TotalWins, uint32_t), (WinRate, float), (IdealMatches, uint32_t), (TotalStrikes, uint64_t),
                       (TotalSpares, uint64_t), (LongestWinStreak, uint32_t), (DownedPins, int64_t),
                       (EarnedCommonItems, uint16_t), (EarnedRareItems, uint16_t), (EarnedEpicItems, uint16_t),
                       (Followers, int64_t))
};

/// A player's balls in the order in which one viewer sees them rotate.
struct PlayerBallsData : Record {
    BY_POSITION FIELDS((PlayerID, Text), (State, List<Ref<ShortPlayerData::PlayerRackspotState::MatchBallState>>))
};

}    // namespace Shared::Messages::Models
