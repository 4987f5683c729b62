/*
 * Keeps a player's running count towards an achievement's target within a scoring period. Create
 * fills a fresh record through Reset, which can also start a new period on an existing one.
 * AddProgress turns successive readings of a statistic into gains and moves the state forward,
 * while Expired only answers and changes nothing.
 */
#include "protocol/messages/achievements.h"

#include "foundation/util/time_helper.h"

namespace Shared::Messages {

Ref<Achievement> Achievement::Create(const AchievementTemplate& source, std::int64_t initialCounter,
                                     std::int32_t time) {
    auto achievement = Make<Achievement>();
    achievement->TemplateId = source.Id;
    achievement->AchievementType = source.AchievementType;
    achievement->Reset(time, initialCounter, source);
    return achievement;
}

void Achievement::Reset(std::int32_t time, std::int64_t initialCounter, const AchievementTemplate& source) {
    InitialCounter = initialCounter;
    ProgressCounter = 0;
    State = AchievementState::InProgress;
    // Must come before CalculatePeriod, which reads the PeriodInHours copied here.
    AssignFields(source);
    CalculatePeriod(time);
}

void Achievement::AssignFields(const AchievementTemplate& source) {
    TargetCounter = source.Condition->AchivementTargetCounter;
    Condition = source.Condition;
    PeriodInHours = source.ScoringPeriodInHours;
}

void Achievement::CalculatePeriod(std::int32_t time) {
    PeriodStart = time;
    PeriodEnd = time + TimeHelper::HoursToUnixSeconds(PeriodInHours);
}

bool Achievement::Expired(std::int32_t time) const {
    // The comparison is strict: a 24-hour period begun at 1000 still runs at 87400 and has expired
    // at 87401.
    return PeriodInHours >= 1 && PeriodStart + TimeHelper::HoursToUnixSeconds(PeriodInHours) < time;
}

bool Achievement::AddProgress(std::int64_t currentProgress) {
    // The baseline moves even when the reading falls: from 10, readings of 15, 12 and 14 gain 5,
    // -3 and 2, and only the positive gains are added.
    const std::int64_t gained = currentProgress - std::exchange(InitialCounter, currentProgress);
    if (gained < 1) return false;

    ProgressCounter += gained;
    const bool isReached = ProgressCounter >= TargetCounter;
    // Sent stays as it is, so later gains cannot turn it back to Completed.
    if (isReached && State != AchievementState::Sent) State = AchievementState::Completed;
    return isReached;
}

}    // namespace Shared::Messages

using namespace Shared::Messages;
RECORDS((AchievementCondition), (StatCondition, AchievementCondition), (ComputableCondition, AchievementCondition),
        (AchievementTemplate), (Achievement), (AchievementInfo), (ProfileEvent), (ProfileFeedEvent))
UNION(AchievementCondition, (0, AchievementCondition), (1, StatCondition), (2, ComputableCondition))
