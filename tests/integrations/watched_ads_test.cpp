// The advertisements of this device, paid by the game server.

#include "common/services.h"
#include "integrations/ad_integration.h"
#include "integrations/providers/local_ad_window.h"
#include "model/entities/base_entity.h"
#include "support/whole_game.h"

using Client::Providers::LocalAdWindowController;
using Shared::Messages::Placements::Configs::PlacementId;

TEST_F(WholeGame, OnlyAnAdvertisementWatchedToItsEndPaysAndPaysOnce) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    Client::AdIntegration& ads = *Services()->Ads;
    int paid = 0, closed = 0;
    ads.AdRewardForPlacementReceived.Attach(
        Bind([&](PlacementId, const Ref<Shared::Messages::Entities::BaseEntity>&) { ++paid; }));
    ads.AdRewardForPlacementHidden.Attach(
        Bind([&](PlacementId placement) { closed += placement == PlacementId::ShopSoft; }));

    enum class End { ClosedEarly, GameLeft, Watched };
    for (const End end : {End::ClosedEarly, End::GameLeft, End::Watched}) {
        SCOPED_TRACE(static_cast<int>(end));
        ASSERT_TRUE(WaitUntil([&] { return ads.IsRewardAvalible(PlacementId::ShopSoft); }));
        const auto silver = Player().CurrenrySilver.Value();
        closed = 0;
        EXPECT_TRUE(ads.TryShowRewardedVideo(PlacementId::ShopSoft));
        const auto picture = WaitForWindow<LocalAdWindowController>();
        ASSERT_TRUE(picture);
        const bool isWatched = end == End::Watched;
        Running.RunFor(isWatched ? LocalAdWindowController::Seconds + 1.0f : 1.0f);
        if (end == End::GameLeft) {
            Running.SetPaused(true);
            Running.SetPaused(false);
        } else {
            Tap(*picture, "BtnClose");
        }
        EXPECT_EQ(closed, 1);
        WaitUntil([&] { return paid > 0; }, 2);
        EXPECT_EQ(paid, isWatched ? 1 : 0);
        EXPECT_EQ(Player().CurrenrySilver.Value() > silver, isWatched);
    }

    // The server goes before it hears of the next one.
    ASSERT_TRUE(WaitUntil([&] { return ads.IsRewardAvalible(PlacementId::ShopSoft); }));
    const auto silver = Player().CurrenrySilver.Value();
    ads.TryShowRewardedVideo(PlacementId::ShopSoft);
    const auto picture = WaitForWindow<LocalAdWindowController>();
    ASSERT_TRUE(picture);
    Running.RunFor(LocalAdWindowController::Seconds - 0.2f);
    Server = nullptr;
    Running.RunFor(20);
    StartServer();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    EXPECT_TRUE(WaitPatiently([&] { return Player().CurrenrySilver.Value() > silver; }, 10));
}
