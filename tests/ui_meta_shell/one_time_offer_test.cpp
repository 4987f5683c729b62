#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"
#include "menu/home/main_menu_page.h"
#include "support/whole_game.h"
#include "ui/store/store/special_offers.h"

namespace {

TEST_F(WholeGame, APaymentBringsAnOfferThatComesOnce) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    const auto home = WaitForWindow<UISystem::MainMenuController>();
    ASSERT_TRUE(home);
    SkipGreetings();
    ProjectConfiguration::Instance().UserDebugMode = DebugMode::developer;
    Director::Instance().Console().HandleCommandExecution("CheatPurchaseForOneTimeOffer 10");
    const auto offer = WaitForWindow<UISystem::SpecialOfferController>(5);
    ASSERT_TRUE(offer);
    Running.RunFor(1);
    Tap(*offer, "BtnClose");
    const auto question = WaitForWindow<UISystem::OneTimeSpecialOfferCloseController>(2);
    ASSERT_TRUE(question);
    EXPECT_TRUE(offer->IsActive());
    Running.RunFor(0.5f);
    Tap(*question, "BtnClose");
    EXPECT_TRUE(WaitUntil([&] { return !offer->IsActive(); }, 3));
    Running.RunFor(3);
    EXPECT_FALSE(WindowsPool::Instance().GetActiveController<UISystem::SpecialOfferController>());
}

}    // namespace
