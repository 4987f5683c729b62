#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "client.h"
#include "engine/core/device_facts.h"
#include "engine/platform/web_request.h"
#include "foundation/util/time_helper.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/match/rooms_config.h"
#include "network/data/config_system.h"
#include "protocol/messages/config_delivery.h"
#include "protocol/messages/shop.h"
#include "protocol/messages/warp_time.h"
#include "server/game_server.h"
#include "support/local_web_server.h"

namespace {

using namespace Shared::Messages;
using Client::ConfigSystem;
using Shared::Messages::Configs::RoomsConfig;

Server::Settings SettingsIn(const std::string& folder) {
    return {.Port = 0, .DataFolder = folder + "/server", .ContentFolder = CONTENT_FOLDER};
}

TEST(Login, FindsThePlayerAgain) {
    TestClient client;
    std::vector<Text> ids;
    for (const char* token : {"a phone", "another phone", "a phone"}) {
        const Server::GameServer server(SettingsIn(client.Folder.Path));    // restarted each time
        const auto player = client.LogIn(server.Port(), token);
        ASSERT_TRUE(player);
        ids.push_back(player->PlayerId);
        EXPECT_GE(player->GetComponent<Models::PlayerSharedInventory>()->Rackspot->Entities.Count(), 3u);
        const auto tokens = client.Ask<GetPlayerTokensResponse>(Make<GetPlayerTokensRequest>())->Tokens;
        EXPECT_EQ(tokens.Count(), 1u);    // the same at each login
        client.LogOut();
    }
    EXPECT_EQ(ids[0], ids[2]);
    EXPECT_NE(ids[0], ids[1]);
}

struct Counter : Object {
    int Count = 0;
    void Raise() { ++Count; }
};

TEST(Login, WaitsForAServerThatComesLater) {
    TestClient client;
    Server::Settings settings = SettingsIn(client.Folder.Path);
    settings.Port = Server::GameServer(settings).Port();    // free again
    const auto lost = Make<Counter>();
    client.Network->OnDisconnect.Attach(Bind<&Counter::Raise>(lost));
    client.Connect(settings.Port);
    constexpr float Haste = 50;
    ASSERT_TRUE(client.RunUntil([&] { return lost->Count > 1; }, Haste));    // every failure is told
    const Server::GameServer server(settings);
    EXPECT_TRUE(client.RunUntil([&] { return client.Network->IsConected(); }, Haste));

    // From then on only the device's own network counts.
    bool isUnstable = false;
    client.Network->OnUnstableConnection.Attach(Bind(lost.Get(), [&](bool now) { isUnstable = now; }));
    for (const bool isOnline : {true, false, true}) {
        Engine::ChangeDevice().IsOnline = isOnline;
        client.Network->Current()->CheckInternet();
        EXPECT_EQ(isUnstable, !isOnline);
    }
}

TEST(Login, IsTriedAnewWhereTheServerSaysNothing) {
    TestClient client;
    const LocalWebServer server(
        [](const auto&, auto& answer) { answer.body() = R"({"Versions":[{"Version":"0.0.0"}]})"; });
    client.Network->Connect("ws" + server.Address().substr(4) + "/ws", "0.0.0", "a phone", "");
    const auto logins = [&] {
        return std::ranges::count_if(server.Requests(), [](const auto& asked) { return asked.target() == "/ws"; });
    };
    EXPECT_TRUE(client.RunUntil([&] { return logins() > 2; }, 50));
}

TEST(Login, TheGameGoesByTheServersClock) {
    TestClient client;
    Server::Settings settings = SettingsIn(client.Folder.Path);
    settings.HasDevelopers = true;
    const Server::GameServer server(settings);
    const auto hoursAhead = [] { return std::lround((TimeHelper::Now() - DateTime::UtcNow()).TotalSeconds() / 3600); };
    for (const auto& [warp, hours] :
         {std::pair("1.00:00:00", 24), std::pair("-2.12:00:00", -36), std::pair("1.12:00:00", 0)}) {
        client.LogIn(server.Port());
        auto time = Make<Testing::WarpTimeRequest>();
        time->TimeSpanString = warp;
        client.Ask<Testing::WarpTimeResponse>(time);
        client.LogOut();
        client.LogIn(server.Port());
        EXPECT_EQ(hoursAhead(), hours) << warp;
        client.LogOut();
    }
}

TEST(Login, PlayersLieWithOneServerOnly) {
    const TemporaryFolder folder;
    const Server::GameServer server(SettingsIn(folder.Path));
    EXPECT_THROW(Server::GameServer(SettingsIn(folder.Path)), Server::FolderTaken);
}

TEST(Login, TellsWhenTheClientIsTooOld) {
    TestClient client;
    const Server::GameServer server(SettingsIn(client.Folder.Path));
    const auto outdated = Make<Counter>();
    client.Network->OnClientVersionOutdated.Attach(Bind<&Counter::Raise>(outdated));
    client.Network->Connect("ws://127.0.0.1:" + std::to_string(server.Port()) + "/ws", "0.9.0", "a phone", "");
    EXPECT_TRUE(client.RunUntil([&] { return outdated->Count > 0; }));
    EXPECT_FALSE(client.Network->IsConected());
}

TEST(Advertisements, ArePaidToWhoHasWatchedThem) {
    TestClient client;
    const Server::GameServer server(SettingsIn(client.Folder.Path));
    const auto player = client.LogIn(server.Port());
    List<Text> paid = List<Text>::Empty();
    const auto owner = Make<Counter>();
    client.Network->RegisterHandler<AdPlacementRewardReceivedResponse>(
        Bind(owner.Get(), [&](const Ref<AdPlacementRewardReceivedResponse>& push) { paid.Add(push->EntityId); }));
    const std::string address =
        "http://127.0.0.1:" + std::to_string(server.Port()) + "/ads/watched?placement=3&player=";
    // A report whose answer was lost comes again with its number.
    for (const std::string& who :
         {*player->PlayerId + "&number=7", *player->PlayerId + "&number=7", std::string("nobody")}) {
        const auto call = Engine::Send(WebRequest::Get(address + who));
        ASSERT_TRUE(client.RunUntil([&] { return call->IsDone(); }));
        EXPECT_EQ(call->IsSuccess(), who != "nobody");
    }
    client.Settle();
    EXPECT_EQ(paid, List<Text>{"silver_pack_1"});
}

/// A phone that logs in, brings its settings up to date and logs out.
class Configs : public testing::Test {
protected:
    Configs() {
        std::filesystem::create_directories(Content);
        for (const char* part : {"/configs", "/server"})
            std::filesystem::copy(std::string(CONTENT_FOLDER) + part, Content + part);
        Phone.Network->RegisterHandler<ConfigListResponse>(Bind([this](const Ref<ConfigListResponse>& answer) {
            for (const auto& config : answer->Configs) Fetched.push_back(config->ConfigName);
        }));
    }

