/*
 * Sends events through the analytics service and reads back what reached the recorded provider:
 * the caller's own values, where the install came from, and a description of the player. What is
 * known grows along the way, so the order of Init, Start, provider events and player stats decides
 * what an event contains. The match context is tested by itself, without any services.
 */
#include "foundation/util/time_helper.h"
#include "integrations/game_analytic_context.h"
#include "integrations/service_world.h"
#include "match_rules/records/player_components.h"

using namespace Client;

class AnalyticsTest : public ServiceWorld {};

TEST_F(AnalyticsTest, AnEventSaysWhereTheInstallCameFrom) {
    Services->Analytics->TrackEvent("before");
    EXPECT_FALSE(Analytics->Events.back().second.Contains("source"))
        << "nothing is known yet, and it is sent all the same";

    Services->Analytics->Init(Services->Integrations);
    Services->Integrations->Start();
    // The campaign name turns up as "adset", and "af_status" from the conversion data as "source".
    Providers::Set::Current().Campaign->AttributionChanged.Raise("spring");
    Providers::Set::Current().Conversion->ConversionData.Raise(R"({"af_status": "Non-organic", "clicks": 3})");
    // A Text without content is sent as "non", so the key is still there.
    Services->Analytics->TrackEvent("tap", {{"slot", 2}, {"chest", Text()}});

    const auto& [name, data] = Analytics->Events.back();
    EXPECT_EQ(name, "tap");
    EXPECT_EQ(*data.Find("slot"), AnalyticValue(2));
    EXPECT_EQ(*data.Find("chest"), AnalyticValue("non"));
    EXPECT_EQ(*data.Find("source"), AnalyticValue("Non-organic"));
    EXPECT_EQ(*data.Find("adset"), AnalyticValue("spring"));
}

TEST(GameAnalyticContextTest, TellsTheMatchThrowByThrow) {
    Game::GameAnalyticContext match;
    // Two throws to a round, each with its own place in the lists: (1, 1) is the first, (2, 1) the
    // third and (2, 2) the fourth. What is set goes to the throw named last.
    match.UpdateThrowIndex(1, 1);
    match.SetPinDown(7);
    match.SetAimDuration(1.25f);
    match.SetExtraEffect(Game::ExtraEffectHelper::ExtraEffectType::Luck);
    match.UpdateThrowIndex(2, 1);
    match.SetPinDown(2);
    // Opens the fourth throw without any result, so its place keeps the dash.
    match.UpdateThrowIndex(2, 2);

    const AnalyticData data = match.GetData();
    EXPECT_EQ(*data.Find("pins_down"), AnalyticValue("[7;-;2;-]"));
    // One decimal is kept, so 1.25 becomes 1.3.
    EXPECT_EQ(*data.Find("throw_time"), AnalyticValue("[1.3;-;-;-]"));
    EXPECT_EQ(*data.Find("luck_work"), AnalyticValue("[1;-;-;-]"));
    // The first throw had luck, so focus is a 0 there; throws for which no effect was set show a
    // dash in both lists.
    EXPECT_EQ(*data.Find("focus_work"), AnalyticValue("[0;-;-;-]"));
}

TEST_F(AnalyticsTest, EveryEventDescribesThePlayer) {
    Services->Analytics->Init(Services->Integrations);
    Services->Analytics->TrackEvent("before the login");
    // A copy, so it stays the same when further events are added.
    const AnalyticData stranger = Analytics->Events.back().second;
    EXPECT_EQ(stranger.Count(), 25u + 7u);
    EXPECT_EQ(*stranger.Find("status"), AnalyticValue("NonPaying"));
    EXPECT_EQ(*stranger.Find("date_of_join"), AnalyticValue("-"));
    // Before the stats arrive, -1 stands for a number that isn't known.
    EXPECT_EQ(*stranger.Find("collected_epic_items"), AnalyticValue(-1));

    const auto stats = Make<Shared::Messages::Models::PlayerSharedStat>();
    stats->ShortStat = Make<Shared::Messages::Models::ShortPlayerData::ShortPlayerDataStat>();
    stats->ShortStat->TotalMatches = 12;
    // 86400 seconds are one day, which is why "lt_day" is 1 below.
    stats->DateOfJoin = TimeHelper::UnixNow() - 86400;
    Services->Player->Stats.Set(stats);
    Services->Analytics->TrackEvent("in the tutorial", {{"rating", 1}});
    const AnalyticData player = Analytics->Events.back().second;
    EXPECT_FALSE(player.Contains("lt_day")) << "a caller's own key ends the list, and the event is sent all the same";
    EXPECT_TRUE(player.Contains("adset"));

    Services->Analytics->TrackEvent("in the tutorial");
    // Still -1, although the stats hold 12 matches.
    EXPECT_EQ(*Analytics->Events.back().second.Find("games"), AnalyticValue(-1));
    EXPECT_EQ(*Analytics->Events.back().second.Find("lt_day"), AnalyticValue(1));
}
