#include <gtest/gtest.h>

#include <filesystem>
#include <optional>

#include "client.h"
#include "match_flow/client_match_module.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "match_rules/records/win_chest.h"
#include "model/economy/chests.h"
#include "model/economy/season_pass.h"
#include "player/player_data.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "recorded_turn.h"
#include "server/game_server.h"
#include "server/storage.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

class OnlineMatch : public testing::Test {
protected:
    void StartServer(std::uint16_t port = 0, const std::string& content = CONTENT_FOLDER) {
        Server.reset();
        Server.emplace(
            ::Server::Settings{.Port = port, .DataFolder = Client.Folder.Path + "/server", .ContentFolder = content});
    }

    /// Logs in and plays; every ball leaves so many pins of those that it finds. Gives the result.
    Ref<MatchCompleted> Play(
        const char* token, int leaves, const std::function<void(int turn)>& between = [](int) {}) {
        const auto player = Client.LogIn(Server->Port(), token);
        Own = player->PlayerId;
        auto start = Make<StartMatchRequest>();
        start->RoomID = 1;
        const auto found = Client.Ask<StartMatchResponse>(start);
        if (found->Error) return nullptr;
        Opponent = found->OpponentPlayerData->PlayerId;

        auto sync = Make<MatchSyncRequest>();
        sync->ShouldAddOpponentReplays = true;
        const auto state = Client.Ask<MatchSyncResponse>(sync);
        const auto data = Make<::Client::PlayerData>();
        data->PlayerId.Set(Own);
        const auto match = Make<Game::ClientMatchModule>(Client.Network, data);
        match->Setup(state);

        const auto inbox = Make<Inbox>();
        Client.Network->RegisterHandler(Bind<&Inbox::Take>(inbox));
        WatchedTurns = 0;
        for (int turn = 0; !match->IsMatchCompleted(); ++turn) {
            between(turn);
            match->LoadOpponentReplays();
            Client.Settle();
            const auto next = match->GetNextThrowData();
            Ref<ReplayTurnData> played;
            if (next->PlayerID == Own) {
                const int before =
                    static_cast<int>(match->GetPlayerMatchData(Own)->MetaData->MatchData->GetLastThrowPinsUp().Count());
                played =
                    RecordedTurn(*next, match->GetBallsForThrow(Own, Own)[0], before, std::min(before - 1, leaves));
            } else if (const auto recorded = match->GetReplayFor(*next)) {
                WatchedTurns += !recorded->GetFrames().empty();
                played = recorded->GetStrippedData();
            } else {
                played = RecordedTurn(*next, "", 10, 10);
            }
            match->AddPlayerTurn(played);
        }
        Client.RunUntil([&] { return bool(inbox->Result); });
        match->Destroy();
        Client.Network->UnRegisterHandler(Bind<&Inbox::Take>(inbox));
        return inbox->Result;
    }

    struct Inbox : Object {
        Ref<MatchCompleted> Result;
        void Take(const Ref<MatchCompleted>& result) { Result = result; }
    };

    TestClient Client;
    std::optional<::Server::GameServer> Server;
    Text Own, Opponent;
    int WatchedTurns = 0;
};

TEST_F(OnlineMatch, EndsWithTheResult) {
    StartServer();
    const auto won = Play("a phone", 0);    // nothing but strikes
    ASSERT_TRUE(won);
    EXPECT_GE(WatchedTurns, 4);    // whole turns that can be shown; two strikes end a frame early
    EXPECT_EQ(won->State, MatchCompleted::CompletedState::Win);
    EXPECT_EQ(won->Score, 90);
    EXPECT_EQ(won->Strikes, 5);
    EXPECT_EQ(won->OpponentId, Opponent);
    EXPECT_FALSE(won->WinChest.IsBlank());
    EXPECT_EQ(won->Player->GetComponent<PlayerSharedState>()->LogicState, PlayerLogicState::InMetaGame);
    EXPECT_EQ(won->Player->GetComponent<PlayerSharedWallet>()->Silver, 1400 - 50 + won->Rewards->AddSilver);
    EXPECT_EQ(won->Player->GetComponent<PlayerSharedInfo>()->Rating, won->Rewards->AddRating);
    EXPECT_EQ(won->Player->GetComponent<PlayerSharedStat>()->ShortStat->IdealMatches, 1u);
    EXPECT_EQ(won->LeagueChanges->TotalEarned, won->Rewards->AddSilver);    // it counts in the league
    const int before = won->LeagueChanges->LastChartPosition;
    EXPECT_LT(won->LeagueChanges->CurrentChartPosition, std::max(before, 2));    // a season begins with all in front
    const auto next = Client.Ask<RewardLine::GetSeasonPassResponse>(Make<RewardLine::GetSeasonPassRequest>());
    for (const auto& changed : next->ChangedComponents.OrEmpty())
        EXPECT_FALSE(changed.As<PlayerSharedStat>());    // told once: the menu compares it with what was before
}

