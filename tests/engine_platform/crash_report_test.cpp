#include <gtest/gtest.h>

#include <csignal>

#include "engine/core/log.h"
#include "engine/platform/crash_report.h"
#include "support/temporary_folder.h"

namespace {

TEST(CrashReport, TellsTheNextRunWhatHappenedOnce) {
    const TemporaryFolder folder;
    const std::string file = folder.Path + "/crash.txt";
    const auto breakDown = [&] {
        Engine::CrashReport::Open(file);
        for (const char* player : {"nobody", "player 7"}) Engine::CrashReport::Note("player_id", player);
        for (int i = 0; i < 30; ++i) LogInfo("match", "line ", i);
        std::raise(SIGSEGV);
    };
    EXPECT_EXIT(breakDown(), testing::KilledBySignal(SIGSEGV), "");

    const std::string report = Engine::CrashReport::Open(file);
    EXPECT_TRUE(report.starts_with("player_id: player 7\n[match] line 5\n")) << report;
    EXPECT_NE(report.find("[match] line 29\n"), std::string::npos);
    EXPECT_EQ(Engine::CrashReport::Open(file), "");
}

}    // namespace
