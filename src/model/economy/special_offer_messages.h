#pragma once

#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {
struct OneTimeOffer;
}

namespace Shared::Messages::Inventory {

struct GetCurrentOneTimeOfferRequest : BaseRequest {};
struct GetCurrentOneTimeOfferResponse : BaseResponse {
    FIELDS((OneTimeOffer, Ref<Entities::OneTimeOffer>))    // absent: there is none
};

/// Asks the server to start and end the player's running offers as their times have come.
struct UpdateSpecialOffersRequest : BaseRequest {};
struct UpdateSpecialOffersResponse : DeltaResponse {};

}    // namespace Shared::Messages::Inventory
