/*
 * Pins down the log text and the category of messages, and then the counting rules of an
 * achievement. The messages are filled with just the fields their text shows, and what is left out
 * checks how defaults are printed.
 */
#include <gtest/gtest.h>

#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/profile.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

TEST(Messages, TellWhatTheyAreInLogLines) {
    ErrorResponse refused;
    refused.Error = Make<BaseError>();
    refused.Error->Type = ErrorType::MatchException;
    refused.Error->Message = "Player is not in match";

    StartMatchRequest search;
    search.ControlType = ControlType::Swipe;

    MatchCompleted lost;
    lost.State = MatchCompleted::CompletedState::Loose;
    lost.RoomTypeId = 3;
    lost.RoomUid = "R";

    AuthMessageRequest login;
    login.AuthTokens = {Make<AuthToken>()};
    login.AuthTokens[0]->Platform = "Android";

    AuthMessageResponse welcome;
    // The text draws on two components: nick and rating come from the info, and the login state
    // from a state left at its defaults.
    welcome.Player = Make<PlayerSharedModel>();
    welcome.Player->PlayerId = "p1";
    auto info = Make<PlayerSharedInfo>();
    info->Nick = "Ann";
    info->Rating = 12;
    welcome.Player->SetComponent(info);
    welcome.Player->SetComponent(Make<PlayerSharedState>());

    // Message is a reference, and some rows bind it to a temporary. Initializing the array with
    // braces keeps those temporaries alive as long as the array itself.
    const struct {
        const BaseMessage& Message;
        const char* Text;
        MessageCategory Category;
    } cases[] = {
        {GetPlayerTokensRequest(), "[REQ:-1 Type: GetPlayerTokensRequest]", MessageCategory::Meta},
        {refused, "ErrorResponse: MatchException - Player is not in match", MessageCategory::None},
        {search, "False:Swipe", MessageCategory::Match},
        {lost, "[REQ:0 Type: Shared.Messages.MatchCompleted][3:R][Loose]", MessageCategory::Match},
        {login, "Android-Device\n", MessageCategory::Auth},
        {welcome,
         "AuthMessageResponse: nick: Ann PID: p1 Login State: InMetaGame Rating: 12 Reason: ", MessageCategory::None},
        {PlayerStateResponse(), "[REQ:0 Type: Shared.Messages.PlayerStateResponse][State:InMetaGame]",
         MessageCategory::None},
        {NickAvatarResponse(), "Get--", MessageCategory::None},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(c.Message.ToString(), c.Text);
        EXPECT_EQ(CategoryOf(c.Message), c.Category) << c.Text;
    }
}

TEST(Achievement, CountsTheProgressOfItsPeriod) {
    AchievementTemplate source;
    source.ScoringPeriodInHours = 24;
    source.Condition->AchivementTargetCounter = 8;
    const Ref<Achievement> achievement = Achievement::Create(source, 10, 1000);
    // 24 hours are 86400 seconds. The last second still belongs to the period, and it has expired
    // only one second later.
    EXPECT_EQ(achievement->PeriodEnd, 1000 + 86400);
    EXPECT_FALSE(achievement->Expired(1000 + 86400));
    EXPECT_TRUE(achievement->Expired(1000 + 86401));

    // The statistic starts at 10 and the target is 8. 13 adds 3, the fall to 10 keeps those 3 and
    // moves the base, and 15 adds 5, which makes 8. The same value once more adds nothing and
    // gives false.
    EXPECT_FALSE(achievement->AddProgress(13));
    EXPECT_FALSE(achievement->AddProgress(10));    // the statistic fell: measured from there on
    EXPECT_TRUE(achievement->AddProgress(15));
    EXPECT_EQ(achievement->State, AchievementState::Completed);
    EXPECT_FALSE(achievement->AddProgress(15));

    achievement->State = AchievementState::Sent;
    // Growth beyond the target still gives true, but an achievement that was already sent must not
    // return to Completed.
    EXPECT_TRUE(achievement->AddProgress(20));
    EXPECT_EQ(achievement->State, AchievementState::Sent);

    achievement->Reset(5000, 20, source);
    EXPECT_EQ(achievement->State, AchievementState::InProgress);
    EXPECT_EQ(achievement->ProgressCounter, 0);
}
