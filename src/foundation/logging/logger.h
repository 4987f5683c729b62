#pragma once

#include <atomic>
#include <exception>
#include <string>
#include <string_view>

#include "engine/core/describe.h"
#include "engine/core/log.h"
#include "engine/core/object.h"
#include "foundation/util/format.h"

/// What the match rules, which also run on the server, see of a logger.
class ILogger : public Object {
public:
    virtual void Log(std::string_view message) = 0;
    virtual void LogError(std::string_view message) = 0;
    virtual void LogWarning(std::string_view message) = 0;
    virtual void LogException(const std::exception& exception) = 0;
};

/// The client's levelled logger. A message is written when its level reaches both the logger's own
/// threshold and the common one. Texts may hold placeholders: LogInfo("{0} pins", 7). Any thread may log.
class Logger final : public ILogger {
public:
    ENUM_MEMBER(LoggingLevel, std::int32_t, None = -1, All, Info, Warning, Error)
    ENUM_MEMBER(StackTraceLevel, std::int32_t, None = -1, All, Info, Warning, Error)

    /// The sender's type stands in front of each line; the sender may go before its logger.
    Logger(const Object* sender, LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel);
    Logger(std::string sender, LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel);

    static Logger& Global();
    static void CreateGlobalLogger(LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel);
    static Ref<Logger> CreateLocalLogger(const Object* sender, LoggingLevel loggingLevel = LoggingLevel::All,
                                         StackTraceLevel stackTraceLevel = StackTraceLevel::All);

    static LoggingLevel CommonMaxLoggingLevel();
    static StackTraceLevel CommonMaxStacktraceLevel();
    static void SetCommonMaxLoggingLevel(LoggingLevel level);
    static void SetCommonMaxStackTraceLevel(StackTraceLevel level);

    void UpdateLoggingLevel(LoggingLevel level) { _loggingLevel = level; }
    void UpdateStackTraceLevel(StackTraceLevel level) { _stackTraceLevel = level; }
    bool CanLog(LoggingLevel messageLevel) const;

    void Log(std::string_view message) override { Write(Engine::LogKind::Info, message); }
    void LogWarning(std::string_view message) override { Write(Engine::LogKind::Warning, message); }
    void LogError(std::string_view message) override { Write(Engine::LogKind::Error, message); }
    void LogException(const std::exception& exception) override;

    void LogInfo(std::string_view message) { Log(message); }
    template <class... Values>
    void LogInfo(std::string_view message, const Values&... values) {
        WriteFormatted(Engine::LogKind::Info, message, {FormatValue(values)...});
    }
    template <class First, class... Values>
    void LogWarning(std::string_view message, const First& first, const Values&... values) {
        WriteFormatted(Engine::LogKind::Warning, message, {FormatValue(first), FormatValue(values)...});
    }
    template <class First, class... Values>
    void LogError(std::string_view message, const First& first, const Values&... values) {
        WriteFormatted(Engine::LogKind::Error, message, {FormatValue(first), FormatValue(values)...});
    }

private:
    void Write(Engine::LogKind kind, std::string_view message) const;
    void WriteFormatted(Engine::LogKind kind, std::string_view message,
                        std::initializer_list<FormatValue> values) const;
    void WriteBody(Engine::LogKind kind, std::string body) const;
    std::string Tag() const;

    Handle<const Object> _sender;
    std::string _senderText;
    std::atomic<LoggingLevel> _loggingLevel;
    std::atomic<StackTraceLevel> _stackTraceLevel;
};

/// What stands in front of a sender's lines: its type after the last '.'.
std::string GetTypeWithoutNamespace(const Object* sender);

/// The plain logger of the tools: no levels, no build version.
namespace Toolbox::Debugging::Logger {

void Log(std::string_view sender, std::string_view message);
void LogWarning(std::string_view sender, std::string_view message);
void LogError(std::string_view sender, std::string_view message);

}    // namespace Toolbox::Debugging::Logger
