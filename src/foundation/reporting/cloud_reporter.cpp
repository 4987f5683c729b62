/*
 * Picks error lines out of the log and posts them to a collector. A line passes through two
 * queues: the listener puts it into the locked list on the writing thread, and the scheduled
 * Update moves it to the waiting queue, which needs no lock of its own. SendNext takes one line at
 * a time, and each answer starts the next request, so that no two are under way together.
 */
#include "foundation/reporting/cloud_reporter.h"

#include "engine/core/device_facts.h"
#include "engine/core/guid.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/platform/hash.h"
#include "engine/platform/system.h"
#include "engine/platform/web_request.h"
#include "foundation/config/project_configuration.h"
#include "foundation/reporting/logger_loader.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/base64.h"
#include "foundation/util/time_helper.h"

namespace {

constexpr float SendInterval = 0.3f;
constexpr double AnswerTimeout = 10;
constexpr std::size_t MostWaiting = 200;    // an error in each frame and a silent collector must not fill the memory

/// The developers need to know who speaks, and of which build. What a Logger has written says both.
std::string WithOrigin(const Engine::LogEntry& entry) {
    if (entry.Message.find("\nBuildVersion: ") != std::string::npos) return entry.Message;
    return Engine::Join("<b>[", entry.Part, "]</b><i>", entry.Message, "</i>\nBuildVersion: ", Device().BuildVersion);
}

}    // namespace

void CloudReporter::Start() {
    if (_listener) return;
    // The listener holds the shared list and not the reporter, so a line being written on another
    // thread while the reporter is destroyed still has a list to go to.
    _listener = Engine::AddLogListener([captured = _captured](const Engine::LogEntry& entry) {
        if (entry.Kind < Engine::LogKind::Error) return;
        std::lock_guard lock(captured->Mutex);
        // When full, the new line is dropped and the older ones stay, as the first errors tend to
        // show the cause.
        if (captured->Logs.size() < MostWaiting) captured->Logs.push_back({WithOrigin(entry), entry.StackTrace});
    });
    Director::Instance().GlobalScheduler().ScheduleUpdate(Bind<&CloudReporter::Update>(this), SendInterval);
}

void CloudReporter::Stop() {
    if (!_listener) return;
    StopListening();
    Director::Instance().GlobalScheduler().UnscheduleAllByTarget(this);
}

void CloudReporter::StopListening() { Engine::RemoveLogListener(std::exchange(_listener, 0)); }

void CloudReporter::Update() {
    std::vector<Log> logs;
    {
        std::lock_guard lock(_captured->Mutex);
        // Swapping keeps the lock short, so threads that write errors hardly wait.
        logs.swap(_captured->Logs);
    }
    for (Log& log : logs)
        if (_waiting.size() < MostWaiting) _waiting.push_back(std::move(log));
    if (!_isSending) SendNext();
}

void CloudReporter::SendNext() {
    const std::string address = ProjectConfiguration::Instance().StaticData->CloudReporterAdress.OrEmpty();
    // Without an address the lines are dropped instead of being kept for later.
    if (address.empty()) _waiting.clear();
    if (_waiting.empty()) return;

    WebRequest request = WebRequest::Post(address, MakeRecord(_waiting.front()), "application/json");
    request.TimeoutSeconds = AnswerTimeout;
    _waiting.pop_front();
    // Set before sending, because the answer clears it; while it stands, Update starts no second
    // request.
    _isSending = true;
    const auto onDone = Bind(this, [this](const WebCall& call) {
        _isSending = false;
        // No error line: it would be sent in turn.
        if (!call.IsSuccess() && !_hasFailed)
            LogWarning("reporting", "the collector takes no error lines, they are lost: ", call.Error());
        // Allows one warning for each run of failures: after fail, fail, success, fail, the first
        // and the last have warned.
        _hasFailed = !call.IsSuccess();
        SendNext();
    });
    Engine::Send(std::move(request), onDone);
}

std::string CloudReporter::MakeRecord(const Log& log) const {
    // Time and player are those of the sending, not of the moment the line was written.
    const std::int32_t now = TimeHelper::UnixNow();

    LoggerLoader::LogPayload payload;
    payload.Condition = log.Condition;
    payload.StackTrace = log.StackTrace;
    payload.PlayerId = _playerId();
    payload.DeviceId = Engine::Sha256(DeviceIdentifier());    // the identifier itself opens the account
    payload.Timestamp = now;

    LoggerLoader::Record record;
    // The payload is JSON in Base64 within the outer JSON, so the receiver has to unpack it twice.
    record.Data = ToBase64(ToJson(payload));
    LoggerLoader::KinesisLog message;
    message.Records = {record};
    message.RequestId = Guid::New().ToText();
    message.Timestamp = now;
    return ToJson(message);
}
