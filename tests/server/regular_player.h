#pragma once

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

/// Somebody who plays match after match, opens what he wins and improves what he can. His balls fall by chance.
class RegularPlayer : public ServerWorld {
protected:
    struct Skill {
        double Strike, Spare;
    };

    std::uint64_t Silver() const { return Mine<Shared::Messages::Models::PlayerSharedWallet>()->Silver; }

    /// He keeps enough for a second match.
    const Shared::Messages::Configs::RoomGame& HighestRoomWithin(std::uint64_t silver) const {
        const auto& rooms = World.Get<Shared::Messages::Configs::RoomsConfig>();
        int id = Mine<Shared::Messages::Models::PlayerSharedRooms>()->LastUnlockedRoomId;
        while (id > 1 && silver < 2 * std::uint64_t(rooms.GetRoomData(id)->BuyInSilver)) --id;
        return *rooms.GetRoomData(id);
    }

    /// Gives the result.
    Ref<Shared::Messages::MatchCompleted> Bowl(const Shared::Messages::Configs::RoomGame& room, const Skill& skill) {
        using namespace Shared::Messages;
        auto start = Make<StartMatchRequest>();
        start->RoomID = room.RoomId;
        Ask<StartMatchResponse>(start);
        Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
        Ref<MatchCompleted> result;
        while (const auto match = World.Matches.Find(Me->PlayerId)) {
            const auto next = match->Rules->GetNextTurnForPlayer(Me->PlayerId);
            const auto& sheet = match->Rules->GetPlayerMatchData(next->PlayerID)->MetaData->MatchData;
            const int pins = static_cast<int>(sheet->GetLastThrowPinsUp().Count());
            const bool clears = std::bernoulli_distribution(pins == 10 ? skill.Strike : skill.Spare)(Chance);
            auto turn = Make<AddPlayerTurnRequest>();
            turn->Data = RecordedTurn(*next, "newbie_1", pins, clears ? 0 : (pins + 1) / 3);
            turn->Data->FamePoints = room.Audience / 10;
            for (const auto& answer : Send(turn))
                if (const auto completed = answer.As<MatchCompleted>()) result = completed;
        }
        Me = result->Player;
        return result;
    }

    /// One chest at a time; gold opens another when there is no place left for the next.
    void OpenChests() {
        using namespace Shared::Messages::RewardLine;
        const auto held = Mine<Shared::Messages::Models::PlayerSharedWinChests>()->Chests;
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
        using namespace Shared::Messages;
        using namespace Shared::Messages::RewardLine;
        const auto quests = Ask<CheckQuestsResponse>(Make<CheckQuestsRequest>())->Quests;
        for (const auto& quest : quests) {
            auto claim = Make<GetQuestRewardRequest>();
            claim->QuestId = quest->Id;
            if (quest->State == Quests::QuestState::Completed) Ask<GetQuestRewardResponse>(claim);
        }
        const auto season = Mine<Models::PlayerSharedRewardLine>()->CurrentSeason;
        for (const auto& item : season->RewardLine) {
            auto claim = Make<GetSeasonPassRewardRequest>();
            claim->SeasonId = season->Id;
            claim->RewardLevel = item->RewardLevel;
            if (item->FreeRewardSlot->Status == RewardStatus::NotReceived) Ask<GetSeasonPassRewardResponse>(claim);
        }
    }

    void Improve(std::uint64_t reserve) {
        using namespace Shared::Messages;
        const auto price = [&](const Entities::BaseUpgradeableEntity& item) -> std::uint64_t {
            const auto next = item.GetNextLevelParams(World.Templates.GetTemplate(item.TemplateId));
            return next ? next.As<Entities::Templates::IEntityLevelParam>()->UpgradeSilver : 0;
        };
        const auto owned = Mine<Models::PlayerSharedInventory>()->Arsenal;
        for (const auto& entity : owned) {
            auto item = entity.As<Entities::BaseUpgradeableEntity>();
            auto upgrade = Make<Inventory::UpgradeEntityRequest>();
            upgrade->EntityId = item->TemplateId;
            while (Silver() >= reserve + price(*item)) {
                const auto answer = Ask<Inventory::UpgradeEntityResponse>(upgrade);
                if (answer->Error) break;
                item = answer->Entity.As<Entities::BaseUpgradeableEntity>();
                ++Upgrades;
            }
        }
    }

    int Chests = 0, Upgrades = 0;
    std::mt19937 Chance{1};
};
