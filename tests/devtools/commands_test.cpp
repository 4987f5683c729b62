#include "devtools/commands/console_helper.h"

#include <gtest/gtest.h>

#include "common/game_parameters.h"
#include "engine/scene/runtime.h"
#include "foundation/config/project_configuration.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"
#include "match_rules/records/player_components.h"
#include "model/economy/economy_cheats.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/menu_world.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/cheats.h"
#include "support/temporary_folder.h"

using namespace Shared::Messages;

namespace {

/// Keeps what would go to the server.
class Outbox : public Client::Network::Handler::INetworkRouter {
public:
    std::vector<Ref<BaseMessage>> Sent;

    bool RouteSendedMessage(const Ref<BaseMessage>& message) override {
        Sent.push_back(message);
        return true;
    }
    bool RouteRecevedMessage(const Ref<BaseMessage>&) override { return false; }
    void SendMatchComplete() override {}
    void SetMatchModule(Ref<Kesh::Match::MatchModule>) override {}
    void SetNetworkReceiver(Client::Network::Handler::INetworkReceiver*) override {}
    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::Debug; }
};

class CommandsTest : public testing::Test {
protected:
    CommandsTest() {
        Services->Network = Make<Client::Network::Handler::NetworkLayer>();
        Services->Network->SetRouter(Out);
        Services->Player = Make<Client::PlayerData>();
        ProjectConfiguration::Instance().UserDebugMode = DebugMode::developer;
        Console::ConsoleHelper::SetupConsoleGlobalCommmand(Services);
    }
    void Type(const char* line) { Director::Instance().Console().HandleCommandExecution(line); }
    template <class T>
    Ref<T> Last() const {
        return Out->Sent.empty() ? nullptr : Out->Sent.back().As<T>();
    }

    TemporaryFolder Folder;
    Runtime Game;
    Ref<Outbox> Out = Make<Outbox>();
    Ref<Client::Services> Services = Make<Client::Services>();
};

}    // namespace

TEST_F(CommandsTest, CheatsSayWhatWasTyped) {
    Type("AddRating -30");
    EXPECT_EQ(Last<CheatRatingRequest>()->AddRating, -30);
    Type("AddGold -5");
    EXPECT_EQ(Last<CheatGoldRequest>()->AddGold, std::uint64_t(-5));
    Type("OfferTier abc");
    EXPECT_EQ(Last<CheatSpecialOffersTierRequest>()->MonetizeTier, "b");
    EXPECT_EQ(Last<CheatSpecialOffersTierRequest>()->RecencyTier, "c");
    Type("SetDateOfJoin 14.04.2024");
    EXPECT_EQ(Last<SpecialOffer::CheatDateOfJoinRequest>()->Timestamp, 1713052800);

    const std::size_t sent = Out->Sent.size();
    Type("OfferTier ab");
    Type("AddGold much");
    EXPECT_EQ(Out->Sent.size(), sent);
    ProjectConfiguration::Instance().UserDebugMode = DebugMode::user;
    Type("AddGold 5");
    EXPECT_EQ(Out->Sent.size(), sent) << "players do not cheat";
    Type("ClearAccount");
    EXPECT_TRUE(Last<WipePlayerRequest>()) << "but may give up what the device forgets";
}

TEST_F(CommandsTest, TuningKeepsToItsLimits) {
    Type("Toss 150");
    EXPECT_EQ(Services->Player->PlayerIngameModel.Loft.Value(), 100);
    Type("Trajectory 150");
    EXPECT_FLOAT_EQ(Services->Player->BallModel.Trajectory.Value(), 1.5f);
    const float before = Game::GameParameters::Default()->AimProgressToOverpower;
    Type("AimOPS 1.5");
    EXPECT_EQ(Game::GameParameters::Default()->AimProgressToOverpower, 1);
    Game::GameParameters::Default()->AimProgressToOverpower = before;
}

/// With a server that answers.
class CheatsTest : public MenuWorld {
protected:
    CheatsTest() {
        ProjectConfiguration::Instance().UserDebugMode = DebugMode::developer;
        Console::ConsoleHelper::SetupConsoleGlobalCommmand(Services);
    }
};

TEST_F(CheatsTest, ChangeThePlayerAsTheySay) {
    const Client::PlayerData& player = *Services->Player;
    const auto stat = [&] { return player.Stats.Get()->ShortStat; };
    const struct {
        const char* Command;
        std::function<double()> Figure;
        double Change;
    } cases[] = {
        {"AddRating 30", [&] { return player.Rating.Get(); }, 30},
        {"AddRating -10", [&] { return player.Rating.Get(); }, -10},
        {"AddSilver 70", [&] { return player.CurrenrySilver.Get(); }, 70},
        {"AddGold 5", [&] { return player.CurrenryGold.Get(); }, 5},
        {"AddFollowers 20", [&] { return stat()->Followers; }, 20},
        {"DDOS", [&] { return stat()->Followers; }, 3000},
        {"AddChest 1", [&] { return player.WinChestList.Get().OrEmpty().size(); }, 1},
        {"CheatFakeViews", [&] { return player.ProfileViewCount.Get(); }, 1},
    };
    for (const auto& c : cases) {
        const double before = c.Figure();
        Director::Instance().Console().HandleCommandExecution(c.Command);
        Run(0.1f);
        EXPECT_EQ(c.Figure() - before, c.Change) << c.Command;
    }
}
