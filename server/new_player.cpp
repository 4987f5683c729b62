#include "server/new_player.h"

#include "engine/core/guid.h"
#include "match_rules/records/player_attributes.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/meta/player_start.h"
#include "model/economy/card_recommendations.h"
#include "model/progression/quests.h"
#include "server/inventory.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace Server {

Ref<Player> MakeNewPlayer(World& world, const List<Ref<AuthToken>>& tokens,
                          const Attributes::PlayerAttributes& attributes) {
    const auto& start = world.Get<Configs::PlayerStartupSettings>();
    auto made = Make<Player>();
    Player& player = *made;
    player.Model->PlayerId = Guid::New().ToText();
    player.Tokens = tokens;
    player.Avatar = "avatar_1";
    player.Model->SetComponent(Make<Attributes::PlayerAttributes>(attributes));

    auto& info = player.Get<PlayerSharedInfo>();
    info.Nick = Join("Player", std::uniform_int_distribution(100000, 999999)(world.Random));
    info.Rating = static_cast<std::int32_t>(start.Rating);
    info.AdsDisabled = true;    // there is nobody here who shows any

    auto& stat = player.Get<PlayerSharedStat>();
    stat.ShortStat = Make<ShortPlayerData::ShortPlayerDataStat>();
    stat.ShortStat->Followers = start.StartFollowers;
    stat.Status = Status::NonPaying;
    stat.DateOfJoin = world.UnixNow();

    player.Get<PlayerSharedState>();
    player.Get<PlayerSharedFeed>();
    player.Get<PlayerSharedFameInfo>();
    player.Get<PlayerSharedSpecialOffers>();
    player.Get<CardRecommendations::PlayerSharedRecommendations>();
    player.Get<PlayerSharedWinChests>().Chests.Edit();
    for (const auto& quest : start.TutorialQuests)
        player.Get<PlayerSharedQuests>().Quests.Add(Quests::TutorialQuest::Create(*quest));

    player.Get<PlayerSharedRooms>();
    player.Get<PlayerSharedInventory>().Presets.Add(Make<Entities::ArsenalPreset>());
    for (const auto& item : start.Inventory) Give(world, player, item->TemplateId, item->Count);
    auto& wallet = player.Get<PlayerSharedWallet>();
    wallet.Gold = static_cast<std::uint64_t>(start.Gold);
    wallet.Silver = static_cast<std::uint64_t>(start.Silver);
    return made;
}

}    // namespace Server
