/*
 * Describes the quests that can be handed out: what is counted, how far, and what it pays. The
 * factories in quests.cpp copy the common part into a running quest, so later changes to a
 * template do not reach that quest's target or rewards.
 */
#pragma once

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

namespace Shared::Messages::Quests {

// ExpiryOf in quests.cpp turns the duration into the last second of the quest.
ENUM(QuestDurationType, int32_t, Daily, WeeklyQuest)
ENUM(QuestState, int32_t, Running, Completed, Rewarded, Expired)

}    // namespace Shared::Messages::Quests

namespace Shared::Messages::Quests::Template {

/// What a quest counts.
ENUM(QuestStatAttributeLabel, int32_t, Strikes, Spares, Splits, Shots, Pins, SilverEarned, SponsorSilverEarned,
     FollowersEarned, Rating, Chests, Cards, CommonCards, RareCards, EpicCards, BallCards, NoballCards, PerfectShots,
     SpinningShots, AccurateShots, PowerShots, UpgradesDone, SilverSpent, GoldSpent, Games, GamesRoom_1, GamesRoom_2,
     GamesRoom_3, GamesRoom_4, GamesRoom_5, GamesRoom_6, GamesRoom_7, GamesRoom_8, GamesRoom_9, GamesRoom_10,
     GamesRoom_11, GamesRoom_12, GamesWon, GamesWonRoom_1, GamesWonRoom_2, GamesWonRoom_3, GamesWonRoom_4,
     GamesWonRoom_5, GamesWonRoom_6, GamesWonRoom_7, GamesWonRoom_8, GamesWonRoom_9, GamesWonRoom_10, GamesWonRoom_11,
     GamesWonRoom_12)

struct QuestTemplateBase : Record {
    // Condition picks the statistic and QuestStatTargetCounter the amount: Strikes with 10 asks
    // for ten strikes.
    FIELDS((Id, Text), (Condition, QuestStatAttributeLabel), (QuestStatTargetCounter, int64_t), (Name, Text),
           (RewardPoints, uint32_t), (GoldReward, uint32_t), (SilverReward, uint32_t))
    QuestTemplateBase() { StartEmpty(Id, Name); }
};

/// A daily or weekly quest.
struct QuestTemplate : QuestTemplateBase {
    // QuestLevel stays in the template; Quest::Create does not carry it over.
    FIELDS((QuestLevel, int32_t), (DurationType, QuestDurationType))
};

// Names its own chest, while the chest of a QuestTemplate is chosen by the caller of
// Quest::Create.
struct TutorialQuestTemplate : QuestTemplateBase {
    // With InitiallyCompleted the quest starts as Completed, its progress already at the target.
    FIELDS((ChestId, Text), (InitiallyCompleted, bool))
    TutorialQuestTemplate() { StartEmpty(ChestId); }
};

}    // namespace Shared::Messages::Quests::Template
