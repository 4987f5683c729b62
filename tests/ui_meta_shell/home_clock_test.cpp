// What the home page offers by the clock, of a whole client signed in at a server.

#include <algorithm>

#include "foundation/util/time_helper.h"
#include "integrations/ad_integration.h"
#include "integrations/providers/local_ad_window.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/win_chest.h"
#include "menu/home/main_menu_page.h"
#include "menu/home/offer_button.h"
#include "model/economy/chests.h"
#include "model/economy/economy_cheats.h"
#include "model/economy/special_offer_messages.h"
#include "model/entities/offers.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/cheats.h"
#include "support/whole_game.h"
#include "ui/framework/windows/fields.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui_meta_shell/menu_test.h"

namespace {

using Shared::Messages::CheatWinChestRequest;
using Shared::Messages::Placements::Configs::PlacementId;
using UISystem::ChestStatesMM;
using UISystem::FreeChestStatesMM;

class HomeClock : public WholeGame {
protected:
    HomeClock() {
        ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
        Start();
        ReachHome();
    }
    ~HomeClock() override { Engine::SetWallClock({}); }

    void ReachHome() {
        Home = WaitForWindow<UISystem::MainMenuController>();
        SkipGreetings();
    }
    void GoOn(TimeSpan span) {
        Engine::SetWallClock([now = DateTime::UtcNow() + span] { return now; });
    }
    UISystem::MainMenuView& Page() const { return *Home->View().As<UISystem::MainMenuView>(); }
    FreeChestStatesMM FreeChest() const { return Page().FreeChest->CurrentState(); }

    Ref<UISystem::MainMenuController> Home;
};

TEST_F(HomeClock, TheFreeChestOpensAndFillsAgain) {
    ASSERT_TRUE(WaitUntil([&] { return FreeChest() == FreeChestStatesMM::Ad; }));
    GoOn(TimeSpan::FromSeconds(301));
    ASSERT_TRUE(WaitUntil([&] { return FreeChest() == FreeChestStatesMM::ReadyToOpen; }, 2))
        << "it still wants to be paid";
    UISystem::TapElement(Page(), "FreeChest");
    EXPECT_TRUE(WaitForWindow<UISystem::ChestOpenWindowController>(3));
    EXPECT_TRUE(WaitUntil([&] { return FreeChest() == FreeChestStatesMM::Ad; }, 3));
}

TEST_F(HomeClock, AnOfferGoesWithItsLastSecond) {
    // Who has played some matches may have one, and a developer gets it.
    for (int i = 0; i < 3; ++i) Services()->Network->Send(Make<Shared::Messages::CheatRandomizeProfileRequest>());
    Services()->Network->Send(Make<Shared::Messages::SpecialOffer::CheatLastOfferTimerRequest>());
    WaitUntil([] { return false; }, 1);
    Home = nullptr;
    Restart();
    ReachHome();
    ASSERT_TRUE(WaitUntil([&] { return Page().SpecialOffer->Host().IsActive(); }, 5));
    GoOn(TimeSpan::FromDays(4));
    const auto isOver = [&] {
        return std::ranges::none_of(Player().SpecialOffersData.SpecialOffers->Running.OrEmpty(),
                                    [](const auto& offer) { return offer->ExpireTimestamp <= TimeHelper::UnixNow(); });
    };
    EXPECT_FALSE(isOver());
    EXPECT_TRUE(WaitUntil(isOver, 5));
    EXPECT_EQ(Page().SpecialOffer->Host().IsActive(), Player().SpecialOffersData.HasAnyOfferToShow());
}

using OfferButton = MenuTest;

TEST_F(OfferButton, AsksAgainWhereTheServersClockIsBehind) {
    const auto offer = Make<Shared::Messages::Entities::SpecialOfferGroupEntity>();
    offer->Id = "start_offer";
    offer->ExpireTimestamp = TimeHelper::UnixNow();
    const auto offers = Make<Shared::Messages::Models::PlayerSharedSpecialOffers>();
    offers->Running.Add(offer);
    Services->Player->UpdateComponents({offers});
    const auto button = UISystem::SpecialOfferMMBtn::Add(Rectangle::Create("Menu", nullptr)->Host(), {});
    button->Setup(Services);
    const DateTime start = DateTime::UtcNow();
    for (const int later : {0, 1, 6}) {
        Engine::SetWallClock([=] { return start + TimeSpan::FromSeconds(later); });
        button->UpdateBtnVisual();    // the answer: it still runs
        Game.RunFrame();
    }
    Engine::SetWallClock({});
    const auto isQuestion = [](const Ref<Shared::Messages::BaseMessage>& sent) {
        return bool(sent.As<Shared::Messages::Inventory::UpdateSpecialOffersRequest>());
    };
    EXPECT_EQ(std::ranges::count_if(Line->Sent, isQuestion), 2);
}

TEST_F(HomeClock, AnAdvertisementShortensTheWaitForAChest) {
    for (int chest = 0; chest < 4; ++chest) {    // the first three open within seconds
        const auto cheat = Make<CheatWinChestRequest>();
        cheat->RoomId = 1;
        Services()->Network->Send(cheat);
    }
    Services()->Network->Send(Make<Shared::Messages::RewardLine::GetWinChestsRequest>());
    const auto slot = Home->GetChestMMCell(3);
    ASSERT_TRUE(WaitUntil([&] { return slot->CurrentState() == ChestStatesMM::ReadyToStart; }, 5));
    slot->OnChestClicked.Raise(*slot);
    auto info = WaitForWindow<UISystem::ShopBuyWindowController>(2);
    ASSERT_TRUE(info);
    info->BtnStartUnlocking()->HandleClick();
    ASSERT_TRUE(WaitUntil([&] { return slot->Chest()->OpenDate().has_value(); }, 5));
    const std::int32_t before = slot->Chest()->OpenDate().value();
    ASSERT_TRUE(WaitUntil([&] { return Services()->Ads->IsRewardAvalible(PlacementId::SkipWinChestTimer); }));
    WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    slot->OnChestClicked.Raise(*slot);
    Tap(*WaitForWindow<UISystem::ShopBuyWindowController>(2), "BtnWatchAd");
    const auto advertisement = WaitForWindow<Client::Providers::LocalAdWindowController>();
    ASSERT_TRUE(advertisement);
    Running.RunFor(Client::Providers::LocalAdWindowController::Seconds + 1.0f);
    Tap(*advertisement, "BtnClose");
    EXPECT_TRUE(WaitUntil([&] { return slot->Chest()->OpenDate() == before - 30 * 60; }, 5));
}

}    // namespace
