#pragma once

#include <atomic>

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"
#include "model/progression/quest_templates.h"

namespace Shared::Messages::Models {
struct ShortPlayerData;
}

ENUM(AchievementType, std::int32_t, Inventory, Stat)
ENUM(AchievementChecker, std::int32_t, CollectedAllRares, CollectedAllCommons, CollectedAllEpics, CollecetedAllGear,
     CollectedAllBalls, WinStreak, PerfectGamesStreak, RoomUnlocked, RatingReached, FameLevelReached, FullUpgrade)

/// What completes an achievement; the server evaluates it.
struct AchievementCondition : Record {
    FIELDS((AchivementTargetCounter, std::int64_t))

protected:
    AchievementCondition() = default;
};
/// A counted statistic reaches the target.
struct StatCondition : AchievementCondition {
    FIELDS((Condition, Shared::Messages::Quests::Template::QuestStatAttributeLabel))
};
/// A named check reaches it.
struct ComputableCondition : AchievementCondition {
    FIELDS((ConditionChecker, AchievementChecker))
};

struct AchievementTemplate : Record {
    FIELDS((Id, Text), (Name, Text), (Deleted, bool), (AchievementType, ::AchievementType),
           (Condition, Ref<AchievementCondition>),
           (ScoringPeriodInHours, std::int32_t))    // 0 or less: progress counts for ever
    AchievementTemplate() {
        StartEmpty(Id, Name);
        Condition = Make<StatCondition>();
    }
};

namespace Shared::Messages {

ENUM(AchievementState, std::int32_t, InProgress, Completed, Sent)
ENUM(ProfileEventType, std::int32_t, ProfileViewed)

/// A player's progress on one achievement within a period. Times are Unix seconds; the template must
/// have a condition.
struct Achievement : Record {
    FIELDS((TemplateId, Text), (Condition, Ref<AchievementCondition>), (TargetCounter, std::int64_t),
           (InitialCounter, std::int64_t),    // the statistic's value that the next progress is measured from
           (ProgressCounter, std::int64_t), (AchievementType, ::AchievementType), (State, AchievementState),
           (PeriodInHours, std::int64_t), (PeriodStart, std::int64_t), (PeriodEnd, std::int64_t))

    static Ref<Achievement> Create(const AchievementTemplate& source, std::int64_t initialCounter, std::int32_t time);
    /// Starts a new period.
    void Reset(std::int32_t time, std::int64_t initialCounter, const AchievementTemplate& source);

    bool Expired(std::int32_t time) const;
    /// Takes the statistic's new value and tells whether the target is reached.
    bool AddProgress(std::int64_t currentProgress);

private:
    void AssignFields(const AchievementTemplate& source);
    void CalculatePeriod(std::int32_t time);
};

/// An entry of the profile feed: somebody earned an achievement.
struct AchievementInfo : Record {
    FIELDS((AchievementId, Text), (AchievementType, ::AchievementType), (Timestamp, std::int32_t),
           (Profile, Ref<Models::ShortPlayerData>))
};

struct ProfileEvent : Record {
    FIELDS((Type, ProfileEventType))
};

/// Several events of one kind, told as one.
struct ProfileFeedEvent : Record {
    FIELDS((Event, Ref<ProfileEvent>), (Timestamp, std::int32_t),
           (PlayerInfo, Ref<Models::ShortPlayerData>),    // named only when there was a single event
           (TotalEventsCount, std::int64_t))

    void IncrementEventsCount() { std::atomic_ref(TotalEventsCount).fetch_add(1); }    // from any thread
    void SetPlayerInfo(const Ref<Models::ShortPlayerData>& playerInfo) { PlayerInfo = playerInfo; }
};

}    // namespace Shared::Messages
