/*
 * Takes the calls about reminders and does nothing on them. It keeps neither the player data nor
 * the quests, so `Stop` has nothing to release.
 */
#include "services/notification_integration.h"

#include "core_loop/player/player_data.h"

namespace Client {

NotificationIntegration::NotificationIntegration() {}
void NotificationIntegration::Start(const Ref<PlayerData>&, const Ref<QuestModule>&, bool) {}
void NotificationIntegration::Stop() {}
void NotificationIntegration::CheckRecevedNotification() {}
void NotificationIntegration::RequestNotificationAccess() {}
void NotificationIntegration::OnUserModeChanged(DebugMode) {}

}    // namespace Client
