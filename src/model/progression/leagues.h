#pragma once

#include "model/progression/league_version.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Models {
struct ShortPlayerData;
}

namespace Kesh::Pylk::Leagues::Contract::Requests {

/// What a league season has earned the player.
struct LeagueReward : Record {
    FIELDS((Id, Text), (Claimed, bool))
    LeagueReward() = default;
    LeagueReward(Text rewardId, bool rewardClaimed);

    static Ref<LeagueReward> CreateEmptyReward() { return Make<LeagueReward>(); }
};

}    // namespace Kesh::Pylk::Leagues::Contract::Requests

/// Seasonal tables of players, ranked by the silver they collect. The server keeps them.
namespace Shared::Messages::Leagues {

ENUM(RatingKind, int32_t, Current, Previous)

/// The player's state in one season.
struct LeagueInfo : Record {
    FIELDS((LeagueId, Text), (Place, int32_t), (SoftCount, int64_t),
           (Reward, Ref<Kesh::Pylk::Leagues::Contract::Requests::LeagueReward>), (VersionInfo, Ref<LeagueVersionInfo>))
};

/// One row of a league table.
struct RatingSlot : Record {
    FIELDS((Profile, Ref<Models::ShortPlayerData>), (SoftCount, int64_t))
};

struct GetRatingRequest : BaseRequest {
    FIELDS((RatingKind, Leagues::RatingKind), (Page, int32_t), (PageSize, int32_t))
};
struct GetRatingResponse : BaseResponse {
    FIELDS((Slots, List<Ref<RatingSlot>>), (Page, int32_t))    // first place first
};

/// Claims the result of the finished season.
struct PromoteLeagueRequest : BaseRequest {};
struct PromoteLeagueResponse : DeltaResponse {
    FIELDS((Rewards, List<Ref<Entities::BaseEntity>>))
};

struct SetLeagueCheatRequest : BaseRequest, ICheatRequest {
    FIELDS((LeagueId, Text))
};
struct SetLeagueCheatResponse : BaseResponse {};

struct AddLeagueSoftCheatRequest : BaseRequest, ICheatRequest {
    FIELDS((SoftCount, int32_t))
};
struct AddLeagueSoftCheatResponse : DeltaResponse {};

}    // namespace Shared::Messages::Leagues
