#pragma once

#include <string>

#include "engine/core/event.h"
#include "engine/math/color.h"
#include "foundation/config/configuration_data.h"

class Logger;

namespace Client {

/// What shows notifications while the game is closed. The group of the one that a player opens comes back to the game.
class ILocalNotificationIntegration : public Object {
public:
    /// Gives the number that takes it away again.
    virtual int ScheduleNotification(const std::string& title, const std::string& text, std::int64_t timeInSec,
                                     Color color, const std::string& intentData) = 0;
    virtual void RemoveAllNotification() = 0;    // shown and scheduled
    virtual void RemoveNotification(int id) = 0;
    virtual void RequestNotificationAccess() = 0;
    virtual void CheckRecevedNotification() = 0;    // tells the one that has opened the game, if any
};

class BaseNotificationIntegration : public ILocalNotificationIntegration {
public:
    virtual void Init() {}

    Event<const std::string&, int> OnNotificationReceved;    // its group
};

/// For devices without notifications: the log tells what others would show.
class LocalNotificationIntegrationDummy final : public BaseNotificationIntegration {
public:
    int ScheduleNotification(const std::string& title, const std::string& text, std::int64_t timeInSec, Color color,
                             const std::string& intentData) override;
    void RemoveAllNotification() override;
    void RemoveNotification(int id) override;
    void RequestNotificationAccess() override;
    void CheckRecevedNotification() override;
};

/// The game's door to the notifications of this device.
class LocalNotificationCenter final : public Object {
public:
    LocalNotificationCenter();

    Event<const std::string&> OnNotificationReceved;

    int ScheduleNotification(const std::string& title, const std::string& text, std::int64_t timeInSec, Color color,
                             const std::string& intentData);
    void RemoveAllNotification();
    void RemoveNotification(int id) { _localNotificationIntegration->RemoveNotification(id); }
    void RequestNotificationAccess() { _localNotificationIntegration->RequestNotificationAccess(); }
    void CheckRecevedNotification() { _localNotificationIntegration->CheckRecevedNotification(); }

    void OnUserModeChanged(DebugMode mode);

private:
    void HandleReceived(const std::string& intentData, int) { OnNotificationReceved.Raise(intentData); }

    const Ref<BaseNotificationIntegration> _localNotificationIntegration;
    const Ref<Logger> _logger;
};

}    // namespace Client
