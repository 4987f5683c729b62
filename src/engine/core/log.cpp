/*
 * Sends log entries to the terminal and to registered listeners. The list of listeners is never
 * changed in place: adding or removing copies it under g_mutex and swaps in the copy, while
 * WriteLog runs through the list it fetched. A listener removed meanwhile may therefore still get
 * an entry that is under way.
 */
#include "engine/core/log.h"

#include <atomic>
#include <cstdio>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/core/stack_trace.h"

namespace Engine {
namespace {

struct Listener {
    int Number;
    LogListener Call;
};
using Listeners = std::vector<Listener>;

std::mutex g_mutex;
std::shared_ptr<const Listeners> g_listeners = std::make_shared<Listeners>();
int g_lastNumber = 0;
std::atomic<LogKind> g_terminalKind = LogKind::Warning;

std::shared_ptr<const Listeners> CurrentListeners() {
    std::lock_guard lock(g_mutex);
    return g_listeners;
}

/// Some lines have marks for the game's console, which shows them in bold and colour.
std::string WithoutMarks(std::string text) {
    // After an erase the search goes on at the same place, where the following text has moved up.
    for (const std::string_view mark : {"<b>", "</b>", "<color=red>", "</color>"})
        for (auto place = text.find(mark); place != std::string::npos; place = text.find(mark, place))
            text.erase(place, mark.size());
    return text;
}

void PrintToTerminal(const LogEntry& entry) {
    // Indexed by LogKind, so the order must follow that enumeration.
    static const char* const Names[] = {"info", "warning", "error", "assert", "exception"};
    std::fprintf(stderr, "%s [%s] %s\n", Names[static_cast<int>(entry.Kind)], entry.Part.c_str(),
                 WithoutMarks(entry.Message).c_str());
}

}    // namespace

void WriteLog(LogEntry entry) {
    if (entry.Kind >= g_terminalKind.load(std::memory_order_relaxed)) PrintToTerminal(entry);
    const auto listeners = CurrentListeners();
    // A trace is taken for errors and above, unless the entry brings one or nobody listens.
    if (entry.Kind >= LogKind::Error && entry.StackTrace.empty() && !listeners->empty())
        entry.StackTrace = StackTrace(1);
    // Called without the lock: a listener may log, add or remove.
    for (const Listener& listener : *listeners) listener.Call(entry);
}

int AddLogListener(LogListener listener) {
    std::lock_guard lock(g_mutex);
    auto changed = std::make_shared<Listeners>(*g_listeners);
    // Numbers count up from 1 and are not given again after a removal.
    changed->push_back({++g_lastNumber, std::move(listener)});
    g_listeners = changed;
    return g_lastNumber;
}

void RemoveLogListener(int number) {
    std::lock_guard lock(g_mutex);
    auto changed = std::make_shared<Listeners>(*g_listeners);
    std::erase_if(*changed, [number](const Listener& listener) { return listener.Number == number; });
    g_listeners = changed;
}

void SetTerminalLogKind(LogKind least) { g_terminalKind = least; }

}    // namespace Engine
