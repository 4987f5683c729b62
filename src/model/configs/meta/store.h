#pragma once

#include <optional>
#include <set>

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"
#include "model/entities/offers.h"

namespace Shared::Messages::Configs {

using Entities::ShopItem;

// The digits in these names say how many entries a shelf shows; lists may be longer.

struct ChestShop3 : Record {
    FIELDS((RoomTypeId, int32_t), (Chests, List<Ref<ShopItem>>))    // chests or chest groups
    ChestShop3() {
        RoomTypeId = -1;
        StartEmpty(Chests);
    }
};

struct CardShop3 : Record {
    FIELDS((Cards, List<Ref<ShopItem>>))
    CardShop3() { StartEmpty(Cards); }
};

struct CardOffer : Record {
    FIELDS((Item, Ref<ShopItem>), (Count, int32_t))
};

struct CardShop3Offers : Record {
    FIELDS((Cards, List<Ref<CardOffer>>), (Count, int32_t))
    CardShop3Offers() { StartEmpty(Cards); }
};

struct SilverShop6 : Record {
    FIELDS((SilverPacks, List<Ref<ShopItem>>))
    SilverShop6() { StartEmpty(SilverPacks); }
};

/// A gold pack that the platform's store sells.
struct AppStoreShopItem : Record {
    FIELDS((AppStoreId, Text), (TemplateId, Text), (Order, uint32_t))
    AppStoreShopItem() { StartEmpty(AppStoreId, TemplateId); }
};

struct GoldShop6 : Record {
    FIELDS((GoldPacks, List<Ref<AppStoreShopItem>>))
    GoldShop6() { StartEmpty(GoldPacks); }
};

struct ShopItemsConfig : BaseConfig {
    FIELDS((Shop, List<Ref<ShopItem>>), (CardsShop, List<Ref<CardShop3>>), (ChestShop, List<Ref<ChestShop3>>),
           (GoldShop, Ref<GoldShop6>), (SilverShop, Ref<SilverShop6>))
    ShopItemsConfig() {
        StartEmpty(Shop, CardsShop, ChestShop);
        GoldShop = Make<GoldShop6>();
        SilverShop = Make<SilverShop6>();
    }
};

/// Silver for one gold, for amounts from Min to Max.
struct SilverForGoldRate : Record {
    FIELDS((Min, uint64_t), (Max, uint64_t), (Rate, uint32_t))
};

struct BuySilverForGoldConfig : BaseConfig {
    FIELDS((Rates, List<Ref<SilverForGoldRate>>))
    BuySilverForGoldConfig() { StartEmpty(Rates); }

    uint32_t GetRateForSilver(uint64_t silver) const;    // 0 when no band holds the amount
    /// Rounded down, but at least 1. Throws at rate 0: ask before whether there is a rate.
    uint64_t GetGoldForSilver(uint32_t rate, uint64_t requiredSilver) const;
};

struct BundleCost : Record {
    FIELDS((Id, Text), (Cost, uint64_t))
};

struct BundleCostsConfig : BaseConfig {
    FIELDS((BundleCosts, List<Ref<BundleCost>>))
    BundleCostsConfig() { StartEmpty(BundleCosts); }

    std::optional<uint64_t> GetBundleCost(const Text& bundleId) const;
};

/// An offer of the platform's store that also switches advertisements off.
struct BundleDescription : Record {
    FIELDS((Id, Text))
};

struct NoAdBundlesConfig : BaseConfig {
    FIELDS((Bundles, List<Ref<BundleDescription>>))
    NoAdBundlesConfig() { StartEmpty(Bundles); }

    void BuildCache();

    std::optional<std::set<std::string>> BundlesCache;    // ids; none until built
};

struct BuyInReturnItem : Record {
    FIELDS((RoomId, int32_t), (ReturnValue, uint64_t))
};

/// The silver that a player can get back after a defeat, by room.
struct BuyInReturnConfig : BaseConfig {
    FIELDS((BuyInReturnItems, List<Ref<BuyInReturnItem>>))
    BuyInReturnConfig() { StartEmpty(BuyInReturnItems); }

    uint64_t GetBuyInReturn(int32_t roomId) const;    // throws for a room that is not listed
};

struct RemoveAdInApp : Record {
    FIELDS((Id, Text), (GoldAmount, uint32_t))
};

}    // namespace Shared::Messages::Configs
