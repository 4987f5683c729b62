#pragma once

#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Models {
struct MatchRewardsData;
struct OpponentRewardsData;
struct PlayerSharedModel;
}    // namespace Shared::Messages::Models

namespace Shared::Messages {

/// The player's move in the league's chart, in places counted from 1.
struct LeagueChanges : Record {
    FIELDS((LastChartPosition, std::int32_t), (CurrentChartPosition, std::int32_t), (TotalEarned, std::int64_t))
};

/// The server closes a match for the player who receives this.
struct MatchCompleted : BaseResponse {
    ENUM_MEMBER(CompletedState, std::int32_t, Draw = -1, Win, Loose)

    FIELDS((MatchId, Guid), (RoomUid, Text), (RoomTypeId, std::int32_t), (State, CompletedState),
           (Rewards, Ref<Models::MatchRewardsData>),
           (Player, Ref<Models::PlayerSharedModel>),    // takes the place of the player's model
           (OpponentId, Text), (Opponent, Ref<Models::OpponentRewardsData>),
           // The player's figures in this match.
           (Score, std::int32_t), (FamePoint, std::int32_t), (Strikes, std::int32_t), (Spares, std::int32_t),
           (Splits, std::int32_t), (TotalThrows, std::int32_t), (PerfectThrows, std::int32_t),
           (PinsDowned, std::int32_t), (Frames, std::int32_t), (Followers, std::int32_t), (UsedBalls, List<Text>),
           (MatchLeaved, bool), (WinChest, Text),    // template of the chest won; blank: none
           (WinChestInventoryId, Text), (PinLayout, Text), (LeagueChanges, Ref<Messages::LeagueChanges>),
           (SequenceId, Text))    // of the pin layouts that were played on
    std::string ToString() const override;
};

}    // namespace Shared::Messages
