#include "protocol/messages/cheats.h"

using namespace Shared::Messages;
RECORDS((CheatRatingRequest, BaseRequest), (CheatRatingResponse, BaseResponse), (CheatSilverRequest, BaseRequest),
        (CheatSilverResponse, BaseResponse), (CheatGoldRequest, BaseRequest), (CheatGoldResponse, BaseResponse),
        (CheatFamePointsRequest, BaseRequest), (CheatFamePointsResponse, BaseResponse),
        (CheatFollowersRequest, BaseRequest), (CheatFollowersResponse, BaseResponse),
        (CheatWinChestRequest, BaseRequest), (CheatWinChestResponse, BaseResponse),
        (CheatRewardPointsRequest, BaseRequest), (CheatRewardPointsResponse, BaseResponse),
        (CheatSpecialOffersTierRequest, BaseRequest), (CheatSpecialOffersTierResponse, BaseResponse),
        (CheatRecommendationsTimerRequest, BaseRequest), (CheatRecommendationsTimerResponse, BaseResponse),
        (CheatQuestsExpireRequest, BaseRequest), (CheatQuestsExpireResponse, BaseResponse),
        (CheatRandomizeProfileRequest, BaseRequest), (CheatRandomizeProfileResponse, BaseResponse))
