// What players have of each other: league tables and news.

#include "match_rules/records/player_components.h"
#include "model/configs/meta/leagues.h"
#include "model/progression/leagues.h"
#include "model/progression/news_feed.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/profile.h"
#include "server_world.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

struct Neighbours : ServerWorld {
    /// Everybody has a phone of his own.
    Ref<PlayerSharedModel> Join(int number) {
        auto login = LogIn();
        login->AuthTokens[0]->AuthTokenId = std::to_string(number);
        return Ask<AuthMessageResponse>(login)->Player;
    }
};

TEST_F(Neighbours, AFullLeagueTableIsFollowedByAnother) {
    const int places = World.Get<Configs::LeaguesConfig>().FirstLeague()->MaxPlayers;
    for (int i = 1; i <= places; ++i) Me = Join(i);
    auto table = Make<Leagues::GetRatingRequest>();
    table->PageSize = 2 * places;
    const auto has = [&](const Text& player) {
        const auto rows = Ask<Leagues::GetRatingResponse>(table)->Slots;
        EXPECT_EQ(std::ssize(rows.Items()), places);
        return std::ranges::any_of(rows, [&](const auto& row) { return row->Profile->PlayerId == player; });
    };
    const Text last = Me->PlayerId;
    EXPECT_TRUE(has(last));
    EXPECT_LE(Mine<PlayerSharedLeagues>()->CurrentLeagueInfo->Place, places);
    Me = Join(1);
    EXPECT_TRUE(has(Me->PlayerId));
    EXPECT_FALSE(has(last));
}

TEST_F(Neighbours, NobodyAtALeagueTableBearsTheNameOfAnother) {
    auto table = Make<Leagues::GetRatingRequest>();
    table->PageSize = World.Get<Configs::LeaguesConfig>().FirstLeague()->MaxPlayers;
    const auto names = [&] {
        const auto rows = Ask<Leagues::GetRatingResponse>(table)->Slots;
        std::set<std::string> found;
        for (const auto& row : rows)
            EXPECT_TRUE(found.insert(*row->Profile->Nick).second) << *row->Profile->Nick << " sits there twice";
        return found;
    };
    for (int season = 0; season < 5; ++season, Pass("7.00:00:00")) names();
    const auto before = names();
    auto rename = Make<NickAvatarRequest>();
    rename->Command = Operation::Set;
    rename->Nick = *before.begin();
    Ask<NickAvatarResponse>(rename);
    names();
    Me = Join(1);
    int strangers = 0;
    for (const std::string& name : names()) strangers += !before.contains(name);
    EXPECT_LE(strangers, 2) << "whoever stays at the table keeps his name";
}

TEST_F(Neighbours, ReadWhatTheOthersHaveAchieved) {
    auto rating = Make<CheatRatingRequest>();
    rating->AddRating = 100;
    Ask<CheatRatingResponse>(rating);
    const Text achiever = Me->PlayerId;
    auto look = Make<NewsFeed::Requests::GetProfileFeedRequest>();
    look->PageSize = 20;
    const auto tells = [&] {
        const auto news = Ask<NewsFeed::Requests::GetProfileFeedResponse>(look)->Feed;
        return std::ranges::count_if(news, [&](const auto& known) { return known->Profile->PlayerId == achiever; });
    };
    EXPECT_EQ(tells(), 0);    // he knows
    Me = Join(1);
    EXPECT_EQ(tells(), 1);    // the second room
    Ask<AuthMessageResponse>(LogIn());
    EXPECT_EQ(Refused(Make<WipePlayerRequest>()), ErrorType::Ok);
    Me = Join(1);
    EXPECT_EQ(tells(), 0) << "nothing is left of a deleted player";
    Pass("2.00:00:00");
    const auto missed = Ask<NewsFeed::Requests::GetProfileFeedResponse>(look);
    EXPECT_GE(missed->Feed.Count() + missed->Events.Count(), 4u) << "nothing has happened in two days";
}

}    // namespace
