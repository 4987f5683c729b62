/*
 * Builds a league reward and registers the league records, with the base type of those requests
 * and responses that have one.
 */
#include "model/progression/leagues.h"

namespace Kesh::Pylk::Leagues::Contract::Requests {

// The id is taken by value and moved on, so the caller's own text is left alone.
LeagueReward::LeagueReward(Text rewardId, bool rewardClaimed) {
    Id = std::move(rewardId);
    Claimed = rewardClaimed;
}

}    // namespace Kesh::Pylk::Leagues::Contract::Requests

using namespace Kesh::Pylk::Leagues::Contract::Requests;
using namespace Shared::Messages;
using namespace Shared::Messages::Leagues;
RECORDS((LeagueReward), (LeagueInfo), (RatingSlot), (GetRatingRequest, BaseRequest), (GetRatingResponse, BaseResponse),
        (PromoteLeagueRequest, BaseRequest), (PromoteLeagueResponse, DeltaResponse),
        (SetLeagueCheatRequest, BaseRequest), (SetLeagueCheatResponse, BaseResponse),
        (AddLeagueSoftCheatRequest, BaseRequest), (AddLeagueSoftCheatResponse, DeltaResponse))
