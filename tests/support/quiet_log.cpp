// Keeps the log of passing tests off the terminal. It is printed with a failure, or when the program breaks
// off; with TEST_LOG=1 it is printed as it comes.

#include <gtest/gtest.h>

#include <csignal>
#include <cstdlib>
#include <mutex>
#include <vector>

#include "engine/core/log.h"

namespace {

using Engine::LogEntry;
using Engine::LogKind;

constexpr LogKind Nothing = static_cast<LogKind>(static_cast<int>(LogKind::Exception) + 1);

class QuietLog final : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest&) override {
        Engine::SetTerminalLogKind(Nothing);
        Engine::AddLogListener([this](const LogEntry& entry) {
            const std::lock_guard lock(_mutex);
            if (entry.Kind != LogKind::Info) _held.push_back(entry);
        });
        _toBreakOff = this;
        for (const int signal : {SIGABRT, SIGSEGV, SIGFPE, SIGBUS, SIGTERM}) std::signal(signal, BreakOff);
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        std::unique_lock lock(_mutex);
        std::vector<LogEntry> held = std::exchange(_held, {});
        lock.unlock();
        if (test.result()->Failed()) Print(std::move(held));
    }

    static void Print(std::vector<LogEntry> entries) {
        Engine::SetTerminalLogKind(LogKind::Warning);
        for (LogEntry& entry : entries) Engine::WriteLog(std::move(entry));
        Engine::SetTerminalLogKind(Nothing);
    }
    static void BreakOff(int signal) {
        std::signal(signal, SIG_DFL);
        Print(_toBreakOff->_held);
        std::raise(signal);
    }

    std::mutex _mutex;
    std::vector<LogEntry> _held;    // since the last test
    static inline const QuietLog* _toBreakOff = nullptr;
};

const bool IsQuiet = [] {
    if (!std::getenv("TEST_LOG")) testing::UnitTest::GetInstance()->listeners().Append(new QuietLog);
    return true;
}();

}    // namespace
