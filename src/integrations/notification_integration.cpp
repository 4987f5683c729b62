#include "integrations/notification_integration.h"

#include <algorithm>

#include "foundation/config/project_configuration.h"
#include "foundation/util/time_helper.h"
#include "integrations/local_notification_center.h"
#include "match_rules/records/win_chest.h"
#include "model/economy/season_pass.h"
#include "player/player_data.h"

namespace Client {
namespace {

constexpr std::int64_t Hour = 3600, Day = 24 * Hour;
constexpr std::int64_t ShortestDelay = 60;

/// By how long it waits: what statistics tell apart.
const char* GetGroupIdByTime(std::int64_t seconds) {
    if (seconds < 25 * Hour) return "other_time";
    if (seconds < 3 * Day) return "25h";
    if (seconds < 7 * Day) return "3d";
    return seconds < 14 * Day ? "1w" : "2w";
}

}    // namespace

NotificationIntegration::NotificationIntegration()
    : _localNotificationCenter(Make<LocalNotificationCenter>()), _logger(Logger::CreateLocalLogger(this)) {
    _localNotificationCenter->OnNotificationReceved.Attach(Bind<&NotificationIntegration::OnNotificationReceved>(this));
}
NotificationIntegration::~NotificationIntegration() = default;

void NotificationIntegration::Start(const Ref<PlayerData>& playerData, bool isNewPlayer) {
    _activeNotification.clear();
    _session = Make<Object>();
    const std::int64_t now = TimeHelper::UnixNow();
    if (ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer)
        AddToActive({Debug, "DEBUG ONLY title", "test text", now + 61, true});
    if (isNewPlayer)
        AddToActive({uncomplete_quests3h, "Quests Available",
                     "Enjoy matches and complete Quests at the same time. Twice the benefit!", now + 3 * Hour, true});
    AddToActive(
        {new_quests24h, "New Quests", "New Quests to complete. More bonuses, rewards, and satisfaction!", Day, false});
    AddToActive({funs72h, "Followers Miss You", "Your Followers haven’t seen your game for a while. Come say Hi!",
                 3 * Day, false});

    playerData->RewardLine.Bind(Bind<&NotificationIntegration::OnSeasonPassUpdated>(this).During(*_session));
    playerData->WinChestList.Bind(Bind<&NotificationIntegration::OnWinChestUpdated>(this).During(*_session));
}

void NotificationIntegration::Stop() {
    _session = nullptr;
    _activeNotification.clear();
    try {
        _localNotificationCenter->RemoveAllNotification();
    } catch (const std::exception& error) {
        _logger->LogException(error);
    }
}

void NotificationIntegration::AddToActive(const NotificationInfo& info) {
    const auto known = std::ranges::find(_activeNotification, info.Id, &NotificationInfo::Id);
    known == _activeNotification.end() ? _activeNotification.push_back(info) : void(*known = info);
}

void NotificationIntegration::RemoveFromActive(Kind id) {
    std::erase_if(_activeNotification, [id](const NotificationInfo& info) { return info.Id == id; });
}

void NotificationIntegration::RescheduleAll() {
    _localNotificationCenter->RemoveAllNotification();
    for (const NotificationInfo& info : _activeNotification) Schedule(info);
}

void NotificationIntegration::Schedule(const NotificationInfo& info) {
    const std::int64_t delay = info.IsDate ? info.Seconds - TimeHelper::UnixNow() : info.Seconds;
    if (delay < ShortestDelay)
        return _logger->LogWarning("Time to show notification {0} less then 60s. Discard", info.Title);
    _localNotificationCenter->ScheduleNotification(info.Title, info.Text, delay, Color::FromHex(0xff4444),
                                                   GetGroupIdByTime(delay));
    _logger->LogInfo("Notification schedule: {0}", info.Title);
}

void NotificationIntegration::OnWinChestUpdated(const List<Ref<Shared::Messages::Models::WinChest>>& chests) {
    RemoveFromActive(chest_ended);
    const std::int32_t now = TimeHelper::UnixNow();
    for (const auto& chest : chests.OrEmpty()) {
        if (!chest->StartTimestamp || chest->Opened(now)) continue;
        AddToActive({chest_ended, "Unlock finished", "Open your Box NOW!", *chest->OpenDate(), true});
        break;
    }
    RescheduleAll();
}

void NotificationIntegration::OnSeasonPassUpdated(const Ref<Shared::Messages::Models::PlayerSharedRewardLine>& line) {
    if (const auto season = line ? line->CurrentSeason : nullptr) {
        const std::int64_t left = season->ExpireTimestamp - TimeHelper::UnixNow();
        const std::int64_t lastDay = TimeHelper::UnixNow() + left / Hour * Hour - Day;    // counted in whole hours
        if (left / Hour > 23)
            AddToActive({season_ending, "One Day Left",
                         "The Season is ending shortly. One day left to win the last rewards.", lastDay, true});
        AddToActive({new_season, "New Season Is On", "Come check it out! New Season brings new rewards!",
                     season->ExpireTimestamp, true});
    }
    RescheduleAll();
}

void NotificationIntegration::OnNotificationReceved(const std::string& group) {
    _logger->LogInfo("opened by a notification of the group {0}", group);
}

void NotificationIntegration::CheckRecevedNotification() { _localNotificationCenter->CheckRecevedNotification(); }
void NotificationIntegration::RequestNotificationAccess() { _localNotificationCenter->RequestNotificationAccess(); }

void NotificationIntegration::OnUserModeChanged(DebugMode mode) {
    _localNotificationCenter->OnUserModeChanged(mode);
    _logger->UpdateLoggingLevel(mode == DebugMode::user ? Logger::LoggingLevel::Error : Logger::LoggingLevel::All);
}

}    // namespace Client
