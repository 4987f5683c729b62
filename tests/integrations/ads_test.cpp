/*
 * Plays the part of the ad provider: the tests raise the events of a scripted video channel and
 * count what the ads service tells those who asked for a video. A request ends either as failed or
 * as hidden, and the analytics record says whether a video was watched or cancelled. The fixture
 * attaches its counters before it starts the service. Time is run by hand to see retries and to
 * see the waiting window go away.
 */
#include "integrations/service_world.h"
#include "model/entities/base_entity.h"
#include "protocol/messages/shop.h"
#include "ui/kit/waiting_window.h"

using Shared::Messages::Placements::Configs::PlacementId;

namespace {

// The ad unit the service asks for; events that carry another name must not touch its requests.
constexpr const char* Unit = "rewarded";

class AdsTest : public ServiceWorld {
protected:
    AdsTest() {
        // Makes a listener that adds to the given counter, which it holds by reference, and
        // ignores placements other than the free spin.
        const auto note = [](int& count) {
            return Bind([&count](PlacementId placement) { count += placement == PlacementId::AdFreeSpin; });
        };
        Services->Ads->AdRewardForPlacementFailed.Attach(note(Failed));
        Services->Ads->AdRewardForPlacementHidden.Attach(note(Closed));
        Services->Ads->AdRewardForPlacementReceived.Attach(
            Bind([this](PlacementId, const Ref<Shared::Messages::Entities::BaseEntity>&) { ++Paid; }));
        Services->Ads->Start("player");
    }

    bool IsCovered() const {
        return static_cast<bool>(WindowsPool::Instance().GetActiveController<UISystem::WaitingWindowController>());
    }
    // Keeps the order in which the events were sent. Each event of that name must carry a
    // "result", as it is read without a check.
    std::vector<std::string> Results(const std::string& event) const {
        std::vector<std::string> results;
        for (const auto& [name, data] : Analytics->Events)
            if (name == event) results.push_back(data.Find("result")->ToString());
        return results;
    }

    ScriptedChannel& Videos = *Ads->Videos;
    int Failed = 0, Closed = 0, Paid = 0;
};

}    // namespace

TEST_F(AdsTest, WhoeverAsksHearsOfOneEnd) {
    const struct {
        const char* Name;
        std::function<void()> Play;
        int Failed, Closed;
        std::vector<std::string> Watched;
    } cases[] = {
        {"watched to its end",
         [&] {
             Videos.Displayed.Raise({Unit});
             // The reward has to come before the video is hidden: it alone makes the difference
             // between "watched" here and "canceled" in the next case.
             Videos.RewardReceived.Raise({Unit});
             Videos.Hidden.Raise({Unit});
         },
         0,
         1,
         {"watched"}},
        {"closed early",
         [&] {
             Videos.Displayed.Raise({Unit});
             Videos.Hidden.Raise({Unit});
         },
         0,
         1,
         {"canceled"}},
        {"others do not load meanwhile",
         [&] {
             // Three failures of the unit itself would end a request, as the next test shows;
             // those of another unit don't count.
             for (int attempt = 0; attempt < 3; ++attempt) Videos.LoadFailed.Raise({"another"});
             Videos.Hidden.Raise({Unit});
         },
         0,
         1,
         {"canceled"}},
        {"cannot be shown", [&] { Videos.DisplayFailed.Raise({Unit}); }, 1, 0, {}},
        {"connection lost", [&] { Services->Ads->Stop(); }, 1, 0, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        Failed = Closed = 0;
        Analytics->Events.clear();
        // Starts each case afresh, also after one that has left the service stopped.
        Services->Ads->Stop();
        Services->Ads->Start("player");
        Videos.Ready = {Unit};
        // Stopping can itself report a failure, as the last case shows, so the count is cleared
        // once more.
        Failed = 0;

        EXPECT_TRUE(Services->Ads->TryShowRewardedVideo(PlacementId::AdFreeSpin));
        c.Play();
        EXPECT_EQ(Failed, c.Failed);
        EXPECT_EQ(Closed, c.Closed);
        EXPECT_EQ(Results("video_ads_watch"), c.Watched);
        EXPECT_EQ(Paid, 0) << "only the server pays";
        Game.RunFor(51, 0.5f);
        EXPECT_FALSE(IsCovered());
    }
}

TEST_F(AdsTest, ShowsOnceItHasLoadedButNeverLongAfterItFailed) {
    // Nothing is ready, so the answer is false, but the request stays open behind the waiting
    // window and is met as soon as the unit loads.
    EXPECT_FALSE(Services->Ads->TryShowRewardedVideo(PlacementId::AdFreeSpin));
    EXPECT_TRUE(IsCovered());
    Videos.Loaded.Raise({Unit});
    EXPECT_EQ(Videos.Shows, 1);
    EXPECT_FALSE(IsCovered());
    Videos.Hidden.Raise({Unit});

    EXPECT_FALSE(Services->Ads->TryShowRewardedVideo(PlacementId::AdFreeSpin));
    // Taken after the request, so only the retries are counted below.
    const int loads = Videos.Loads;
    for (int attempt = 1; attempt <= 3; ++attempt) {
        EXPECT_EQ(Failed, 0);
        Videos.LoadFailed.Raise({Unit});
        // 4.1 seconds outlast either delay. The first failure leads to a load after 2 seconds, the
        // second to one after 4, and the third ends the request.
        Game.RunFor(4.1f, 0.1f);
    }
    EXPECT_EQ(Videos.Loads, loads + 2) << "tried again after 2 and after 4 seconds";
    EXPECT_EQ(Failed, 1);
    EXPECT_FALSE(IsCovered());
    Videos.Loaded.Raise({Unit});
    EXPECT_EQ(Videos.Shows, 1) << "nobody waits for it any more";
}
