// A player who does whatever comes to mind. Whatever it is, the books balance: a reward shows what the player has
// gained, a price what the player has lost, and what is refused changes nothing.

#include <map>

#include "match_rules/records/player_components.h"
#include "match_rules/records/win_chest.h"
#include "model/configs/meta/store.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/chests.h"
#include "model/economy/season_pass.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/entities/consumables.h"
#include "model/entities/entity_template.h"
#include "model/entities/items.h"
#include "model/progression/quests.h"
#include "protocol/messages/quests.h"
#include "server_world.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::RewardLine;

using Goods = std::map<std::string, std::int64_t>;    // "gold", "silver", and cards by the item's id

Goods ContentsOf(const Ref<BaseEntity>& shown) {
    const auto with = [](Goods goods, const Map<Text, std::uint32_t>& cards) {
        for (const auto& [id, count] : cards) goods[*id] += count;
        return goods;
    };
    if (const auto chest = shown.As<ChestItem>())
        return with({{"gold", chest->Gold}, {"silver", chest->Silver}}, chest->Items);
    if (const auto pack = shown.As<CardPack>()) return with({}, pack->Items);
    if (const auto gold = shown.As<GoldPackItem>()) return {{"gold", gold->GoldAmount}};
    if (const auto silver = shown.As<SilverPackItem>()) return {{"silver", silver->SilverAmount}};
    return {{*shown->TemplateId, 1}};
}

struct Career : ServerWorld {
    int Successes = 0;

    Goods Owned() const {
        const auto wallet = Mine<PlayerSharedWallet>();
        Goods owned{{"gold", wallet->Gold}, {"silver", wallet->Silver}};
        for (const auto& item : Mine<PlayerSharedInventory>()->Arsenal)
            owned[*item->TemplateId] = 1 + std::int64_t(item.As<BaseUpgradeableEntity>()->CardsCount);
        return owned;
    }
    int Draw(std::size_t count) { return static_cast<int>(World.Random() % count); }
    template <class Row>
    Row AnyOf(const std::vector<Row>& rows) {
        return rows[Draw(rows.size())];
    }
    /// What an answer that has not been refused should have changed.
    Goods Trade(const Ref<BaseResponse>& answer, Goods gained, std::uint64_t gold = 0, std::uint64_t silver = 0) {
        if (answer->Error) return {};
        ++Successes;
        gained["gold"] -= static_cast<std::int64_t>(gold);
        gained["silver"] -= static_cast<std::int64_t>(silver);
        return gained;
    }
    template <class Response>
    Goods Claim(const Ref<BaseMessage>& request, std::uint64_t gold = 0) {
        const auto answer = Ask<Response>(request);
        return Trade(answer, answer->Error ? Goods() : ContentsOf(answer->Reward), gold);
    }

    Goods Buy() {
        const auto shop = Ask<GetPlayerShopResponse>(Make<GetPlayerShopRequest>())->ShopData;
        const auto shelf =
            AnyOf<List<Ref<ShopItem>>>({shop->Shop, shop->ChestShop->Chests, shop->SilverShop->SilverPacks});
        const auto ware = AnyOf(shelf.Items());
        auto buy = Make<PurchaseItemRequest>();
        buy->ShopItemId = ware->TemplateId;
        const auto answer = Ask<PurchaseItemResponse>(buy);
        return Trade(answer, answer->Error ? Goods() : ContentsOf(answer->Entity), ware->GoldCost, ware->SilverCost);
    }
    Goods Upgrade() {
        const auto item = AnyOf(Mine<PlayerSharedInventory>()->Arsenal.Items()).As<BaseUpgradeableEntity>();
        const auto next =
            item->GetNextLevelParams(World.Templates.GetTemplate(item->TemplateId)).As<Templates::IEntityLevelParam>();
        auto upgrade = Make<UpgradeEntityRequest>();
        upgrade->EntityId = item->TemplateId;
        const auto answer = Ask<UpgradeEntityResponse>(upgrade);
        if (!next) return {};
        return Trade(answer, {{*item->TemplateId, -std::int64_t(next->UpgradeCards)}}, next->UpgradeGold,
                     next->UpgradeSilver);
    }
    Goods OpenChest() {
        auto cheat = Make<CheatWinChestRequest>();
        cheat->RoomId = 1;
        const auto chest = Ask<CheatWinChestResponse>(cheat)->WinChest;
        auto open = Make<UnlockChestWithHardRequest>();
        open->WinChestId = chest->Id;
        return Claim<UnlockChestWithHardResponse>(open, chest->GetUnlockPrice(World.UnixNow()));
    }
    Goods Spin() {
        using namespace WheelOfFortune::Requests;
        return Claim<SpinSpinnerResponse>(Make<SpinSpinnerRequest>());
    }
    Goods FinishQuest() {
        const auto quest = AnyOf(Mine<PlayerSharedQuests>()->Quests.Items());
        auto claim = Make<GetQuestRewardRequest>();
        claim->QuestId = quest->Id;
        Goods gained = Claim<GetQuestRewardResponse>(claim);
        if (gained.empty()) return gained;
        gained["gold"] += quest->GoldReward;
        gained["silver"] += quest->SilverReward;
        return gained;
    }
    Goods ClimbSeason() {
        auto points = Make<CheatRewardPointsRequest>();
        points->AddRewardPoints = 20;
        Ask<CheatRewardPointsResponse>(points);
        const auto season = Mine<PlayerSharedRewardLine>()->CurrentSeason;
        auto claim = Make<GetSeasonPassRewardRequest>();
        claim->SeasonId = season->Id;
        claim->RewardLevel = 1 + Draw(season->Level + 1);
        return Claim<GetSeasonPassRewardResponse>(claim);
    }
    /// A season may end, and what was left of it comes by itself.
    Goods Rest() {
        const Goods before = Owned();
        Pass("0.05:00:00");
        Ask<GetSeasonPassResponse>(Make<GetSeasonPassRequest>());
        Goods gained = Owned();
        for (const auto& [what, amount] : before) EXPECT_GE(gained[what] -= amount, 0) << what;
        return gained;
    }
};

TEST_F(Career, BooksBalance) {
    World.Random.seed(1);
    const struct {
        const char* Name;
        Goods (Career::*Do)();
    } deeds[] = {{"buying", &Career::Buy},
                 {"upgrading", &Career::Upgrade},
                 {"opening a chest", &Career::OpenChest},
                 {"spinning", &Career::Spin},
                 {"claiming for a quest", &Career::FinishQuest},
                 {"claiming for the season", &Career::ClimbSeason},
                 {"resting", &Career::Rest}};
    for (int i = 0; i < 300; ++i) {
        const auto& deed = deeds[Draw(std::size(deeds))];
        Goods expected = Owned();
        for (const auto& [what, amount] : (this->*deed.Do)()) expected[what] += amount;
        ASSERT_EQ(Owned(), expected) << deed.Name << ", step " << i;
    }
    EXPECT_GT(Successes, 20);

    const ::Server::World restarted(CONTENT_FOLDER, Folder.Path);
    const auto read = restarted.Players.Find(Me->PlayerId), known = World.Players.Find(Me->PlayerId);
    EXPECT_EQ(::Server::Serializer().Compress(read), ::Server::Serializer().Compress(known));
}

}    // namespace
