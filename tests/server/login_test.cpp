#include <gtest/gtest.h>

#include <filesystem>

#include "client.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/match/rooms_config.h"
#include "network/data/config_system.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/config_delivery.h"
#include "server/game_server.h"

namespace {

using namespace Shared::Messages;
using Client::ConfigSystem;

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
        client.LogOut();
    }
    EXPECT_EQ(ids[0], ids[2]);
    EXPECT_NE(ids[0], ids[1]);
}

/// What the client asks for after a login.
struct ConfigWatch : Object {
    std::vector<Text> Fetched;
    int Ready = 0;
    void Take(const Ref<ConfigListResponse>& answer) {
        for (const auto& config : answer->Configs) Fetched.push_back(config->ConfigName);
    }
    void Count() { ++Ready; }
};

TEST(Configs, AreFetchedOnceAndAfterAChange) {
    TestClient client;
    const std::string content = client.Folder.Path + "/content";
    std::filesystem::create_directories(content);
    for (const char* part : {"/configs", "/server"})
        std::filesystem::copy(std::string(CONTENT_FOLDER) + part, content + part);

    std::vector<Text> fetched[3];
    for (auto& names : fetched) {
        Server::Settings settings = SettingsIn(client.Folder.Path);
        settings.ContentFolder = content;
        const Server::GameServer server(settings);
        ASSERT_TRUE(client.LogIn(server.Port()));

        const auto configs = Make<ConfigSystem>();
        const auto watch = Make<ConfigWatch>();
        client.Network->RegisterHandler(Bind<&ConfigWatch::Take>(watch));
        configs->OnConfigSystemInited.Attach(Bind<&ConfigWatch::Count>(watch));
        configs->Init(client.Network);
        ASSERT_TRUE(client.RunUntil([&] { return watch->Ready > 0; }));
        names = watch->Fetched;
        EXPECT_TRUE(configs->GetOrLoadTypedConfig<Configs::RoomsConfig>()->GetRoomData(1));
        client.LogOut();
        if (&names == &fetched[1])
            Files::Write(content + "/configs/GivingQuestsConfig.json", R"({"GivingDailyQuestsCount": 1})");
    }
    EXPECT_GT(fetched[0].size(), 60u);
    EXPECT_EQ(fetched[1], std::vector<Text>());
    EXPECT_EQ(fetched[2], std::vector<Text>{"GivingQuestsConfig"});
}

}    // namespace
