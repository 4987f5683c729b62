/*
 * Pins down rules of quests, daily gold, fame levels and the emoji configuration on objects built
 * in memory. Dates are passed in as fixed values of March 2024, where the 4th is a Monday and the
 * 10th a Sunday. The tests share no state, so each can run alone.
 */
#include <gtest/gtest.h>

#include "foundation/util/time_helper.h"
#include "model/progression/emoji_chat.h"
#include "model/progression/fame.h"
#include "model/progression/quests.h"

namespace {

using namespace Shared::Messages;

TEST(Quests, EndWithTheirDayOrWeek) {
    using namespace Quests;

    // The end is the last second of the day or of the week's Sunday, whatever the start. Saturday
    // the 9th at 22:00 and Sunday the 10th at 01:00 both end on the 10th at 23:59:59, so Sunday
    // closes a week and does not open one. A duration outside the enum's known values has to give
    // the epoch.
    const struct {
        const char* Name;
        QuestDurationType Duration;
        DateTime Start, End;
    } cases[] = {
        {"a day", QuestDurationType::Daily, DateTime::At(2024, 3, 6, 10), DateTime::At(2024, 3, 6, 23, 59, 59)},
        {"a week from Monday", QuestDurationType::WeeklyQuest, DateTime::At(2024, 3, 4),
         DateTime::At(2024, 3, 10, 23, 59, 59)},
        {"a week from Saturday", QuestDurationType::WeeklyQuest, DateTime::At(2024, 3, 9, 22),
         DateTime::At(2024, 3, 10, 23, 59, 59)},
        {"a week from Sunday", QuestDurationType::WeeklyQuest, DateTime::At(2024, 3, 10, 1),
         DateTime::At(2024, 3, 10, 23, 59, 59)},
        {"an unknown duration", QuestDurationType(2), DateTime::At(2024, 3, 10), Engine::UnixEpoch},
    };
    for (const auto& c : cases) {
        Template::QuestTemplate design;
        design.DurationType = c.Duration;
        const Ref<Quest> quest = Quest::Create(design, c.Start, 3, "chest_1");
        EXPECT_EQ(quest->ExpireTimestamp, TimeHelper::ToUnixTimestamp(c.End)) << c.Name;
        // Equal arguments must still give quests with different ids.
        EXPECT_NE(quest->Id, Quest::Create(design, c.Start, 3, "chest_1")->Id) << c.Name;
    }

    Template::TutorialQuestTemplate tutorial;
    tutorial.QuestStatTargetCounter = 5;
    // A quest that starts out completed has its counter at the target, 5 of 5, so state and
    // progress agree.
    tutorial.InitiallyCompleted = true;
    EXPECT_EQ(TutorialQuest::Create(tutorial)->State, QuestState::Completed);
    EXPECT_EQ(TutorialQuest::Create(tutorial)->ProgressCounter, 5);
}

TEST(Fame, TheDailyGoldComesBackAtMidnight) {
    const int32_t lastSecond = TimeHelper::ToUnixTimestamp(DateTime::At(2024, 3, 6, 23, 59, 59));

    Fame::DailyGoldInfo gold;
    EXPECT_FALSE(gold.IsGaned(lastSecond));
    gold.LastGainedTimestamp = lastSecond;
    EXPECT_TRUE(gold.IsGaned(lastSecond));
    // 100,000 seconds are more than a day (86,400), so this asks about the evening of 5 March. A
    // test for "the same day" would answer no here and hand out the gold again.
    EXPECT_TRUE(gold.IsGaned(lastSecond - 100'000)) << "a device clock behind the server's";
    EXPECT_FALSE(gold.IsGaned(lastSecond + 1));
    EXPECT_EQ(gold.GetNextDailyGold(), lastSecond + 1);
}

TEST(Fame, TheFirstOfTheHighestLevelsIsCurrent) {
    EXPECT_FALSE(Fame::FameLevelHelpers::Current(nullptr));

    auto levels = List<Ref<Fame::FameLevelProgress>>::Empty();
    // The highest level, 5, stands at indexes 1 and 2. Index 1 has to win, which a search that
    // replaces its find on equal levels would miss.
    for (int level : {2, 5, 5}) {
        levels.Add(Make<Fame::FameLevelProgress>());
        levels[levels.Count() - 1]->FameLevel = level;
    }
    EXPECT_EQ(Fame::FameLevelHelpers::Current(levels), levels[1]);
}

TEST(EmojiChat, TheSelfCheckNamesWhatAReactionLacks) {
    using namespace EmojiChat;

    EmojiConfig config;
    std::string message;
    EXPECT_TRUE(config.IsValid(nullptr, message));

    config.Emojis.Add(Make<Emoji>());
    config.Emojis[0]->Id = "b";
    auto profile = Make<BotProfile>();
    auto reaction = Make<BotReaction>();
    reaction->Id = "r1";
    reaction->TriggerId = "t1";
    // Only "b" is a known emoji. The unknown "a" stands here twice and is reported twice, as
    // "a,a".
    reaction->AvailableEmojis = {"a", "b", "a"};
    profile->Reactions = {reaction};
    config.BotProfiles.Add(profile);

    EXPECT_FALSE(config.IsValid(nullptr, message));
    // The whole text is compared, so the order (emojis before trigger) and the blank before each
    // line break count too.
    EXPECT_EQ(message,
              "Missing emojis in reaction r1. Add to emoji visual config: a,a \n"
              "Missing trigger in reaction r1. Add to triggers config: t1 \n");
}

}    // namespace
