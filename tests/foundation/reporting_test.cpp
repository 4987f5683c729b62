#include <gtest/gtest.h>

#include <boost/json.hpp>

#include "engine/core/device_facts.h"
#include "engine/scene/runtime.h"
#include "foundation/config/project_configuration.h"
#include "foundation/reporting/cloud_reporter.h"
#include "foundation/reporting/geo_location_helper.h"
#include "foundation/reporting/logger_loader.h"
#include "support/local_web_server.h"
#include "support/log_watch.h"
#include "support/temporary_folder.h"

namespace {

namespace json = boost::json;

std::string FromBase64(std::string_view text) {
    std::string data;
    unsigned bits = 0, count = 0;
    for (const char letter : text) {
        const std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
        if (letter == '=') break;
        bits = bits << 6 | static_cast<unsigned>(letters.find(letter));
        if ((count += 6) >= 8) data += static_cast<char>(bits >> (count -= 8));
    }
    return data;
}

class ReportingTest : public testing::Test {
protected:
    TemporaryFolder Folder;
    Runtime Game;
    ConfigurationData& Settings = *ProjectConfiguration::Instance().StaticData;

    template <class Condition>
    bool RunUntil(Condition isMet) {
        return RunPostedUntil([&] {
            Game.RunFrame(0.1f);
            return isMet();
        });
    }
};

TEST_F(ReportingTest, ErrorLinesReachTheCollectorInOrder) {
    const LocalWebServer collector;
    Settings.CloudReporterAdress = collector.Address() + "/logs";
    const Ref<CloudReporter> reporter = Make<CloudReporter>([] { return "player 1"; });
    reporter->Start();
    LogWarning("test", "only a warning");
    std::thread([] { LogError("test", "from another thread"); }).join();
    LogError("test", "second \"quoted\"");
    Logger("Sender", Logger::LoggingLevel::All, Logger::StackTraceLevel::All).LogError("third");
    ASSERT_TRUE(RunUntil([&] { return collector.Requests().size() == 3; }));

    std::set<std::string> ids;
    const char* const conditions[] = {"<b>[test]</b><i>from another thread</i>",
                                      "<b>[test]</b><i>second \"quoted\"</i>", "<b>[Sender]</b><i><b>third</b></i>"};
    for (int i = 0; i < 3; ++i) {
        const auto request = collector.Requests()[i];
        EXPECT_EQ(request["content-type"], "application/json");
        const json::object message = json::parse(request.body()).as_object();
        ids.insert(std::string(message.at("RequestId").as_string()));
        const json::array& records = message.at("Records").as_array();
        ASSERT_EQ(records.size(), 1u);
        const json::object payload = json::parse(FromBase64(records[0].at("Data").as_string())).as_object();
        EXPECT_EQ(payload.at("Condition").as_string(),
                  std::string(conditions[i]) + "\nBuildVersion: " + Device().BuildVersion);
        EXPECT_EQ(payload.at("PlayerId").as_string(), "player 1");
        EXPECT_EQ(payload.at("DeviceId").as_string().size(), 64u);    // a digest: the identifier is a login
        EXPECT_EQ(payload.at("Timestamp"), message.at("Timestamp"));
    }
    EXPECT_EQ(ids.size(), 3u);

    reporter->Stop();
    LogError("test", "after the end");
    Game.RunFor(1);
    EXPECT_EQ(collector.Requests().size(), 3u);
}

TEST_F(ReportingTest, ACollectorThatFailsIsMentionedOnce) {
    const LocalWebServer collector([](const auto&, auto& answer) { answer.result(500); });
    const LogWatch log;
    const Ref<CloudReporter> reporter = Make<CloudReporter>([] { return ""; });
    reporter->Start();
    Settings.CloudReporterAdress = collector.Address();
    for (int i = 0; i < 3; ++i) LogError("test", "slip ", i);
    ASSERT_TRUE(RunUntil([&] { return collector.Requests().size() == 3; }));

    Settings.CloudReporterAdress = "http://127.0.0.1:1/?key=secret";    // nobody there
    LogError("test", "slip 4");
    Game.RunFor(1);
    EXPECT_EQ(log.Count("the collector takes no error lines"), 1);
    EXPECT_EQ(log.Count(Engine::LogKind::Error), 4);    // none from the reporter itself
    EXPECT_EQ(log.Count("secret"), 0);
}

TEST_F(ReportingTest, UploadsASavedLog) {
    const LocalWebServer service;
    Settings.LogUploadAddress = service.Address() + "/devlogs/upload/";
    const LogWatch log;
    EXPECT_FALSE(LoggerLoader::UploadLog("").Has());
    EXPECT_EQ(log.Count(Engine::LogKind::Error), 1);
    EXPECT_FALSE(LoggerLoader::UploadLog(Folder.Path + "/logs.txt").Has());
    EXPECT_EQ(log.Count(Engine::LogKind::Error), 3);

    Files::Write(Folder.Path + "/logs.txt", "all the lines");
    EXPECT_EQ(LoggerLoader::UploadLog(Folder.Path + "/logs.txt"), "all the lines");
    ASSERT_TRUE(RunUntil([&] { return log.Count("Form upload complete!") == 1; }));
    const std::string body = service.Requests()[0].body();
    EXPECT_LT(body.find("name=\"Content-Type\"\r\n\r\nbinary/octet-stream"), body.find("filename=\"Log.txt\""));
    EXPECT_NE(body.find("all the lines"), std::string::npos);
}

TEST_F(ReportingTest, FindsTheDevice) {
    const LocalWebServer service([](const auto& request, auto& answer) {
        answer.body() = R"({"countryCode":"US","regionName":"Virginia","city":"{0}","zip":"1"})";
        if (request.target() != "/json/?key=abcdefghijklmno") answer.result(403);
    });
    Settings.GeolocationAddress = service.Address();
    Settings.GeolocationKey = "abcdefghijklmno";
    std::string found;
    GeoLocationHelper::OnLocationReceived().Attach(
        Bind([&](const GeoLocationHelper::LocationData& data) { found = data.ToString(); }));
    GeoLocationHelper::RequestLocation();
    ASSERT_TRUE(RunUntil([&] { return !found.empty(); }));
    EXPECT_EQ(found, "|US|Virginia||{0}|");

    using GeoLocationHelper::LocationData;
    const struct {
        const char* Text;
        bool NeedsButton;
    } cases[] = {{"|US|Virginia||{0}|", true},
                 {"x|us|CALIFORNIA|CA||", true},
                 {"|us|Nevada|||", false},
                 {"||Virginia|||", false},
                 {"", false},
                 {"|us", false}};
    for (const auto& c : cases)
        EXPECT_EQ(GeoLocationHelper::IsCCPAOrVDPL(*LocationData::CreateFromString(c.Text)), c.NeedsButton) << c.Text;
    EXPECT_EQ(LocationData::CreateFromString(found)->ToString(), found);
}

}    // namespace
