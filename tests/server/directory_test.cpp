#include <gtest/gtest.h>

#include "client.h"
#include "foundation/config/project_configuration.h"
#include "network/data/connection_module.h"
#include "support/local_web_server.h"

namespace {

TEST(Directory, SaysWhichServerIsForThisBuild) {
    const struct {
        const char* Name;
        std::string Body;
        std::string Address;
        bool MayConnect;
    } cases[] = {
        {"the first of two", R"({"Items":[{"Version":"0.0.0","URL":"ws://a"},{"Version":"0.0.0","URL":"ws://b"}]})",
         "ws://a", true},
        {"another build", R"({"Items":[{"Version":"0.0.0-B","URL":"ws://a"}]})", "ws://own", true},
        {"maintenance", R"({"Items":[],"MaintenanceMessage":"Back at noon"})", "ws://own", false},
        {"no document", "<html>", "ws://own", true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        TestClient client;
        int asked = 0;
        std::vector<std::string> targets;
        LocalWebServer web([&](const LocalWebServer::Request& request, LocalWebServer::Answer& answer) {
            targets.emplace_back(request.target());
            if (++asked == 1) return answer.result(503);    // it asks again, for the same address
            answer.body() = c.Body;
        });
        const auto settings = ProjectConfiguration::Instance().StaticData;
        settings->ServerAdress = "ws://own";
        settings->Version = "0.0.0";
        settings->UseVersiontoURLAddress = true;
        settings->VersionToURLAdress = web.Address() + "/version.json";

        const auto module = Make<Client::ConnectionModule>();
        const Task<bool> load = module->LoadVersion();
        EXPECT_TRUE(client.RunUntil([&] { return load.IsDone(); }, 50));
        EXPECT_EQ(load.Value(), c.MayConnect);
        EXPECT_EQ(module->ServerAddress, c.Address);
        EXPECT_EQ(web.Requests().size(), 2u);
        EXPECT_EQ(targets[0], targets[1]);
    }
}

}    // namespace
