#include "server/chests.h"

#include <algorithm>

#include "engine/core/guid.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/win_chest.h"
#include "model/configs/find.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/economy/chests.h"
#include "model/entities/chest_templates.h"
#include "protocol/messages/cheats.h"
#include "server/inventory.h"
#include "server/match_result.h"
#include "server/progress.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::RewardLine;
using Shared::Messages::WinChests::Template::WinChestGrade;
using Shared::Messages::WinChests::Template::WinChestState;
using Shared::Messages::WinChests::Template::WinChestTemplate;

namespace Server {
namespace {

/// After so many common ones in a row the next one is better.
const WinChestTemplate& DrawTemplate(World& world, Player& player, bool isFirst) {
    const auto& config = world.Get<Configs::WinChestsConfig>();
    const auto& templates = config.ChestTemplates;
    const bool isRareDue = player.CommonChests >= config.MaxCommonChestsSequenceLength;
    std::vector<double> weights;
    for (const auto& chest : templates) {
        const bool isMeant =
            isFirst ? chest->Grade == WinChestGrade::Nooby
                    : chest->Grade == WinChestGrade::Rare || (chest->Grade == WinChestGrade::Common && !isRareDue);
        weights.push_back(isMeant ? std::max(1, chest->Weight) : 0);
    }
    const auto& drawn =
        *templates[std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(world.Random)];
    player.CommonChests = drawn.Grade == WinChestGrade::Common ? player.CommonChests + 1 : 0;
    return drawn;
}

/// The first chests of a player are laid down; later ones are drawn.
Ref<WinChest> MakeChest(World& world, Player& player, std::int32_t roomId) {
    const std::int32_t number = ++player.Get<PlayerSharedStat>().ChestOrder;
    const auto stage = Configs::FindRow(world.Get<Configs::NoobyChestPoolConfig>().NoobyChestStages,
                                        &NoobyChestPool::Template::NoobyChestStage::Order, number);
    const auto& source = DrawTemplate(world, player, bool(stage));
    const auto group = world.Templates.GetTemplate(source.ChestGroupId).As<Entities::Templates::ChestGroupTemplate>();

    auto chest = Make<WinChest>();
    chest->Id = Engine::Guid::New().ToText();
    chest->RoomId = roomId;
    chest->RewardTemplateId = stage   ? stage->ChestId
                              : group ? group->GetChestTemplate(roomId, world.Templates)->Id
                                      : source.ChestGroupId;
    chest->UnlockTimeInSeconds = chest->ChestUnlockTimeInSeconds = source.UnlockTimeInSeconds;
    chest->OpenPrice = source.OpenPrice;
    chest->Grade = source.Grade;
    return chest;
}

Ref<WinChest> FindChest(Player& player, const Text& id) {
    const auto found = Configs::FindRow(player.Get<PlayerSharedWinChests>().Chests, &WinChest::Id, id);
    Require(bool(found), ErrorType::EntityNotFound, "there is no such chest");
    return found;
}

Ref<Entities::BaseEntity> Open(Exchange& exchange, const Ref<WinChest>& chest) {
    std::erase(exchange.Player.Get<PlayerSharedWinChests>().Chests.Items(), chest);
    return Give(exchange.World, exchange.Player, chest->RewardTemplateId);
}

Ref<GetWinChestsResponse> Respond(Exchange& exchange, const GetWinChestsRequest&) {
    auto answer = Make<GetWinChestsResponse>();
    answer->Chests = exchange.Player.Get<PlayerSharedWinChests>().Chests;
    return answer;
}

Ref<StartWinChestUnlockResponse> Respond(Exchange& exchange, const StartWinChestUnlockRequest& request) {
    const std::int32_t now = exchange.World.UnixNow();
    const auto chest = FindChest(exchange.Player, request.WinChestId);
    const ErrorType refusal =
        PlayerRules::WhyNotStartUnlock(exchange.Player.Get<PlayerSharedWinChests>().Chests, *chest, now);
    Require(refusal == ErrorType::Ok, refusal, "the chest is open already, or another one is being unlocked");
    chest->State = WinChestState::UnlockStarted;
    chest->StartTimestamp = now;

    auto answer = Make<StartWinChestUnlockResponse>();
    answer->UnlockTimestamp = *chest->OpenDate();
    answer->UnlockDate = exchange.World.Now() + TimeSpan::FromSeconds(chest->UnlockTimeInSeconds);
    return answer;
}

Ref<ClaimWinChestRewardResponse> Respond(Exchange& exchange, const ClaimWinChestRewardRequest& request) {
    const auto chest = FindChest(exchange.Player, request.WinChestId);
    Require(chest->Opened(exchange.World.UnixNow()), ErrorType::ChestNotOpened, "the chest is still locked");
    auto answer = Make<ClaimWinChestRewardResponse>();
    answer->Reward = Open(exchange, chest);
    return answer;
}

Ref<UnlockChestWithHardResponse> Respond(Exchange& exchange, const UnlockChestWithHardRequest& request) {
    auto& [world, player, pushes] = exchange;
    auto& extra = player.Get<PlayerSharedWinChests>().ExtraWinChest;
    const bool isExtra = extra && extra->WinChest->Id == request.WinChestId;
    const Ref<WinChest> chest = isExtra ? extra->WinChest : FindChest(player, request.WinChestId);
    Pay(world, player, {.Gold = chest->GetUnlockPrice(world.UnixNow())});
    if (isExtra) extra = nullptr;
    auto answer = Make<UnlockChestWithHardResponse>();
    answer->Reward = Open(exchange, chest);
    return answer;
}

/// Asked for at every step of the tutorial that shows it, but given once, with all else that the first win brings.
Ref<GiveTutorialWinChestResponse> Respond(Exchange& exchange, const GiveTutorialWinChestRequest&) {
    auto answer = Make<GiveTutorialWinChestResponse>();
    const auto& chests = exchange.Player.Get<PlayerSharedWinChests>().Chests;
    if (!chests.IsBlank()) answer->WinChest = chests[0];
    if (answer->WinChest || exchange.Player.Get<PlayerSharedStat>().ChestOrder > 0) return answer;
    CountFirstWin(exchange.World, exchange.Player);
    answer->WinChest = WinChestFor(exchange.World, exchange.Player, FIRST_WIN_ROOM_ID);
    return answer;
}

Ref<CheatWinChestResponse> Respond(Exchange& exchange, const CheatWinChestRequest& request) {
    Require(bool(exchange.World.Get<Configs::RoomsConfig>().GetRoomData(request.RoomId)), ErrorType::EntityNotFound,
            "there is no such room");
    auto answer = Make<CheatWinChestResponse>();
    answer->WinChest = WinChestFor(exchange.World, exchange.Player, request.RoomId);
    return answer;
}

Ref<GetMainMenuChestResponse> Respond(Exchange& exchange, const GetMainMenuChestRequest&) {
    auto answer = Make<GetMainMenuChestResponse>();
    answer->Chest = exchange.Player.MenuChest;
    return answer;
}

Ref<ClaimMainMenuChestRewardResponse> Respond(Exchange& exchange, const ClaimMainMenuChestRewardRequest&) {
    auto& [world, player, pushes] = exchange;
    Require(player.MenuChest && player.MenuChest->Opened(world.Now()), ErrorType::ChestNotOpened,
            "the chest is still locked");
    auto answer = Make<ClaimMainMenuChestRewardResponse>();
    answer->Reward = Give(world, player, player.MenuChest->RewardTemplateId);
    const auto& config = world.Get<Configs::MainMenuChestsConfig>();
    player.MenuChest->RewardTemplateId = ChestOf(world, player, config.ChestGroupId);
    player.MenuChest->StartTime = world.Now();
    player.MenuChest->UnlockTimeInSeconds = config.UnlockTimeInSeconds;
    return answer;
}

}    // namespace

Ref<WinChest> WinChestFor(World& world, Player& player, std::int32_t roomId) {
    const auto chest = MakeChest(world, player, roomId);
    auto& held = player.Get<PlayerSharedWinChests>();
    for (std::int32_t place = 0; place < world.Get<Configs::WinChestsConfig>().ChestSlots; ++place) {
        if (Configs::FindRow(held.Chests, &WinChest::Order, place)) continue;
        chest->Order = place;
        held.Chests.Add(chest);
        return chest;
    }
    held.ExtraWinChest = Make<ExtraWinChest>();
    held.ExtraWinChest->WinChest = chest;
    held.ExtraWinChest->ForGameOrder = player.Get<PlayerSharedStat>().ShortStat->TotalMatches;
    return chest;
}

void AddChestAnswers(AnswerTable& table) {
    table.Add<GetWinChestsRequest>(&Respond);
    table.Add<StartWinChestUnlockRequest>(&Respond);
    table.Add<ClaimWinChestRewardRequest>(&Respond);
    table.Add<UnlockChestWithHardRequest>(&Respond);
    table.Add<GiveTutorialWinChestRequest>(&Respond);
    table.Add<CheatWinChestRequest>(&Respond);
    table.Add<GetMainMenuChestRequest>(&Respond);
    table.Add<ClaimMainMenuChestRewardRequest>(&Respond);
}

}    // namespace Server
