// Is the content worth playing? Two newcomers play for an evening: what they win pays for the next match, there is
// always a chest to open and something to improve, and the better one moves on.

#include <random>

#include "match_rules/match_module.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/win_chest.h"
#include "model/configs/match/rooms_config.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/chests.h"
#include "model/economy/season_pass.h"
#include "model/entities/items.h"
#include "model/progression/quests.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/quests.h"
#include "recorded_turn.h"
#include "server_world.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::RewardLine;

class FirstEvening : public ServerWorld {
protected:
    struct Skill {
        double Strike, Spare;
    };

    void Play(int matches, const Skill& skill) {
        World.Random.seed(1);
        for (int i = 0; i < matches; ++i) {
            Pass("0.00:04:00");
            OpenChests();
            ClaimRewards();
            const Configs::RoomGame& room = HighestRoomWithin(Silver());
            ASSERT_GE(Silver(), std::uint64_t(room.BuyInSilver)) << "broke after " << i << " matches";
            Improve(2 * std::uint64_t(room.BuyInSilver));
            Bowl(room, skill);
        }
    }

    std::uint64_t Silver() const { return Mine<PlayerSharedWallet>()->Silver; }

    int Chests = 0, Upgrades = 0, BestRoom = 0;

private:
    /// The player keeps enough for a second match.
    const Configs::RoomGame& HighestRoomWithin(std::uint64_t silver) const {
        const auto& rooms = World.Get<Configs::RoomsConfig>();
        int id = Mine<PlayerSharedRooms>()->LastUnlockedRoomId;
        while (id > 1 && silver < 2 * std::uint64_t(rooms.GetRoomData(id)->BuyInSilver)) --id;
        return *rooms.GetRoomData(id);
    }

    void Bowl(const Configs::RoomGame& room, const Skill& skill) {
        BestRoom = std::max(BestRoom, room.RoomId);
        auto start = Make<StartMatchRequest>();
        start->RoomID = room.RoomId;
        Ask<StartMatchResponse>(start);
        Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
        while (const auto match = World.Matches.Find(Me->PlayerId)) {
            const auto next = match->Rules->GetNextTurnForPlayer(Me->PlayerId);
            const auto& sheet = match->Rules->GetPlayerMatchData(next->PlayerID)->MetaData->MatchData;
            const int pins = static_cast<int>(sheet->GetLastThrowPinsUp().Count());
            const bool clears = std::bernoulli_distribution(pins == 10 ? skill.Strike : skill.Spare)(_chance);
            auto turn = Make<AddPlayerTurnRequest>();
            turn->Data = RecordedTurn(*next, "newbie_1", pins, clears ? 0 : (pins + 1) / 3);
            turn->Data->FamePoints = room.Audience / 8;
            for (const auto& answer : Send(turn))
                if (const auto result = answer.As<MatchCompleted>()) Me = result->Player;
        }
    }

    /// One chest at a time; gold opens another when there is no place left for the next.
    void OpenChests() {
        const auto held = Mine<PlayerSharedWinChests>()->Chests;
        for (const auto& chest : held) {
            auto claim = Make<ClaimWinChestRewardRequest>();
            auto unlock = Make<StartWinChestUnlockRequest>();
            auto buy = Make<UnlockChestWithHardRequest>();
            claim->WinChestId = unlock->WinChestId = buy->WinChestId = chest->Id;
            if (chest->Opened(World.UnixNow()))
                Chests += !Ask<ClaimWinChestRewardResponse>(claim)->Error;
            else if (Ask<StartWinChestUnlockResponse>(unlock)->Error && held.Count() == 4)
                Chests += !Ask<UnlockChestWithHardResponse>(buy)->Error;
        }
    }

    void ClaimRewards() {
        const auto quests = Ask<CheckQuestsResponse>(Make<CheckQuestsRequest>())->Quests;
        for (const auto& quest : quests) {
            auto claim = Make<GetQuestRewardRequest>();
            claim->QuestId = quest->Id;
            if (quest->State == Quests::QuestState::Completed) Ask<GetQuestRewardResponse>(claim);
        }
        const auto season = Mine<PlayerSharedRewardLine>()->CurrentSeason;
        for (const auto& item : season->RewardLine) {
            auto claim = Make<GetSeasonPassRewardRequest>();
            claim->SeasonId = season->Id;
            claim->RewardLevel = item->RewardLevel;
            if (item->FreeRewardSlot->Status == RewardStatus::NotReceived) Ask<GetSeasonPassRewardResponse>(claim);
        }
    }

    void Improve(std::uint64_t reserve) {
        const auto price = [&](const Entities::BaseUpgradeableEntity& item) -> std::uint64_t {
            const auto next = item.GetNextLevelParams(World.Templates.GetTemplate(item.TemplateId));
            return next ? next.As<Entities::Templates::IEntityLevelParam>()->UpgradeSilver : 0;
        };
        const auto owned = Mine<PlayerSharedInventory>()->Arsenal;
        for (const auto& entity : owned) {
            auto item = entity.As<Entities::BaseUpgradeableEntity>();
            auto upgrade = Make<UpgradeEntityRequest>();
            upgrade->EntityId = item->TemplateId;
            while (Silver() >= reserve + price(*item)) {
                const auto answer = Ask<UpgradeEntityResponse>(upgrade);
                if (answer->Error) break;
                item = answer->Entity.As<Entities::BaseUpgradeableEntity>();
                ++Upgrades;
            }
        }
    }

    std::mt19937 _chance{1};
};

TEST_F(FirstEvening, GoesOnForABeginner) {
    Play(20, {.Strike = 0.25, .Spare = 0.35});
    EXPECT_GE(Upgrades, 15);
}

TEST_F(FirstEvening, LeadsAGoodPlayerToTheNextRoom) {
    Play(20, {.Strike = 0.45, .Spare = 0.6});
    EXPECT_EQ(BestRoom, 2);
    EXPECT_GE(Chests, 6);
    const auto season = Mine<PlayerSharedRewardLine>()->CurrentSeason;
    EXPECT_GE(season->Level, 7);
    EXPECT_LE(season->Level, std::ssize(season->RewardLine.Items()) / 2) << "the season pass must last for weeks";
}

}    // namespace
