#include "engine/platform/crash_report.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstring>
#include <filesystem>
#include <iterator>
#include <mutex>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/stack_trace.h"
#include "engine/platform/files.h"

namespace Engine::CrashReport {
namespace {

constexpr std::size_t LastLines = 25;
constexpr int Breakdowns[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};
constexpr unsigned LongestReport = 3;    // seconds

/// Of fixed size: once the program has broken down, no memory can be asked for.
using Line = char[400];
struct Kept {
    Line File, Notes[4], Log[LastLines];
    std::size_t NextLine = 0;
    int Listener = 0;
    std::mutex Mutex;    // of those who write; the report reads without it
} g_kept;

void Fill(Line& line, std::string_view text) {
    const std::size_t length = std::min(text.size(), sizeof line - 1);
    std::memcpy(line, text.data(), length);
    line[length] = 0;
}

void Keep(const LogEntry& entry) {
    std::lock_guard lock(g_kept.Mutex);
    Fill(g_kept.Log[g_kept.NextLine++ % LastLines], Join("[", entry.Part, "] ", entry.Message));
}

void WriteLine(int file, const char* line) {
    if (!*line) return;
    if (write(file, line, std::strlen(line)) < 0 || write(file, "\n", 1) < 0) return;    // nobody to tell
}

void Report(int signal) {
    alarm(LongestReport);    // the trace asks for memory after all, and may wait for it for ever
    const int file = open(g_kept.File, O_WRONLY | O_CREAT | O_TRUNC, 0600);
    if (file >= 0) {
        for (const Line& note : g_kept.Notes) WriteLine(file, note);
        for (std::size_t i = 0; i < LastLines; ++i) WriteLine(file, g_kept.Log[(g_kept.NextLine + i) % LastLines]);
        WriteLine(file, StackTrace(1).c_str());
        close(file);
    }
    std::raise(signal);    // now with its usual end
}

}    // namespace

std::string Open(const std::string& file) {
    const std::string left = Files::Read(file).value_or("");
    std::error_code ignored;    // it is told again next time
    std::filesystem::remove(file, ignored);

    Fill(g_kept.File, file);
    RemoveLogListener(std::exchange(g_kept.Listener, AddLogListener(Keep)));
    StackTrace();    // the first one loads what the later ones need
    struct sigaction action {};
    action.sa_handler = Report;
    action.sa_flags = static_cast<int>(SA_RESETHAND | SA_NODEFER);
    for (const int signal : Breakdowns) sigaction(signal, &action, nullptr);
    return left;
}

void Note(std::string_view name, std::string_view value) {
    std::lock_guard lock(g_kept.Mutex);
    const std::string start = Join(name, ": ");
    for (Line& note : g_kept.Notes)
        if (!*note || std::string_view(note).starts_with(start)) return Fill(note, start + std::string(value));
}

}    // namespace Engine::CrashReport
