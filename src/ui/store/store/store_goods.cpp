#include "ui/store/store/store_goods.h"

#include "foundation/util/time_helper.h"
#include "integrations/ad_integration.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/ad_placements.h"
#include "model/configs/meta/store.h"
#include "model/economy/card_recommendations.h"
#include "model/economy/placements.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"
#include "modules/shop_module.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "player_rules/purchases.h"
#include "protocol/messages/shop.h"
#include "ui/store/chests/won_things.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Entities::Templates;
using Client::Services;
using Placements::Placement;
using Placements::Configs::PlacementId;
using Shared::Messages::CardRecommendations::RotationEntity;
using Shared::Messages::Entities::ShopItem;

namespace UISystem {

namespace {

/// Gold counts where both prices are set.
Ref<ItemCardData::BuyData> TermsOf(const ShopItem& item) {
    const auto terms = Make<ItemCardData::BuyData>();
    const bool isGold = item.GoldCost != 0;
    terms->CurrencyType = isGold ? CurrencyType::Gold : CurrencyType::Silver;
    terms->Price = float(isGold ? item.GoldCost : item.SilverCost);
    return terms;
}

std::int32_t RoomOf(const Services& services, const ChestVisualTemplate& look) {
    const auto& chests = services.Shop->Shop()->ChestShop;
    return look.RoomNumberDisplay && chests ? chests->RoomTypeId : -1;
}

Ref<ItemCardData> MakeChest(const Services& services, const Ref<BaseEntityTemplate>& chest,
                            const Ref<ItemCardData::BuyData>& terms) {
    const Text id = services.Templates->GetChestFromGroup(chest->Id, services.Player->LastUnlockerRoomId.Get());
    const auto look = services.Templates->GetVisualChestData(id);
    const auto item = Make<ItemCardData>(chest, nullptr, look ? look->Icon : chest->Icon, false, false, terms);
    item->Name = look ? look->Name : chest->Name;
    if (look) item->AppearanceRoomId = RoomOf(services, *look);
    return item;
}

Ref<ItemCardData> MakePack(const Ref<BaseEntityTemplate>& pack, const Ref<ItemCardData::BuyData>& terms) {
    const auto silver = pack.As<SilverPackTemplate>();
    const auto gold = pack.As<GoldPackTemplate>();
    terms->RewardCurrencyType = silver ? CurrencyType::Silver : gold ? CurrencyType::Gold : CurrencyType::None;
    terms->Count = std::int32_t(silver ? silver->SilverAmount : gold ? gold->GoldAmount : 1);
    const auto item = Make<ItemCardData>(pack, nullptr, pack->Icon, false, false, terms);
    item->Name = pack->Name;
    return item;
}

}    // namespace

Goods ChestsForSale(const Services& services) {
    Goods goods;
    const auto& shop = services.Shop->Shop();
    if (!shop || !shop->ChestShop) return goods;
    for (const auto& line : Configs::SortedBy(shop->ChestShop->Chests, &ShopItem::Order))
        if (const auto chest = services.Templates->GetTemplateById(line->TemplateId))
            goods.push_back(MakeChest(services, chest, TermsOf(*line)));
    return goods;
}

Goods SilverForSale(const Services& services) {
    Goods goods;
    const auto& shop = services.Shop->Shop();
    if (!shop || !shop->SilverShop) return goods;
    for (const auto& line : Configs::SortedBy(shop->SilverShop->SilverPacks, &ShopItem::Order))
        if (const auto pack = services.Templates->GetTemplateById(line->TemplateId))
            goods.push_back(MakePack(pack, TermsOf(*line)));
    return goods;
}

Ref<ItemCardData::BuyData> TermsInStore(const Services& services, const Text& id) {
    for (const Goods& shelf : {ChestsForSale(services), SilverForSale(services)})
        for (const auto& item : shelf)
            if (item->Id() == id) return item->ItemBuyData;
    return nullptr;
}

Ref<ItemCardData::BuyData> TermsOf(const RotationEntity& offer, const ItemCardData& item) {
    const auto owned = item.Entity.As<Entities::BaseUpgradeableEntity>();
    const auto levels = item.Template.As<IUpgradeableEntityTemplate>();
    const bool isOfUse = !owned || !levels || !PlayerRules::HasAllCards(*owned, *levels);
    const auto terms = Make<ItemCardData::BuyData>();
    terms->CurrencyType = CurrencyType::Gold;
    terms->Price = float(offer.GoldCost);
    terms->Count = isOfUse ? offer.Count : 0;
    return terms;
}

Goods CardsForSale(const Services& services) {
    Goods goods;
    const auto recommended = services.Player->CardRecommendations.Get();
    if (!recommended) return goods;
    for (const auto& offer : recommended->CurrentRotation.OrEmpty()) {
        const auto itemTemplate = services.Templates->GetTemplateById(offer->EntityId);
        if (!itemTemplate) continue;
        const auto item = MakeCard(services, itemTemplate, false);
        item->ItemBuyData = TermsOf(*offer, *item);
        goods.push_back(item);
    }
    return goods;
}

std::vector<ShopAdCardData> FreeItems(const Services& services) {
    constexpr PlacementId Shelf[] = {PlacementId::ShopFreeChest, PlacementId::ShopSoft, PlacementId::ShopHard};
    std::vector<ShopAdCardData> items;
    const auto config = Client::ConfigLocator::GetTypedConfig<Configs::AdPlacementsConfig>();
    if (!config || !services.Shop->Shop()) return items;
    const auto counters = services.Player->AdPlacements.Get();
    for (const PlacementId id : Shelf) {
        const auto place =
            Configs::FindRow(config->PlacementTemplates, &Placements::Configs::PlacementTemplate::Id, id);
        const auto reward = place ? services.Templates->GetTemplateById(place->RewardEntityId) : nullptr;
        if (!reward) continue;
        const auto counter = counters ? Configs::FindRow(counters->Placements.OrEmpty(), &Placement::Id, id) : nullptr;
        ShopAdCardData free{.Placement = id};
        const auto terms = Make<ItemCardData::BuyData>();
        const bool isChest = reward.As<ChestTemplate>() || reward.As<ChestGroupTemplate>();
        free.Item = isChest ? MakeChest(services, reward, terms) : MakePack(reward, terms);
        if (isChest && counter) free.SecondsToWait = counter->NextCooldown - TimeHelper::UnixNow();
        free.IsAvailable = (!counter || counter->HasShowsLeft()) && services.Ads && services.Ads->IsRewardAvalible(id);
        items.push_back(free);
    }
    return items;
}

}    // namespace UISystem
