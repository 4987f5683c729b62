#pragma once

#include "engine/core/object.h"
#include "foundation/config/configuration_data.h"

namespace Client {

class PlayerData;
class QuestModule;

/// The reminders that bring a player back: new quests, a chest that can be opened, the season's last day.
class NotificationIntegration final : public Object {
public:
    NotificationIntegration();

    void Start(const Ref<PlayerData>& playerData, const Ref<QuestModule>& questModule, bool isNewPlayer);
    void Stop();    // when the connection is lost

    void CheckRecevedNotification();     // whether one of them has opened the game
    void RequestNotificationAccess();    // both once the player has agreed to the terms
    void OnUserModeChanged(DebugMode mode);
};

}    // namespace Client
