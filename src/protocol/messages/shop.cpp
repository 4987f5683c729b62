/*
 * Builds a shop whose parts all exist from the start, gives the advertisement reward response its
 * text form, and lists the message records, each followed by its base where one is named.
 */
#include "protocol/messages/shop.h"

#include "engine/core/log.h"
#include "engine/core/start_empty.h"
#include "model/configs/meta/store.h"

PlayerShop::PlayerShop() {
    StartEmpty(Shop, CardsShop);
    // The header only forward-declares these three types; creating them needs their full
    // definitions.
    ChestShop = Make<Shared::Messages::Configs::ChestShop3>();
    GoldShop = Make<Shared::Messages::Configs::GoldShop6>();
    SilverShop = Make<Shared::Messages::Configs::SilverShop6>();
}

namespace Shared::Messages {

std::string AdPlacementRewardReceivedResponse::ToString() const {
    return Engine::Join("AdPlacementRewardReceivedResponse: ", PlacementId, "-", EntityId);
}

}    // namespace Shared::Messages

using namespace Shared::Messages;
RECORDS((PlayerShop), (GetPlayerShopRequest, BaseRequest), (GetPlayerShopResponse, BaseResponse),
        (BuySilverForGoldRequest, BaseRequest), (BuySilverForGoldResponse, DeltaResponse),
        (CheckRecommendationsRequest, BaseRequest), (CheckRecommendationsResponse, DeltaResponse),
        (AdPlacementRewardReceivedResponse, DeltaResponse))
