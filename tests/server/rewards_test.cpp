// What the server gives and takes.

#include <gtest/gtest.h>

#include <filesystem>

#include "match_rules/match_module.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/meta/ad_placements.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/card_recommendations.h"
#include "model/economy/chests.h"
#include "model/economy/placements.h"
#include "model/economy/season_pass.h"
#include "model/economy/season_templates.h"
#include "model/entities/chest_templates.h"
#include "model/entities/consumables.h"
#include "model/entities/items.h"
#include "model/progression/quest_templates.h"
#include "model/progression/quests.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/quests.h"
#include "recorded_turn.h"
#include "server/inventory.h"
#include "server/quests.h"
#include "server_world.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Shared::Messages::Placements::Configs::PlacementId;

class Rewards : public ServerWorld {
protected:
    std::uint64_t Silver() const { return Mine<PlayerSharedWallet>()->Silver; }
    std::int32_t FamePoints = 0;    // that the phone tells of each ball

    /// So many pins are left by each ball; else it is three open frames of 8 pins. Against somebody who has so many
    /// more. Each ball is told twice, as after a lost connection.
    Ref<MatchCompleted> Bowl(int opponentsLead, bool isLeft, const std::vector<int>& left = {4, 2, 4, 2, 4, 2}) {
        auto start = Make<StartMatchRequest>();
        start->RoomID = 1;
        Ask<StartMatchResponse>(start);
        for (int look = 0; look < 2; ++look) Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
        const auto match = World.Matches.Find(Me->PlayerId);
        match->Kept->Players[1]->MetaData->Score = 24 + opponentsLead;
        std::vector<Ref<BaseMessage>> answers;
        const MatchData& sheet = *match->Rules->GetPlayerMatchData(Me->PlayerId)->MetaData->MatchData;
        std::size_t ball = 0;
        while (!match->Rules->IsMatchCompleted(Me->PlayerId)) {
            const auto next = match->Rules->GetNextTurnForPlayer(Me->PlayerId);
            auto turn = Make<AddPlayerTurnRequest>();
            turn->Data = next->PlayerID == Me->PlayerId
                             ? RecordedTurn(*next, "newbie_1", int(sheet.GetLastThrowPinsUp().Count()), left.at(ball++))
                             : RecordedTurn(*next, "", 10, 10);
            turn->Data->FamePoints = FamePoints;
            answers = Send(turn);
            if (answers.size() == 1) Send(turn);
            if (!isLeft) continue;
            answers = Send(Make<LeaveMatchRequest>());
            break;
        }
        const auto result = answers.at(1).As<MatchCompleted>();
        Me = result->Player;
        return result;
    }
};

TEST_F(Rewards, AMatchPaysByItsResult) {
    auto rating = Make<CheatRatingRequest>();
    rating->AddRating = 20;
    Ask<CheatRatingResponse>(rating);
    const Configs::RoomGame& room = *World.Get<Configs::RoomsConfig>().GetRoomData(1);
    const struct {
        const char* Name;
        int OpponentsLead;
        bool IsLeft;
        int Rating, Silver, Points, WinStreak;
    } cases[] = {
        {"won", -1, false, room.WinRating, room.WinSilver, room.WinRewardPoins, 1},
        {"drawn", 0, false, 0, room.BuyInSilver, room.DrawRewardPoints, 0},
        {"lost", 1, false, -room.LooseRating, 0, room.LooseRewardPoints, 0},
        {"left", -20, true, -room.LooseRating, 0, 0, 0},
    };
    for (const auto& c : cases) {
        const int before = Mine<PlayerSharedInfo>()->Rating,
                  points = Mine<PlayerSharedRewardLine>()->CurrentSeason->RewardPoints;
        const std::uint64_t silver = Silver();
        const auto result = Bowl(c.OpponentsLead, c.IsLeft);
        EXPECT_EQ(Mine<PlayerSharedInfo>()->Rating, before + c.Rating) << c.Name;
        EXPECT_EQ(Silver(), silver - room.BuyInSilver + c.Silver) << c.Name;
        EXPECT_EQ(Mine<PlayerSharedRewardLine>()->CurrentSeason->RewardPoints, points + c.Points) << c.Name;
        EXPECT_EQ(Mine<PlayerSharedStat>()->WinStreak, c.WinStreak) << c.Name;
        EXPECT_EQ(result->Spares, 0) << c.Name;

        // Whoever has not heard the result, as after a lost connection, is told at the next login; once.
        EXPECT_EQ(Send(LogIn()).size(), 2u) << c.Name;
        Ask<PlayerStateResponse>(Make<PlayerStateRequest>());
        EXPECT_EQ(Send(LogIn()).size(), 1u) << c.Name;
    }
    const std::filesystem::directory_iterator recorded(Folder.Path + "/recorded_matches");
    EXPECT_EQ(std::distance(begin(recorded), end(recorded)), 3);    // the one that was left is no opponent

    auto start = Make<StartMatchRequest>();
    start->RoomID = 3;
    EXPECT_EQ(Refused(start), ErrorType::MatchException);    // not open yet
    auto poor = Make<CheatSilverRequest>();
    poor->AddSilver = -static_cast<std::int64_t>(Silver());
    Ask<CheatSilverResponse>(poor);
    start->RoomID = 1;
    EXPECT_EQ(Refused(start), ErrorType::NotEnoughResources);

    EXPECT_EQ(Refused(Make<WipePlayerRequest>()), ErrorType::Ok);
    EXPECT_TRUE(std::filesystem::is_empty(Folder.Path + "/recorded_matches"));    // nobody meets a deleted player
}