/// The phone plays that match by itself and asks for its chest afterwards, more than once.
TEST_F(OnlineMatch, TheFirstWinIsPaidOnce) {
    StartServer();
    const auto before = Client.LogIn(Server->Port());
    const auto ask = [&] {
        return Client.Ask<RewardLine::GiveTutorialWinChestResponse>(Make<RewardLine::GiveTutorialWinChestRequest>());
    };
    const auto paid = ask();
    ASSERT_TRUE(paid && paid->WinChest);
    const auto changed = Make<PlayerSharedModel>();
    for (const auto& component : paid->ChangedComponents) changed->SetComponent(component);
    EXPECT_EQ(changed->GetComponent<PlayerSharedWallet>()->Silver,
              before->GetComponent<PlayerSharedWallet>()->Silver + 100);
    EXPECT_EQ(changed->GetComponent<PlayerSharedInfo>()->Rating, 10);
    EXPECT_EQ(changed->GetComponent<PlayerSharedStat>()->ShortStat->TotalWins, 1u);

    EXPECT_EQ(ask()->WinChest->Id, paid->WinChest->Id);
    Client.LogOut();
    StartServer();
    Client.LogIn(Server->Port());
    EXPECT_EQ(ask()->WinChest->Id, paid->WinChest->Id);
    Client.LogOut();
    const auto after = Client.LogIn(Server->Port());
    EXPECT_EQ(after->GetComponent<PlayerSharedWallet>()->Silver, changed->GetComponent<PlayerSharedWallet>()->Silver);
    EXPECT_EQ(after->GetComponent<PlayerSharedInfo>()->Rating, 10);
    EXPECT_EQ(after->GetComponent<PlayerSharedStat>()->ShortStat->TotalMatches, 1u);
}

TEST_F(OnlineMatch, MakesAnOpponentForOthers) {
    const std::string content = Client.Folder.Path + "/content";    // without recorded matches
    std::filesystem::create_directories(content + "/server");
    std::filesystem::create_directory_symlink(std::filesystem::absolute(CONTENT_FOLDER "/configs"),
                                              content + "/configs");
    std::filesystem::copy(CONTENT_FOLDER "/server/PlayerAttributes.json", content + "/server");
    StartServer(0, content);
    ASSERT_TRUE(Play("a phone", 0));
    EXPECT_TRUE(Opponent->starts_with("stranger_"));    // somebody has to be there
    EXPECT_EQ(WatchedTurns, 0);
    const Text champion = Own;
    Client.LogOut();

    const auto lost = Play("another phone", 9);    // a single pin each time
    ASSERT_TRUE(lost);
    EXPECT_EQ(Opponent, champion);
    EXPECT_EQ(WatchedTurns, 5);
    EXPECT_EQ(lost->State, MatchCompleted::CompletedState::Loose);
    EXPECT_EQ(lost->Opponent->Score, 90);
}

TEST(RecordedMatches, CanBeShownTurnByTurn) {
    int matches = 0;
    for (const auto& file : std::filesystem::directory_iterator(CONTENT_FOLDER "/server/recorded_matches")) {
        SCOPED_TRACE(file.path().filename().string());
        const auto match = ::Server::ReadRecord<ReplayRecording::RecordedReplay>(file.path())->MatchData;
        EXPECT_TRUE(match->MetaData->MatchData->IsCompleted);
        EXPECT_GE(match->MetaData->PlayerData->Rackspot->BallsState.Count(), 3u);
        EXPECT_EQ(match->Replays.Count(), match->MetaData->MatchData->Throws.Count());
        for (const auto& turn : match->Replays) {
            EXPECT_EQ(turn->Version, ReplayTurnData::REPLAY_VERSION);
            turn->DeserializeInternals(::Server::Serializer());
            EXPECT_GT(turn->GetFrames().size(), 50u);
            EXPECT_GT(turn->GetCommands().size(), 3u);
        }
        ++matches;
    }
    EXPECT_GT(matches, 0);
}

TEST_F(OnlineMatch, GoesOnAfterTheServerWasRestarted) {
    StartServer();
    const auto result = Play("a phone", 0, [this](int turn) {
        if (turn == 3) StartServer(Server->Port());
    });
    ASSERT_TRUE(result);
    EXPECT_EQ(result->Score, 90);
}

TEST_F(OnlineMatch, MayBeLeft) {
    StartServer();
    ASSERT_TRUE(Client.LogIn(Server->Port()));
    const auto outside = Client.Ask<LeaveMatchResponse>(Make<LeaveMatchRequest>());
    EXPECT_EQ(outside->Error->Type, ErrorType::MatchException);

    auto start = Make<StartMatchRequest>();
    start->RoomID = 1;
    Client.Ask<StartMatchResponse>(start);
    Client.Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
    Client.LogOut();
    const auto player = Client.LogIn(Server->Port());
    EXPECT_EQ(player->GetComponent<PlayerSharedState>()->LogicState, PlayerLogicState::InPvpMatch);

    const auto inbox = Make<Inbox>();
    Client.Network->RegisterHandler(Bind<&Inbox::Take>(inbox));
    const auto data = Make<::Client::PlayerData>();
    data->PlayerId.Set(player->PlayerId);
    const auto match = Make<Game::ClientMatchModule>(Client.Network, data);
    match->Setup(Client.Ask<MatchSyncResponse>(Make<MatchSyncRequest>()));
    bool isEnded = false;
    match->MatchEnded.Append(Bind([&] { isEnded = true; }));
    match->LeaveMatch();
    ASSERT_TRUE(Client.RunUntil([&] { return bool(inbox->Result); }));
    EXPECT_TRUE(inbox->Result->MatchLeaved);
    EXPECT_TRUE(isEnded);
    EXPECT_TRUE(match->IsMatchCompleted());
}

}    // namespace
