/*
 * Registers the console messages that shift offer, season and free spin state, gathered from three
 * namespaces.
 */
#include "model/economy/economy_cheats.h"

using namespace Shared::Messages;
using namespace Shared::Messages::RewardLine;
using namespace Shared::Messages::SpecialOffer;
using namespace Shared::Messages::WheelOfFortune::Requests;
// The requests also derive from ICheatRequest, but this list names only BaseRequest as their base.
RECORDS((CheatDateOfJoinRequest, BaseRequest), (CheatDateOfJoinResponse, BaseResponse),
        (CheatLastOfferTimerRequest, BaseRequest), (CheatLastOfferTimerResponse, BaseResponse),
        (CheatAfterBuyOfferRequest, BaseRequest), (CheatAfterBuyOfferResponse, DeltaResponse),
        (CheatRewardLineSeasonRequest, BaseRequest), (CheatRewardLineSeasonResponse, DeltaResponse),
        (CheatSkipFreeSpinTimerRequest, BaseRequest), (CheatSkipFreeSpinTimerResponse, DeltaResponse))
