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
        struct sigaction print {};
        print.sa_handler = BreakOff;
        print.sa_flags = SA_ONSTACK;
        for (const int signal : {SIGABRT, SIGSEGV, SIGFPE, SIGBUS}) sigaction(signal, &print, &_before[signal]);
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        std::unique_lock lock(_mutex);
        const std::vector<LogEntry> held = _held;
        lock.unlock();
        if (test.result()->Failed()) Print(held);
        lock.lock();
        _held.clear();    // also what the printing has added
    }

    static void Print(const std::vector<LogEntry>& entries) {
        Engine::SetTerminalLogKind(LogKind::Warning);
        for (const LogEntry& entry : entries) Engine::WriteLog(entry);
        Engine::SetTerminalLogKind(Nothing);
    }
    /// The fault comes again as soon as this returns, and then meets whoever handled it before.
    static void BreakOff(int signal) {
        sigaction(signal, &_before[signal], nullptr);
        Print(std::vector(_toBreakOff->_held));
    }

    std::mutex _mutex;
    std::vector<LogEntry> _held;    // since the last test
    static inline const QuietLog* _toBreakOff = nullptr;
    static inline struct sigaction _before[NSIG];
};

const bool IsQuiet = [] {
    if (!std::getenv("TEST_LOG")) testing::UnitTest::GetInstance()->listeners().Append(new QuietLog);
    return true;
}();

}    // namespace