    /// Gives what had to be fetched.
    std::vector<Text> Update() {
        Server::Settings settings = SettingsIn(Phone.Folder.Path);
        settings.ContentFolder = Content;
        const Server::GameServer server(settings);
        Phone.LogIn(server.Port());
        Fetched.clear();
        const auto ready = Make<Counter>();
        Stored = Make<ConfigSystem>();
        Stored->OnConfigSystemInited.Attach(Bind<&Counter::Raise>(ready));
        Stored->Init(Phone.Network);
        EXPECT_TRUE(Phone.RunUntil([&] { return ready->Count > 0; }));
        Phone.LogOut();
        return Fetched;
    }

    TestClient Phone;
    std::string Content = Phone.Folder.Path + "/content";
    Ref<ConfigSystem> Stored;
    std::vector<Text> Fetched;
};

TEST_F(Configs, AreFetchedOnceAndWhenTheyChange) {
    EXPECT_GT(Update().size(), 60u);
    EXPECT_TRUE(Stored->GetOrLoadTypedConfig<RoomsConfig>()->GetRoomData(1));
    EXPECT_EQ(Update(), std::vector<Text>());
    Files::Write(Content + "/configs/GivingQuestsConfig.json", R"({"GivingDailyQuestsCount": 1})");
    EXPECT_EQ(Update(), std::vector<Text>{"GivingQuestsConfig"});

    // What could not be written is fetched again, though there is something of that name.
    Files::Write(Content + "/configs/GivingQuestsConfig.json", R"({"GivingDailyQuestsCount": 2})");
    const std::string path = ConfigSystem::GetConfigPath("GivingQuestsConfig");
    std::filesystem::remove(path);
    std::filesystem::create_directories(path + "/in the way");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Update(), std::vector<Text>{"GivingQuestsConfig"});
}

TEST_F(Configs, AreFetchedAgainWhenTheirFilesAreDamaged) {
    Update();
    Files::Write(ConfigSystem::GetConfigPath("RoomsConfig"), "no config");
    Stored = Make<ConfigSystem>();
    const auto spare = Make<RoomsConfig>();
    Stored->Spare = [&](const std::string&) { return spare; };
    EXPECT_EQ(Stored->GetOrLoadTypedConfig<RoomsConfig>(), spare);
    std::filesystem::remove(ConfigSystem::GetConfigPath("EmojiConfig"));
    EXPECT_EQ(Update(), (std::vector<Text>{"RoomsConfig", "EmojiConfig"}));
    EXPECT_TRUE(Stored->GetOrLoadTypedConfig<RoomsConfig>());
}

}    // namespace
