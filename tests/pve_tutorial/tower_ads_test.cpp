#include "integrations/service_world.h"
#include "model/configs/match/pve_levels.h"
#include "progression/menu_world.h"
#include "pve_tutorial/tower/ingame_tower_window.h"
#include "ui/framework/windows/fields.h"

namespace {

using Shared::Messages::Placements::Configs::PlacementId;
using UISystem::TapElement;

/// The tower's window after the last throw, before scripted advertisements.
class TowerAds : public MenuWorld {
protected:
    TowerAds() {
        Client::Providers::Set::Current().Ads = Ads;
        Services->Integrations = Make<Client::GameIntegrationManager>();
        Services->Social = Make<Client::FBIntegration>();
        Services->Analytics =
            Make<Client::ClientAnalytic>(Services->Player, Services->Network, Services->Social, Services->Tutorial);
        Services->Ads = Make<Client::AdIntegration>(Services->Player, Services->Network, Services->Analytics);
        Services->Ads->Start("player");

        const auto towers = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PVELevelConfig>();
        const auto rules = Make<PVE::PVEMatchModule>(Services->Player);
        rules->Setup(1, "step_1", towers->PVELevels[0], false, 1);    // won before
        Window = Make<UISystem::PVEIngameTowerController>(Services, rules);
        Window->OnAnimationEnded.Attach(Bind([this] { ++Ends; }));
        WindowsPool::Instance().ShowWindow(Window, WindowLayer::Default);
        Window->SetupTower();
    }

    UISystem::PVEIngameTowerView& View() const { return *Window->View().As<UISystem::PVEIngameTowerView>(); }
    void Pay(PlacementId placement) {
        Services->Ads->AdRewardForPlacementReceived.Raise(placement, nullptr);
        Videos.Loaded.Raise({"rewarded"});    // the next one; the screen is free again
    }

    Ref<ScriptedAds> Ads = Make<ScriptedAds>();
    ScriptedChannel& Videos = *Ads->Videos;
    Ref<UISystem::PVEIngameTowerController> Window;
    int Ends = 0;
};

TEST_F(TowerAds, ALostTowerIsConsoledOnceTheAdvertisementPays) {
    Videos.Ready = {"rewarded"};
    Window->ShowAdOnLose();
    Run(1);
    TapElement(View(), "BtnLoseAdReward");
    EXPECT_EQ(Videos.Shows, 1);
    EXPECT_FALSE(View().BtnContinue->Enable()) << "while it runs";
    Videos.Hidden.Raise({"rewarded"});    // closed early
    Videos.Loaded.Raise({"rewarded"});    // the next one
    EXPECT_TRUE(View().BtnContinue->Enable());
    EXPECT_EQ(Ends, 0);

    TapElement(View(), "BtnLoseAdReward");
    Pay(PlacementId::AdFreeSpin);    // somebody else's
    EXPECT_EQ(Ends, 0);
    Pay(PlacementId::PveLooseCompensation);
    EXPECT_EQ(Ends, 1);

    Videos.Ready.clear();
    Window->ShowAdOnLose();
    Run(1);
    TapElement(View(), "BtnLoseAdReward");
    EXPECT_EQ(Ends, 2) << "without one the player goes on";
}

TEST_F(TowerAds, AWonTowerOffersToDoubleItsSilverWhenThereIsAnAdvertisement) {
    Window->CompleteTower();
    Run(9);
    EXPECT_TRUE(View().BtnCollect->Enable());
    EXPECT_FALSE(View().BtnAdReward->Enable());
    Videos.Ready = {"rewarded"};
    Videos.Loaded.Raise({"rewarded"});
    ASSERT_TRUE(View().BtnAdReward->Enable());
    TapElement(View(), "BtnAdReward");
    EXPECT_EQ(Videos.Shows, 1);
    EXPECT_TRUE(View().BtnCollect->Enable()) << "an advertisement may be closed early";
    EXPECT_EQ(Ends, 0);
    Pay(PlacementId::PveDoubleSoft);
    EXPECT_EQ(Ends, 1);
}

}    // namespace
