/*
 * Registers the messages that fetch the current one-time offer and update the running special
 * offers.
 */
#include "model/economy/special_offer_messages.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Inventory;
RECORDS((GetCurrentOneTimeOfferRequest, BaseRequest), (GetCurrentOneTimeOfferResponse, BaseResponse),
        (UpdateSpecialOffersRequest, BaseRequest), (UpdateSpecialOffersResponse, DeltaResponse))
