/*
 * Answers questions about prices and returns from the configured lists. To price silver, a caller
 * first gets the rate from GetRateForSilver and then passes it to GetGoldForSilver, which does not
 * look at the bands itself. A missing row shows in a different way for each question: rate 0, an
 * empty optional or an Error.
 */
#include "model/configs/meta/store.h"

#include <algorithm>

#include "model/configs/find.h"

namespace Shared::Messages::Configs {

uint32_t BuySilverForGoldConfig::GetRateForSilver(uint64_t silver) const {
    for (const auto& band : Rates) {
        // Both ends belong to the band, and the first match in list order wins. With 1 to 100 at
        // rate 10 and 100 to 500 at rate 12, an amount of 100 gets 10.
        if (band->Min <= silver && silver <= band->Max) return band->Rate;
    }
    return 0;
}

uint64_t BuySilverForGoldConfig::GetGoldForSilver(uint32_t rate, uint64_t requiredSilver) const {
    if (rate == 0) throw Error(Join("there is no gold price for ", requiredSilver, " silver"));
    // Whole-number division drops the rest: at rate 100, 250 silver cost 2 gold. 50 silver would
    // come to 0 and are raised to 1, and so is a request for 0 silver.
    return std::max<uint64_t>(1, requiredSilver / rate);
}

std::optional<uint64_t> BundleCostsConfig::GetBundleCost(const Text& bundleId) const {
    const auto bundle = FindRow(BundleCosts, &BundleCost::Id, bundleId);
    // The optional keeps a listed bundle with cost 0 apart from one that is not listed.
    return bundle ? std::optional(bundle->Cost) : std::nullopt;
}

void NoAdBundlesConfig::BuildCache() {
    // The set is built aside and moved in at the end, so a repeated call replaces the old ids
    // instead of adding to them. Equal ids merge into one without an error.
    std::set<std::string> ids;
    for (const auto& bundle : Bundles) ids.insert(bundle->Id.OrEmpty());
    BundlesCache = std::move(ids);
}

uint64_t BuyInReturnConfig::GetBuyInReturn(int32_t roomId) const {
    const auto item = FindRow(BuyInReturnItems, &BuyInReturnItem::RoomId, roomId);
    // A room without a row is an error, whereas a listed room with ReturnValue 0 simply returns 0.
    if (!item) throw Error(Join("room ", roomId, " returns no silver"));
    return item->ReturnValue;
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((ChestShop3), (CardShop3), (CardOffer), (CardShop3Offers), (SilverShop6), (AppStoreShopItem), (GoldShop6),
        (ShopItemsConfig, BaseConfig), (SilverForGoldRate), (BuySilverForGoldConfig, BaseConfig), (BundleCost),
        (BundleCostsConfig, BaseConfig), (BundleDescription), (NoAdBundlesConfig, BaseConfig), (BuyInReturnItem),
        (BuyInReturnConfig, BaseConfig), (RemoveAdInApp))
