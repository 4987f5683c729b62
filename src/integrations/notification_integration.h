#pragma once

#include <vector>

#include "engine/core/list.h"
#include "foundation/config/configuration_data.h"

namespace Shared::Messages::Models {
struct PlayerSharedRewardLine;
struct WinChest;
}    // namespace Shared::Messages::Models

namespace Client {

class LocalNotificationCenter;
class PlayerData;

/// The reminders that bring a player back: new quests, a chest that can be opened, the season's last day. Whenever
/// something changes, all are taken from the device and scheduled anew.
class NotificationIntegration final : public Object {
public:
    NotificationIntegration();
    ~NotificationIntegration() override;

    void Start(const Ref<PlayerData>& playerData, bool isNewPlayer);
    void Stop();    // when the connection is lost

    void CheckRecevedNotification();     // whether one of them has opened the game
    void RequestNotificationAccess();    // both once the player has agreed to the terms
    void OnUserModeChanged(DebugMode mode);

private:
    enum Kind : std::int32_t {
        Debug = 1,
        uncomplete_quests3h = 100,
        new_quests24h = 101,
        funs72h = 200,
        season_ending = 300,
        new_season = 301,
        chest_ended = 400
    };
    struct NotificationInfo {
        Kind Id;
        const char* Title;
        const char* Text;
        std::int64_t Seconds;    // from each scheduling on, or Unix seconds with IsDate
        bool IsDate;
    };

    void AddToActive(const NotificationInfo& info);
    void RemoveFromActive(Kind id);
    void RescheduleAll();
    void Schedule(const NotificationInfo& info);
    void OnWinChestUpdated(const List<Ref<Shared::Messages::Models::WinChest>>& chests);
    void OnSeasonPassUpdated(const Ref<Shared::Messages::Models::PlayerSharedRewardLine>& line);
    void OnNotificationReceved(const std::string& group);

    Ref<Object> _session;    // from Start to Stop
    const Ref<LocalNotificationCenter> _localNotificationCenter;
    std::vector<NotificationInfo> _activeNotification;
    Ref<Logger> _logger;
};

}    // namespace Client