TEST_F(Rewards, TenPinsAreAStrikeOnlyWithTheFirstBall) {
    const struct {
        const char* Name;
        std::vector<int> Left;
        int Strikes, Spares;
    } cases[] = {
        {"spares after a miss", {10, 0, 10, 0, 10, 0, 4}, 0, 3},
        {"strikes and their bonus balls", {0, 0, 0, 10, 0}, 3, 1},
        {"nothing but strikes", {0, 0, 0, 0, 0}, 5, 0},
    };
    for (const auto& c : cases) {
        const auto result = Bowl(0, false, c.Left);
        EXPECT_EQ(result->Strikes, c.Strikes) << c.Name;
        EXPECT_EQ(result->Spares, c.Spares) << c.Name;
    }
    const auto& sum = *Mine<PlayerSharedStat>()->ShortStat;
    EXPECT_EQ(sum.TotalStrikes, 8u);
    EXPECT_EQ(sum.TotalSpares, 4u);
    EXPECT_EQ(sum.IdealMatches, 1u);
}

TEST_F(Rewards, NoThrowWinsMoreFollowersThanTheBest) {
    FamePoints = 20;
    EXPECT_EQ(Bowl(0, false)->Followers, 6 * FamePoints);
    FamePoints = 300'000'000;
    EXPECT_LT(Bowl(0, false)->Followers, 2 * 6 * 20);
}

TEST_F(Rewards, TheMenusChestFillsAnewEachTime) {
    using namespace MainMenuChests;
    using namespace RewardLine;
    const auto claim = Make<ClaimMainMenuChestRewardRequest>();
    Pass("1.00:00:00");
    EXPECT_EQ(Refused(claim), ErrorType::Ok);
    EXPECT_EQ(Refused(claim), ErrorType::ChestNotOpened);
}

TEST_F(Rewards, AQuestIsPaidOnceHoweverFarItWasExceeded) {
    auto running = Ask<CheckQuestsResponse>(Make<CheckQuestsRequest>())->Quests.Items();
    std::erase_if(running, [](const auto& quest) { return quest->State != Quests::QuestState::Running; });
    ASSERT_FALSE(running.empty());
    auto claim = Make<GetQuestRewardRequest>();
    claim->QuestId = running[0]->Id;
    EXPECT_EQ(Refused(claim), ErrorType::MetagameException);

    const auto player = World.Players.Find(Me->PlayerId);
    for (const auto& quest : running) ::Server::Count(*player, quest->QuestStatAttribute, quest->TargetCounter + 1);
    for (const auto& quest : running) {
        claim->QuestId = quest->Id;
        EXPECT_EQ(Refused(claim), ErrorType::Ok) << quest->Name;
        EXPECT_NE(Refused(claim), ErrorType::Ok) << quest->Name;
    }
}

TEST_F(Rewards, ACompletedQuestWaitsUntilItIsCollected) {
    const auto player = World.Players.Find(Me->PlayerId);
    const auto quest = player->Get<PlayerSharedQuests>().Quests[0];
    ASSERT_EQ(quest->State, Quests::QuestState::Running);
    ::Server::Count(*player, quest->QuestStatAttribute, quest->TargetCounter);
    Pass("8.00:00:00");
    auto claim = Make<GetQuestRewardRequest>();
    claim->QuestId = quest->Id;
    EXPECT_EQ(Refused(claim), ErrorType::Ok);
}

/// The client opens chests and nothing else.
TEST_F(Rewards, EveryRewardOfASeasonComesAsAChestWithSomethingInIt) {
    using namespace RewardLine;
    const auto player = World.Players.Find(Me->PlayerId);
    const auto season = player->Get<PlayerSharedRewardLine>().CurrentSeason;
    season->PaidRewardLineUnlocked = true;
    season->RewardPoints = 100000;
    auto claim = Make<GetSeasonPassRewardRequest>();
    claim->SeasonId = season->Id;
    for (claim->RewardLevel = 1; claim->RewardLevel <= std::ssize(season->RewardLine.Items()); ++claim->RewardLevel) {
        for (const auto track : {RewardLineType::Free, RewardLineType::Paid}) {
            claim->RewardLineType = track;
            const auto answer = Ask<GetSeasonPassRewardResponse>(claim);
            const auto chest = answer->Reward.As<Entities::ChestItem>();
            ASSERT_TRUE(chest) << answer->RewardEntityId;
            EXPECT_TRUE(chest->Gold || chest->Silver || !chest->Items.IsBlank()) << answer->RewardEntityId;
        }
    }
    const Text chest = season->RewardLine.Items().back()->PaidRewardSlot->RewardEnitityId;
    const auto& best = World.Templates.GetTemplate(chest).As<Entities::Templates::ChestTemplate>()->RarityDropTable;
    EXPECT_TRUE(Mine<PlayerSharedInventory>()->GetArsenalItem(best[0]->EntityId)) << chest;    // the season's best
    const auto& levels = World.Get<Configs::RewardLevelConfig>().RewardLevelTemplates.Items();
    EXPECT_EQ(Mine<PlayerSharedRewardLine>()->CurrentSeason->RewardPoints, levels.back()->RewardPoints);
}

