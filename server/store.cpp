// What the player can buy or win at the wheel.

#include "server/store.h"

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/meta/seasons.h"
#include "model/configs/meta/store.h"
#include "model/configs/template_configs.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/card_recommendations.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/entities/entity_template.h"
#include "protocol/messages/shop.h"
#include "server/inventory.h"
#include "server/progress.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::CardRecommendations;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::WheelOfFortune;
using namespace Shared::Messages::WheelOfFortune::Requests;

namespace Server {
namespace {

constexpr int WheelSegments = 10;

Ref<Configs::ChestShop3> ChestShopFor(const World& world, Player& player) {
    const auto& shops = world.Get<Configs::ShopItemsConfig>().ChestShop;
    const auto found =
        Configs::FindRow(shops, &Configs::ChestShop3::RoomTypeId, player.Get<PlayerSharedRooms>().LastUnlockedRoomId);
    return found ? found : Make<Configs::ChestShop3>();
}

Ref<GetPlayerShopResponse> Respond(Exchange& exchange, const GetPlayerShopRequest&) {
    const auto& config = exchange.World.Get<Configs::ShopItemsConfig>();
    auto answer = Make<GetPlayerShopResponse>();
    answer->ShopData = Make<PlayerShop>();
    answer->ShopData->Shop = config.Shop;
    answer->ShopData->ChestShop = ChestShopFor(exchange.World, exchange.Player);
    answer->ShopData->GoldShop = config.GoldShop;
    answer->ShopData->SilverShop = config.SilverShop;
    return answer;
}

/// The price of one, wherever the store offers it. What is not for sale is refused, or free for developers.
Price PriceOf(const World& world, Player& player, const Text& id) {
    const auto& config = world.Get<Configs::ShopItemsConfig>();
    std::vector<const List<Ref<Entities::ShopItem>>*> shelves = {&config.Shop, &config.SilverShop->SilverPacks};
    for (const auto& cards : config.CardsShop) shelves.push_back(&cards->Cards);
    const auto chests = ChestShopFor(world, player);
    shelves.push_back(&chests->Chests);
    for (const auto* shelf : shelves) {
        const auto item = Configs::FindRow(*shelf, &Entities::ShopItem::TemplateId, id);
        if (item) return item->GoldCost != 0 ? Price{.Gold = item->GoldCost} : Price{.Silver = item->SilverCost};
    }
    const auto& recommended = player.Get<PlayerSharedRecommendations>().CurrentRotation;
    const bool isSoldOut = bool(Configs::FindRow(recommended, &RotationEntity::EntityId, id));
    const bool isDeveloper = player.Get<PlayerSharedInfo>().ProfileMode == ProfileMode::Debug;
    Require(isDeveloper && !isSoldOut && !id.IsBlank(), ErrorType::EntityNotFound, "that is not for sale");
    return {};
}

Ref<PurchaseItemResponse> Respond(Exchange& exchange, const PurchaseItemRequest& request) {
    auto& [world, player, pushes] = exchange;
    const auto recommended = Configs::FindRow(player.Get<PlayerSharedRecommendations>().CurrentRotation,
                                              &RotationEntity::EntityId, request.ShopItemId);
    if (recommended && recommended->Count >= static_cast<std::int32_t>(request.Count)) {
        Require(CanGrow(world, player, request.ShopItemId), ErrorType::FullyUpgraded,
                "the player has all of its cards");
        Pay(world, player, {.Gold = recommended->GoldCost * request.Count});
        recommended->Count -= static_cast<std::int32_t>(request.Count);
    } else {
        const Price price = PriceOf(world, player, request.ShopItemId);
        Pay(world, player, {.Gold = price.Gold * request.Count, .Silver = price.Silver * request.Count});
    }
    auto answer = Make<PurchaseItemResponse>();
    answer->Entity = Give(world, player, request.ShopItemId, request.Count);
    return answer;
}

Ref<BuySilverForGoldResponse> Respond(Exchange& exchange, const BuySilverForGoldRequest& request) {
    auto& [world, player, pushes] = exchange;
    const auto& config = world.Get<Configs::BuySilverForGoldConfig>();
    const std::uint32_t rate = config.GetRateForSilver(request.RequiredSilver);
    Require(rate > 0 && request.RequiredSilver > 0, ErrorType::BadConfig, "so much silver is not for sale");
    Pay(world, player, {.Gold = config.GetGoldForSilver(rate, request.RequiredSilver)});
    FillPurse(player, {.Silver = request.RequiredSilver});
    return Make<BuySilverForGoldResponse>();
}

Ref<CheckRecommendationsResponse> Respond(Exchange&, const CheckRecommendationsRequest&) {
    return Make<CheckRecommendationsResponse>();    // they are renewed before every answer
}

// ---- The wheel ----

/// A ticket that was paid for comes first: its wheel is the one on the player's screen.
SpinnerType SpinnerFor(Player& player) {
    const auto& tickets = player.Get<PlayerSharedWheelOfFortuneTickets>();
    const bool isFree = tickets.PaidTicket->Count == 0 && tickets.FreeTicket->Count > 0;
    return isFree ? SpinnerType::Free : SpinnerType::Paid;
}

/// Draws what the segments hold. Groups become their chest or pack, so that the client recognises what it wins.
void FillWheel(World& world, Player& player) {
    const SpinnerType type = SpinnerFor(player);
    if (player.WheelType == type && !player.WheelItems.IsBlank()) return;
    const auto& config = world.Get<WheelOfFortune::Config::WheelOfFortuneConfig>();
    const auto& spinner = type == SpinnerType::Free ? *config.FreeSpinner : *config.PaidSpinner;
    const std::int32_t room = player.Get<PlayerSharedRooms>().LastUnlockedRoomId;
    const auto& table = spinner.GetDropTableByRoom(room);
    Require(!table.IsBlank(), ErrorType::BadConfig, "the wheel is empty");

    std::vector<double> weights;
    for (const auto& row : table) weights.push_back(row->Weight);
    std::discrete_distribution<std::size_t> draw(weights.begin(), weights.end());
    player.WheelType = type;
    player.WheelItems = List<Text>::Empty();
    for (int i = 0; i < WheelSegments; ++i) {
        Text id = table[draw(world.Random)]->EntityId;
        Text single;
        if (Configs::ChestGroupTemplateConfig::TryGetChestNormalizedTemplate(id, room, world.Templates, single) ||
            Configs::CardPackGroupTemplateConfig::TryGetCardPackNormalizedTemplate(id, room, world.Templates, single))
            id = single;
        player.WheelItems.Add(id);
    }
}

Ref<GetSpinnerItemsResponse> Respond(Exchange& exchange, const GetSpinnerItemsRequest&) {
    FillWheel(exchange.World, exchange.Player);
    auto answer = Make<GetSpinnerItemsResponse>();
    answer->SpinnerType = exchange.Player.WheelType;
    answer->Items = exchange.Player.WheelItems;
    return answer;
}

Ref<BuySpinnerTicketResponse> Respond(Exchange& exchange, const BuySpinnerTicketRequest& request) {
    Require(request.Type == SpinnerType::Paid, ErrorType::MetagameException, "such tickets are not for sale");
    const auto& config = exchange.World.Get<WheelOfFortune::Config::WheelOfFortuneConfig>();
    Pay(exchange.World, exchange.Player, {.Gold = config.PaidSpinner->GoldPrice});
    ++exchange.Player.Get<PlayerSharedWheelOfFortuneTickets>().PaidTicket->Count;
    return Make<BuySpinnerTicketResponse>();
}

Ref<SpinSpinnerResponse> Respond(Exchange& exchange, const SpinSpinnerRequest&) {
    auto& [world, player, pushes] = exchange;
    FillWheel(world, player);
    auto& tickets = player.Get<PlayerSharedWheelOfFortuneTickets>();
    SpinTicket& ticket = player.WheelType == SpinnerType::Free ? *tickets.FreeTicket : *tickets.PaidTicket;
    Require(ticket.Count > 0, ErrorType::NotEnoughResources, "the player has no ticket");
    --ticket.Count;
    auto answer = Make<SpinSpinnerResponse>();
    answer->Reward = Give(world, player, player.WheelItems[world.Random() % player.WheelItems.Count()]);
    player.WheelItems = List<Text>::Empty();    // the next spin chooses from others
    return answer;
}

}    // namespace

void RenewRecommendations(World& world, Player& player) {
    constexpr std::size_t Offers = 3;
    auto& offered = player.Get<PlayerSharedRecommendations>();
    const auto isUseless = [&](const auto& card) { return !CanGrow(world, player, card->EntityId); };
    if (offered.ExpireTimestamp > world.UnixNow()) {
        std::erase_if(offered.CurrentRotation.Edit(), isUseless);    // the last cards may have come since
        return;
    }
    const auto& config = world.Get<Configs::RecommendationConfig>();
    offered.ExpireTimestamp = world.UnixNow() + std::max(1, config.CooldownHrs) * 3600;
    offered.CurrentRotation = List<Ref<RotationEntity>>::Empty();
    auto candidates = config.Entities.OrEmpty();
    std::erase_if(candidates, [&](const Ref<Configs::EntityRecommendation>& card) {
        const auto item =
            world.Templates.GetTemplate(card->EntityId).As<Entities::Templates::IUpgradeableEntityTemplate>();
        return isUseless(card) || !item || item->CardRoomTypeId > player.Get<PlayerSharedRooms>().LastUnlockedRoomId;
    });
    std::shuffle(candidates.begin(), candidates.end(), world.Random);
    for (std::size_t i = 0; i < std::min(Offers, candidates.size()); ++i) {
        auto offer = Make<RotationEntity>();
        offer->Id = offer->EntityId = candidates[i]->EntityId;
        offer->ExpireTimestamp = offered.ExpireTimestamp;
        offer->StartCount = offer->Count = candidates[i]->Quantity;
        offer->GoldCost = std::max<std::uint64_t>(
            1, static_cast<std::uint64_t>(static_cast<float>(config.StartPrice) * candidates[i]->WorthFactor));
        offered.CurrentRotation.Add(offer);
    }
}

void AddStoreAnswers(AnswerTable& table) {
    table.Add<GetPlayerShopRequest>(&Respond);
    table.Add<PurchaseItemRequest>(&Respond);
    table.Add<BuySilverForGoldRequest>(&Respond);
    table.Add<CheckRecommendationsRequest>(&Respond);
    table.Add<GetSpinnerItemsRequest>(&Respond);
    table.Add<BuySpinnerTicketRequest>(&Respond);
    table.Add<SpinSpinnerRequest>(&Respond);
}

}    // namespace Server
