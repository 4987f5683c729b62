/*
 * Filters messages by level, adds sender and build version and hands them to the engine's log. The
 * log calls end in Write or WriteFormatted, which test the level before building any text and then
 * share WriteBody. Two process-wide thresholds apply beside each logger's own, and all of them are
 * atomics, so they can change while other threads log. Notices about a changed common threshold
 * and the lines of the tools go through WritePlain and skip the level test.
 */
#include "foundation/logging/logger.h"

#include "engine/core/device_facts.h"
#include "engine/core/stack_trace.h"
#include "engine/core/type_name.h"

namespace {

std::atomic<Logger::LoggingLevel> g_commonLoggingLevel = Logger::LoggingLevel::All;
std::atomic<Logger::StackTraceLevel> g_commonStackTraceLevel = Logger::StackTraceLevel::All;

/// Both kinds of level count alike: Info 1, Warning 2, Error 3.
int LevelOf(Engine::LogKind kind) { return static_cast<int>(kind) + 1; }

// "Game.Pin" gives "Pin". Without a dot rfind gives npos, and npos + 1 wraps to 0, which keeps the
// whole name.
std::string AfterLastDot(const std::string& name) { return name.substr(name.rfind('.') + 1); }

void WritePlain(Engine::LogKind kind, std::string message) { Engine::WriteLog({kind, "game", std::move(message), {}}); }

void WriteToolLine(Engine::LogKind kind, std::string_view sender, std::string_view message) {
    WritePlain(kind, Engine::Join("<b>[", sender, "]</b> <i>", message, "</i>"));
}

}    // namespace

std::string GetTypeWithoutNamespace(const Object* sender) {
    // typeid of a dereferenced object gives its dynamic type, so a derived sender shows its own
    // name. On a null pointer it would throw, hence the test.
    return sender ? AfterLastDot(TypeName(typeid(*sender))) : std::string();
}

Logger::Logger(const Object* sender, LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel)
    : _sender(sender), _loggingLevel(loggingLevel), _stackTraceLevel(stackTraceLevel) {}
Logger::Logger(std::string sender, LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel)
    : _senderText(std::move(sender)), _loggingLevel(loggingLevel), _stackTraceLevel(stackTraceLevel) {}

Logger& Logger::Global() {
    // Made on first use, which C++ guards against several threads at once. Without a sender its
    // lines carry no tag.
    static const Ref<Logger> logger = CreateLocalLogger(nullptr);
    return *logger;
}
// Makes no new logger but sets the thresholds of the existing one, so references from Global()
// stay valid.
void Logger::CreateGlobalLogger(LoggingLevel loggingLevel, StackTraceLevel stackTraceLevel) {
    Global().UpdateLoggingLevel(loggingLevel);
    Global().UpdateStackTraceLevel(stackTraceLevel);
}
Ref<Logger> Logger::CreateLocalLogger(const Object* sender, LoggingLevel loggingLevel,
                                      StackTraceLevel stackTraceLevel) {
    return Make<Logger>(sender, loggingLevel, stackTraceLevel);
}

Logger::LoggingLevel Logger::CommonMaxLoggingLevel() { return g_commonLoggingLevel; }
Logger::StackTraceLevel Logger::CommonMaxStacktraceLevel() { return g_commonStackTraceLevel; }

void Logger::SetCommonMaxLoggingLevel(LoggingLevel level) {
    // Written before the new value is stored, while the getter still gives the old one.
    WritePlain(Engine::LogKind::Info, Format("<i>CommonMaxLoggingLevel will be change from {0} to {1}</i>",
                                             EnumName(CommonMaxLoggingLevel()), EnumName(level)));
    g_commonLoggingLevel = level;
}
void Logger::SetCommonMaxStackTraceLevel(StackTraceLevel level) {
    WritePlain(Engine::LogKind::Info, Format("<i>CommonMaxStackTraceLevel will be change from {0} to {1}</i>",
                                             EnumName(CommonMaxStacktraceLevel()), EnumName(level)));
    g_commonStackTraceLevel = level;
}

bool Logger::CanLog(LoggingLevel messageLevel) const {
    // The stricter threshold decides. With Warning (2) on the logger and All (0) in common, Info
    // (1) is dropped, while Warning and Error (3) pass.
    return messageLevel >= _loggingLevel.load() && messageLevel >= g_commonLoggingLevel.load();
}

void Logger::LogException(const std::exception& exception) {
    // Goes through Write and not WriteFormatted, so braces in the exception's text are not taken
    // for placeholders.
    Write(Engine::LogKind::Error, TypeName(typeid(exception)) + ": " + exception.what());
}

void Logger::Write(Engine::LogKind kind, std::string_view message) const {
    if (CanLog(LoggingLevel(LevelOf(kind)))) WriteBody(kind, Engine::Join("<b>", message, "</b>"));
}
void Logger::WriteFormatted(Engine::LogKind kind, std::string_view message,
                            std::initializer_list<FormatValue> values) const {
    if (CanLog(LoggingLevel(LevelOf(kind)))) WriteBody(kind, FormatValues(message, values));
}

void Logger::WriteBody(Engine::LogKind kind, std::string body) const {
    // The tag "Pin" and the body "<b>hit</b>" give "<b>[Pin]</b><i><b>hit</b></i>".
    if (const std::string tag = Tag(); !tag.empty()) body = "<b>[" + tag + "]</b><i>" + body + "</i>";

    const auto level = StackTraceLevel(LevelOf(kind));
    // Traces have two thresholds of their own, so a message can be written without one. The stack
    // is walked only when both let the level through.
    const bool isTraced = level >= _stackTraceLevel.load() && level >= g_commonStackTraceLevel.load();
    Engine::WriteLog({kind, "game", body + "\nBuildVersion: " + Device().BuildVersion,
                      isTraced ? Engine::StackTrace(2) : std::string()});
}

// A sender given as text wins over an object. With neither the tag is empty, and WriteBody leaves
// the brackets out.
std::string Logger::Tag() const { return _senderText.empty() ? GetTypeWithoutNamespace(_sender.Get()) : _senderText; }

namespace Toolbox::Debugging {

void Logger::Log(std::string_view sender, std::string_view message) {
    WriteToolLine(Engine::LogKind::Info, sender, message);
}
void Logger::LogWarning(std::string_view sender, std::string_view message) {
    WriteToolLine(Engine::LogKind::Warning, sender, message);
}
void Logger::LogError(std::string_view sender, std::string_view message) {
    WriteToolLine(Engine::LogKind::Error, sender, message);
}

}    // namespace Toolbox::Debugging
