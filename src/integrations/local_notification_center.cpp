#include "integrations/local_notification_center.h"

#include "foundation/logging/logger.h"
#include "integrations/providers/providers.h"

namespace Client {

// ---- Without notifications

int LocalNotificationIntegrationDummy::ScheduleNotification(const std::string& title, const std::string& text,
                                                            std::int64_t timeInSec, Color, const std::string&) {
    constexpr int Id = 0;
    Logger::Global().LogInfo(
        "LocalNotificationIntegrationDummy.ScheduleNotification with id {0}, title {1}, text {2}, time {3}", Id, title,
        text, timeInSec);
    return Id;
}
void LocalNotificationIntegrationDummy::RemoveAllNotification() {
    Logger::Global().LogInfo("LocalNotificationIntegrationDummy.RemoveAllNotification");
}
void LocalNotificationIntegrationDummy::RemoveNotification(int id) {
    Logger::Global().LogInfo("LocalNotificationIntegrationDummy.RemoveNotification id {0}", id);
}
void LocalNotificationIntegrationDummy::RequestNotificationAccess() {
    Logger::Global().LogInfo("LocalNotificationIntegrationDummy.RequestNotificationAccess");
}
void LocalNotificationIntegrationDummy::CheckRecevedNotification() {
    Logger::Global().LogInfo("LocalNotificationIntegrationDummy.CheckRecevedNotification");
}

// ---- The center

LocalNotificationCenter::LocalNotificationCenter()
    : _localNotificationIntegration(Providers::Set::Current().Notifications), _logger(Logger::CreateLocalLogger(this)) {
    _localNotificationIntegration->OnNotificationReceved.Attach(Bind<&LocalNotificationCenter::HandleReceived>(this));
    _localNotificationIntegration->Init();
}

int LocalNotificationCenter::ScheduleNotification(const std::string& title, const std::string& text,
                                                  std::int64_t timeInSec, Color color, const std::string& intentData) {
    const int id = _localNotificationIntegration->ScheduleNotification(title, text, timeInSec, color, intentData);
    _logger->LogInfo("ScheduleNotification id {0} text {1}", id, text);
    return id;
}

void LocalNotificationCenter::RemoveAllNotification() {
    _logger->LogInfo("RemoveAllNotification");
    _localNotificationIntegration->RemoveAllNotification();
}

void LocalNotificationCenter::OnUserModeChanged(DebugMode mode) {
    _logger->UpdateLoggingLevel(mode == DebugMode::user ? Logger::LoggingLevel::Error : Logger::LoggingLevel::All);
}

}    // namespace Client