TEST_F(Rewards, WhatASeasonHasLeftIsGivenAtItsEnd) {
    using namespace RewardLine;
    auto points = Make<CheatRewardPointsRequest>();
    points->AddRewardPoints = 40;
    Ask<CheatRewardPointsResponse>(points);
    const std::uint64_t silver = Silver();
    Pass("28.00:00:00");
    Ask<GetSeasonPassResponse>(Make<GetSeasonPassRequest>());
    EXPECT_GT(Silver(), silver);    // of the first level
    for (const auto& item : Mine<PlayerSharedRewardLine>()->PreviousSeason->RewardLine)
        EXPECT_NE(item->FreeRewardSlot->Status, RewardStatus::NotReceived) << item->RewardLevel;
    const std::uint64_t after = Silver();
    Ask<GetSeasonPassResponse>(Make<GetSeasonPassRequest>());
    EXPECT_EQ(Silver(), after);
}

TEST_F(Rewards, AdvertisementsCountForTheDayAndHaveTheirLimit) {
    const auto place = Configs::FindRow(World.Get<Configs::AdPlacementsConfig>().PlacementTemplates,
                                        &Placements::Configs::PlacementTemplate::Id, PlacementId::AdFreeSpin);
    for (int i = 0; i < place->MaxShows; ++i) Watch(PlacementId::AdFreeSpin);
    EXPECT_THROW(Watch(PlacementId::AdFreeSpin), std::exception);

    auto claim = Make<MainMenuChests::ClaimAdRewardLineItemRequest>();
    claim->TemplateId = "ad_reward_1";    // for three
    for (int i = place->MaxShows; i < 3; ++i) {
        EXPECT_EQ(Refused(claim), ErrorType::MetagameException);
        Watch(PlacementId::ChestExtraCard);
    }
    EXPECT_EQ(Refused(claim), ErrorType::Ok);
    EXPECT_EQ(Refused(claim), ErrorType::MetagameException);
    Pass("1.00:00:00");
    EXPECT_EQ(Refused(claim), ErrorType::MetagameException);
    Watch(PlacementId::ChestExtraCard);
    EXPECT_EQ(Mine<PlayerSharedAdRewardLine>()->AdsViewed, 1);
}

TEST_F(Rewards, TheStoreHasOnlySoManyOfWhatItRecommends) {
    BecomeRich();
    const auto offer = [&] { return Mine<CardRecommendations::PlayerSharedRecommendations>()->CurrentRotation[0]; };
    const auto first = offer();
    const std::uint64_t gold = Mine<PlayerSharedWallet>()->Gold;
    auto buy = Make<Inventory::PurchaseItemRequest>();
    buy->ShopItemId = first->EntityId;
    buy->Count = first->Count;
    Ask<Inventory::PurchaseItemResponse>(buy);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Gold, gold - first->GoldCost * first->Count);
    EXPECT_EQ(offer()->Count, 0);
    buy->Count = 1;
    EXPECT_EQ(Refused(buy), ErrorType::EntityNotFound);
}

TEST_F(Rewards, CardsThatNobodyNeedsComeAsSilver) {
    using namespace Entities;
    const auto player = World.Players.Find(Me->PlayerId);
    const Text pack = "card_pack_common_room_1";
    const auto& rows = World.Templates.GetTemplate(pack).As<Templates::CardPackTemplate>()->RarityDropTable;
    const auto fill = [&](const Text& id) { ::Server::Give(World, *player, id, 1000); };
    for (const auto& row : rows)
        if (row != rows[0]) fill(row->EntityId);
    EXPECT_TRUE(::Server::Give(World, *player, pack).As<CardPack>()->Items.Find(rows[0]->EntityId));

    fill(rows[0]->EntityId);
    const auto silver = ::Server::Give(World, *player, pack).As<SilverPackItem>();
    ASSERT_TRUE(silver);
    EXPECT_GT(silver->SilverAmount, 0u);
    Pass("2.00:00:00");
    Ask<CheckRecommendationsResponse>(Make<CheckRecommendationsRequest>());
    for (const auto& offer : Mine<CardRecommendations::PlayerSharedRecommendations>()->CurrentRotation)
        for (const auto& row : rows) EXPECT_NE(offer->EntityId, row->EntityId);
}

}    // namespace
