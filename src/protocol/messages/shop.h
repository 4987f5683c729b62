#pragma once

#include "model/economy/placement_templates.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Configs {
struct CardShop3Offers;
struct ChestShop3;
struct GoldShop6;
struct SilverShop6;
}    // namespace Shared::Messages::Configs
namespace Shared::Messages::Entities {
struct BaseEntity;
struct ShopItem;
}    // namespace Shared::Messages::Entities

/// What the server offers this player. The client reads the chests, the gold and the silver.
struct PlayerShop : Record {
    FIELDS((Shop, List<Ref<Shared::Messages::Entities::ShopItem>>),
           (CardsShop, List<Ref<Shared::Messages::Configs::CardShop3Offers>>),
           (ChestShop, Ref<Shared::Messages::Configs::ChestShop3>),
           (GoldShop, Ref<Shared::Messages::Configs::GoldShop6>),
           (SilverShop, Ref<Shared::Messages::Configs::SilverShop6>))
    PlayerShop();    // every part is there, and empty
};

struct GetPlayerShopRequest : Shared::Messages::BaseRequest {};

namespace Shared::Messages {

struct GetPlayerShopResponse : BaseResponse {
    FIELDS((ShopData, Ref<PlayerShop>))
};

/// Buys the silver that is missing; the server names the price.
struct BuySilverForGoldRequest : BaseRequest {
    FIELDS((RequiredSilver, std::uint64_t))
};
struct BuySilverForGoldResponse : DeltaResponse {};

/// The store's recommended cards have expired.
struct CheckRecommendationsRequest : BaseRequest {};
struct CheckRecommendationsResponse : DeltaResponse {};

/// The server has paid out a rewarded advertisement.
struct AdPlacementRewardReceivedResponse : DeltaResponse {
    FIELDS((PlacementId, Placements::Configs::PlacementId), (EntityId, Text), (Reward, Ref<Entities::BaseEntity>))
    std::string ToString() const override;
};

}    // namespace Shared::Messages
