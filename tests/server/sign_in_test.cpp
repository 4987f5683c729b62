#include "match_flow/lane_shell/sign_in.h"

#include <gtest/gtest.h>

#include <optional>

#include "client.h"
#include "core_loop/resources/resource_system.h"
#include "engine/scene/time.h"
#include "foundation/config/project_configuration.h"
#include "server/game_server.h"
#include "support/local_web_server.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/reconnect_window.h"

namespace {

/// Somebody on the lane whose server comes and goes.
class SignInTest : public testing::Test {
protected:
    SignInTest() {
        Client::ResourceSystem::Initialize();
        UISystem::CreateRootPanel();
        StartServer();
        _settings.Port = _server->Port();
        Configuration->ServerAdress = "ws://127.0.0.1:" + std::to_string(_settings.Port) + "/ws";
        Configuration->UseVersiontoURLAddress = false;
    }

    void StartServer() { _server.emplace(_settings); }
    void StopServer() { _server.reset(); }
    void Begin() {
        Lane = Make<Game::SignIn>();
        Lane->Start();
    }

    template <class Condition>
    bool RunUntil(Condition isMet) {
        constexpr float Haste = 100;
        return _client.RunUntil(isMet, Haste);
    }
    bool RunUntilTroubleIs(const std::string& words) {
        return RunUntil([&] { return Lane->Trouble().Get() == words; });
    }
    static bool IsHeldUp() {
        return bool(WindowsPool::Instance().GetActiveController<UISystem::ReconnectWindowController>());
    }

private:
    TestClient _client;
    Server::Settings _settings{
        .Port = 0, .DataFolder = _client.Folder.Path + "/server", .ContentFolder = CONTENT_FOLDER};
    std::optional<Server::GameServer> _server;

protected:
    Ref<ConfigurationData> Configuration = ProjectConfiguration::Instance().StaticData;
    Ref<Game::SignIn> Lane;
};

TEST_F(SignInTest, TheGameGoesOnWithoutAServer) {
    StopServer();
    Begin();
    EXPECT_FALSE(Lane->Trouble().Get().empty());
    StartServer();
    ASSERT_TRUE(RunUntil([&] { return Lane->IsDone(); }));
    EXPECT_EQ(Lane->Trouble().Get(), "");

    StopServer();
    ASSERT_TRUE(RunUntil([] { return IsHeldUp(); }));
    EXPECT_EQ(Lane->Trouble().Get(), "");
    ASSERT_TRUE(RunUntil([] { return !IsHeldUp(); }));    // not for long
    EXPECT_FALSE(Lane->Trouble().Get().empty());
    const double end = Time::RealNow() + 20;    // and not at each further attempt
    EXPECT_TRUE(RunUntil([&] { return Time::RealNow() > end || IsHeldUp(); }));
    EXPECT_FALSE(IsHeldUp());
    StartServer();
    EXPECT_TRUE(RunUntilTroubleIs(""));
}

TEST_F(SignInTest, MaintenanceIsAnnounced) {
    std::atomic<bool> isUnderMaintenance = true;
    LocalWebServer directory([&](const auto&, LocalWebServer::Answer& answer) {
        answer.body() = isUnderMaintenance ? R"({"MaintenanceMessage":"Back at noon"})" : "{}";
    });
    Configuration->UseVersiontoURLAddress = true;
    Configuration->VersionToURLAdress = directory.Address();
    Begin();
    EXPECT_TRUE(RunUntilTroubleIs("Back at noon"));
    EXPECT_FALSE(Lane->Player());
    isUnderMaintenance = false;
    EXPECT_TRUE(RunUntil([&] { return Lane->IsDone(); }));
    EXPECT_EQ(Lane->Trouble().Get(), "");

    StopServer();
    EXPECT_TRUE(RunUntil([&] { return !Lane->Trouble().Get().empty(); }));
    isUnderMaintenance = true;    // somebody says so later
    EXPECT_TRUE(RunUntilTroubleIs("Back at noon"));
    StartServer();
    isUnderMaintenance = false;
    EXPECT_TRUE(RunUntilTroubleIs(""));
}

}    // namespace
