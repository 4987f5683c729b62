#include "server/ads.h"

#include "foundation/util/time_helper.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/win_chest.h"
#include "model/configs/find.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/meta/ad_placements.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/configs/meta/store.h"
#include "model/economy/placements.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/entities/consumables.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/shop.h"
#include "server/inventory.h"
#include "server/progress.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::Models;
using Shared::Messages::Placements::Configs::PlacementId;

namespace Server {
namespace {

Ref<GetActualPlacementsResponse> Respond(Exchange&, const GetActualPlacementsRequest&) {
    return Make<GetActualPlacementsResponse>();
}

Ref<ClaimAdRewardLineItemResponse> Respond(Exchange& exchange, const ClaimAdRewardLineItemRequest& request) {
    const auto item = Configs::FindRow(exchange.Player.Get<PlayerSharedAdRewardLine>().Items,
                                       &AdRewardLine::AdRewardLineItem::TemplateId, request.TemplateId);
    Require(item && !item->Claimed, ErrorType::MetagameException, "there is no such reward to claim");
    item->Claimed = true;
    auto answer = Make<ClaimAdRewardLineItemResponse>();
    const auto rung = exchange.World.Get<Configs::AdRewardLineConfig>().GetTemplateById(request.TemplateId);
    answer->Reward = GiveInChest(exchange.World, exchange.Player, rung->RewardId);
    return answer;
}

void SkipChestTimers(const World& world, Player& player) {
    const auto& config = world.Get<Configs::WinChestsConfig>();
    for (const auto& chest : player.Get<PlayerSharedWinChests>().Chests) {
        const auto open = chest->OpenDate();
        if (!open || *open <= world.UnixNow()) continue;
        chest->UnlockTimeInSeconds -= config.SkipTimeInMinutes * 60;
    }
}

/// Cards of one item, in a chest without a template: they belong to the chest that was opened just before.
Ref<Entities::BaseEntity> GiveExtraCards(World& world, Player& player) {
    const auto& config = world.Get<Configs::ChestAdCardsConfig>();
    const std::int32_t room = player.Get<PlayerSharedRooms>().LastUnlockedRoomId;
    std::vector<double> weights;
    for (const auto& row : config.ItemWeigthsByRoom)
        weights.push_back(row->Room == room && CanGrow(world, player, row->ItemId) ? row->Weight : 0);
    std::discrete_distribution<std::size_t> draw(weights.begin(), weights.end());
    const Text& id = config.ItemWeigthsByRoom[draw(world.Random)]->ItemId;

    std::uint32_t count = 1;
    for (const auto& row : config.RarityCountsByRoom)
        if (row->Room == room && row->Rarity == world.Templates.GetTemplate(id)->Rarity) count = row->Count;

    auto cards = Make<Entities::ChestItem>();
    cards->TemplateId = "";
    cards->Items = {{id, count}};
    cards->NewItems.Edit();
    if (!player.Get<PlayerSharedInventory>().GetArsenalItem(id)) cards->NewItems.Add(id);
    Give(world, player, id, count);
    return cards;
}

/// The tower that the player has left last, or none. It adds to one advertisement only.
Ref<Configs::PVELevel> TakeTower(const World& world, Player& player) {
    return world.Get<Configs::PVELevelConfig>().GetPveLevel(std::exchange(player.LastTower, nullptr));
}

/// What a placement gives that has no item of its own. Gives what the client is to show, if anything.
Ref<Entities::BaseEntity> GiveAdFavour(World& world, Player& player, PlacementId placement) {
    switch (placement) {
        case PlacementId::SkipWinChestTimer:
            SkipChestTimers(world, player);
            break;
        case PlacementId::AdFreeSpin:
            ++player.Get<WheelOfFortune::PlayerSharedWheelOfFortuneTickets>().FreeTicket->Count;
            break;
        case PlacementId::SoftPostgame:
            if (player.Result)
                Earn(world, player,
                     {.Silver = world.Get<Configs::BuyInReturnConfig>().GetBuyInReturn(player.Result->RoomTypeId)});
            break;
        case PlacementId::PveDoubleSoft:
            if (const auto tower = TakeTower(world, player))    // offered only to who has won it before
                Earn(world, player, {.Silver = PlayerRules::PrizeOf(*tower, true).Silver});
            break;
        case PlacementId::PveLooseCompensation:
            if (const auto tower = TakeTower(world, player))
                Earn(world, player,
                     {.Silver = std::uint64_t(tower->AdLoseSilver),
                      .RewardPoints = std::uint32_t(tower->AdLoseRewardPoints)});
            break;
        case PlacementId::ChestExtraCard:
            return GiveExtraCards(world, player);
        default:
            break;
    }
    return nullptr;
}

}    // namespace

void KeepUpAds(const World& world, Player& player) {
    auto& placements = player.Get<PlayerSharedPlacements>().Placements.Edit();
    for (const auto& place : world.Get<Configs::AdPlacementsConfig>().PlacementTemplates) {
        if (const auto counter = Configs::FindRow(placements, &Placements::Placement::Id, place->Id))
            counter->RecalculateShowsLeft(world.UnixNow(), *place);
        else
            placements.push_back(Placements::Placement::Create(*place));
    }

    auto& line = player.Get<PlayerSharedAdRewardLine>();
    if (line.ExpireTimestamp < world.UnixNow()) {    // a new day, a new ladder
        line.ExpireTimestamp = TimeHelper::LastSecondOfDay(world.Now());
        line.AdsViewed = 0;
        line.Items = List<Ref<AdRewardLine::AdRewardLineItem>>::Empty();
    }
    for (const auto& rung : world.Get<Configs::AdRewardLineConfig>().RewardItems) {
        if (rung->AdsToUnlock > line.AdsViewed) continue;
        if (Configs::FindRow(line.Items, &AdRewardLine::AdRewardLineItem::TemplateId, rung->Id)) continue;
        auto item = Make<AdRewardLine::AdRewardLineItem>();
        item->TemplateId = rung->Id;
        line.Items.Add(item);
    }
}

Ref<AdPlacementRewardReceivedResponse> PayAdReward(World& world, Player& player, PlacementId id) {
    const auto place = Configs::FindRow(world.Get<Configs::AdPlacementsConfig>().PlacementTemplates,
                                        &Placements::Configs::PlacementTemplate::Id, id);
    const auto counter =
        Configs::FindRow(player.Get<PlayerSharedPlacements>().Placements, &Placements::Placement::Id, id);
    Require(place && counter && counter->HasShowsLeft(), ErrorType::MetagameException, "there is no reward for that");
    counter->ConsumeShow(world.UnixNow(), *place);
    ++player.Get<PlayerSharedAdRewardLine>().AdsViewed;

    auto push = Answer<AdPlacementRewardReceivedResponse>(PushId);
    push->PlacementId = id;
    push->EntityId = place->RewardEntityId;
    push->Reward = place->RewardEntityId.IsBlank() ? GiveAdFavour(world, player, id)
                                                   : Give(world, player, place->RewardEntityId, place->RewardCount);
    return push;
}

void AddAdAnswers(AnswerTable& table) {
    table.Add<GetActualPlacementsRequest>(&Respond);
    table.Add<ClaimAdRewardLineItemRequest>(&Respond);
}

}    // namespace Server
