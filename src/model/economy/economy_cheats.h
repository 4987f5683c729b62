#pragma once

#include "protocol/envelope/base_message.h"

/// Requests of the developer console that move economy state which otherwise waits for time or money.
namespace Shared::Messages::SpecialOffer {

struct CheatDateOfJoinRequest : BaseRequest, ICheatRequest {
    FIELDS_LAST((Timestamp, int32_t))
};
struct CheatDateOfJoinResponse : BaseResponse {
    FIELDS_LAST((Timestamp, int32_t))
};

struct CheatLastOfferTimerRequest : BaseRequest, ICheatRequest {
    FIELDS((Timestamp, int32_t))
};
struct CheatLastOfferTimerResponse : BaseResponse {};

/// Reports a purchase of this price, so that the server picks the offer that follows it.
struct CheatAfterBuyOfferRequest : BaseRequest, ICheatRequest {
    FIELDS((PaymentAmount, int32_t))
};
struct CheatAfterBuyOfferResponse : DeltaResponse {};

}    // namespace Shared::Messages::SpecialOffer

namespace Shared::Messages::RewardLine {

struct CheatRewardLineSeasonRequest : BaseRequest, ICheatRequest {
    FIELDS((SeasonId, Text))
};
struct CheatRewardLineSeasonResponse : DeltaResponse {};

}    // namespace Shared::Messages::RewardLine

namespace Shared::Messages::WheelOfFortune::Requests {

struct CheatSkipFreeSpinTimerRequest : BaseRequest, ICheatRequest {};
struct CheatSkipFreeSpinTimerResponse : DeltaResponse {};

}    // namespace Shared::Messages::WheelOfFortune::Requests
