#pragma once

#include <functional>
#include <sstream>
#include <string>
#include <string_view>

namespace Engine {

enum class LogKind { Info, Warning, Error, Assert, Exception };

struct LogEntry {
    LogKind Kind = LogKind::Info;
    std::string Part;    // which part of the game speaks: "match", "wire" …
    std::string Message;
    std::string StackTrace;    // empty unless somebody asked for traces of this kind
};

/// The engine's log. Any thread may write; listeners run on the writing thread, in the order added.
/// Lines carry no keys, passwords or addresses.
void WriteLog(LogEntry entry);

using LogListener = std::function<void(const LogEntry&)>;
int AddLogListener(LogListener listener);    // gives the number that takes it away again
void RemoveLogListener(int number);

/// Lines below this kind do not reach the terminal; listeners get everything.
void SetTerminalLogKind(LogKind least);

template <class... Parts>
std::string Join(const Parts&... parts) {
    std::ostringstream out;
    (out << ... << parts);
    return std::move(out).str();
}

template <class... Parts>
void LogInfo(std::string_view part, const Parts&... message) {
    WriteLog({LogKind::Info, std::string(part), Join(message...), {}});
}
template <class... Parts>
void LogWarning(std::string_view part, const Parts&... message) {
    WriteLog({LogKind::Warning, std::string(part), Join(message...), {}});
}
template <class... Parts>
void LogError(std::string_view part, const Parts&... message) {
    WriteLog({LogKind::Error, std::string(part), Join(message...), {}});
}

}    // namespace Engine

using Engine::Join;
using Engine::LogError;
using Engine::LogInfo;
using Engine::LogWarning;
