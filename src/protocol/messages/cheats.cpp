/*
 * Lists the developer cheat requests and their answers as records, each beside its message base.
 */
#include "protocol/messages/cheats.h"

using namespace Shared::Messages;
// Each entry's base must match the struct's declaration. CheatSpecialOffersTierResponse is the one
// answer here under BaseResponse: it carries its own ChangedComponents and returns them through
// GetChangedComponents, where the others derive from DeltaResponse.
RECORDS((CheatRatingRequest, BaseRequest), (CheatRatingResponse, DeltaResponse), (CheatSilverRequest, BaseRequest),
        (CheatSilverResponse, DeltaResponse), (CheatGoldRequest, BaseRequest), (CheatGoldResponse, DeltaResponse),
        (CheatFamePointsRequest, BaseRequest), (CheatFamePointsResponse, DeltaResponse),
        (CheatFollowersRequest, BaseRequest), (CheatFollowersResponse, DeltaResponse),
        (CheatWinChestRequest, BaseRequest), (CheatWinChestResponse, DeltaResponse),
        (CheatRewardPointsRequest, BaseRequest), (CheatRewardPointsResponse, DeltaResponse),
        (CheatSpecialOffersTierRequest, BaseRequest), (CheatSpecialOffersTierResponse, BaseResponse),
        (CheatRecommendationsTimerRequest, BaseRequest), (CheatRecommendationsTimerResponse, DeltaResponse),
        (CheatQuestsExpireRequest, BaseRequest), (CheatQuestsExpireResponse, DeltaResponse),
        (CheatRandomizeProfileRequest, BaseRequest), (CheatRandomizeProfileResponse, DeltaResponse))
