#include "ui_store/store_world.h"

#include "foundation/util/time_helper.h"
#include "integrations/ad_integration.h"
#include "match_rules/records/player_components.h"
#include "model/configs/meta/store.h"
#include "model/economy/arsenal_messages.h"
#include "model/entities/consumables.h"
#include "model/entities/items.h"
#include "player/player_inventory.h"
#include "protocol/messages/cheats.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/kit/pieces.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"
#include "ui/store/arsenal/arsenal_page.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/chest_open_window_view.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui/store/chests/shop_buy_window_view.h"
#include "ui/store/chests/won_things.h"
#include "ui/store/store/buy_silver_popup.h"
#include "ui/store/store/store_goods.h"
#include "ui/store/store/store_page.h"
#include "ui/store/wheel/wheel_roll.h"
#include "ui/store/wheel/wheel_window.h"

namespace {

using namespace UISystem;
using Shared::Messages::Entities::BaseUpgradeableEntity;
using Shared::Messages::Entities::ChestItem;
using Shared::Messages::Models::PlayerSharedInventory;
using Shared::Messages::Models::PlayerSharedWallet;

struct Store : StoreWorld {
    Ref<ChestOpenWindowController> Open(const Text& chestId, Map<Text, std::uint32_t> items, std::uint32_t silver) {
        const auto chest = Make<ChestItem>();
        chest->TemplateId = chestId;
        chest->Items = std::move(items);
        chest->Silver = silver;
        const auto window = Make<ChestOpenWindowController>(Services, chest);
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
        return window;
    }

    /// Taps until the window closes or ends in the summary.
    int TapThrough(const Ref<ChestOpenWindowController>& window) {
        int taps = 0;
        for (int tries = 0; tries < 400 && window->IsActive(); ++tries) {
            if (!Says(window, "BtnNext").empty() && Tap(window, "BtnNext")) ++taps;
            if (window->IsActive() && Tap(window, "BtnOk")) break;
            Run(0.1f);
        }
        return taps;
    }
};

TEST_F(Store, AChestDealsItsCardsOneATap) {
    const struct {
        const char* Name;
        Text ChestId;
        Map<Text, std::uint32_t> Items;
        std::uint32_t Silver;
        int Taps;    // one opens a chest, one goes on from each card
    } cases[] = {
        {"loose money closes at once", "", Map<Text, std::uint32_t>::Empty(), 50, 1},
        {"two items and silver", "shop_small_chest", {{"power_1", 2}, {"spin_1", 1}}, 50, 4},
        {"an unknown item is left out", "shop_small_chest", {{"power_1", 2}, {"gone", 1}, {"spin_1", 1}}, 0, 3},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        const auto window = Open(c.ChestId, c.Items, c.Silver);
        EXPECT_EQ(TapThrough(window), c.Taps);
        EXPECT_FALSE(window->IsActive());
    }
}

TEST_F(Store, AWatchedAdvertisementShowsItsChestWhateverIsInIt) {
    Services->Ads = Make<Client::AdIntegration>(Services->Player, Services->Network, Services->Analytics);
    const auto store = Make<StoreMenuController>(Services, Make<MetaMenuObjectProvider>());
    WindowsPool::Instance().ShowWindow(store, WindowLayer::Default);
    for (const auto& items : {Map<Text, std::uint32_t>{{"power_1", 2}}, Map<Text, std::uint32_t>::Empty()}) {
        const auto chest = Make<ChestItem>();
        chest->TemplateId = "shop_small_chest";
        chest->Items = items;
        chest->Silver = 50;
        if (!items.IsBlank()) Services->Player->PlayerInventory.OnInventoryUpdated.Raise();
        Services->Ads->AdRewardForPlacementReceived.Raise(StoreMenuController::PlacementId::ShopFreeChest, chest);
        const auto window = MenuWorld::Open<ChestOpenWindowController>();
        ASSERT_TRUE(window) << items.IsBlank();
        WindowsPool::Instance().HideWindow(window);
    }
}

TEST_F(Store, AChestClosedHalfwayLeavesTheNextOneAlone) {
    for (const float moment : {0.1f, 0.9f, 1.3f}) {
        const auto first = Open("shop_small_chest", {{"power_1", 2}, {"spin_1", 1}}, 0);
        Run(moment);
        Tap(first, "BtnNext");
        WindowsPool::Instance().HideWindow(first);
        const auto second = Open("shop_small_chest", {{"power_1", 2}, {"spin_1", 1}}, 0);
        EXPECT_EQ(TapThrough(second), 3) << moment;
    }
}

TEST_F(Store, TheLessonBesideTheFirstChestCoversNeitherCardsNorButton) {
    const auto window = Open("shop_small_chest", {{"power_1", 2}}, 0);
    auto& view = *window->View().As<ChestOpenWindowView>();
    view.Prepare(true, true, false);
    view.Cards->Setup(Services, ThingsIn(*Services, {{"power_1", 2}, {"spin_1", 1}, {"shoes_2", 1}}, {}, 50, 0), false);
    view.ShowSummary();
    Run(1);
    const Rect lesson = Rectangle::On(*view.TutorialPanel)->WorldArea();
    EXPECT_FALSE(lesson.Overlaps(Rectangle::On(view.BtnOk->Host())->WorldArea()));
    for (const auto& card : view.Cards->Cards())
        EXPECT_FALSE(lesson.Overlaps(Rectangle::On(card->Host())->WorldArea()));
}

TEST_F(Store, ARefusedPurchaseMayBeTriedAgain) {
    const auto window = Make<ShopBuyWindowController>(Services);
    const auto item = ChestsForSale(*Services).front();
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Normal);
    window->Setup(item->Template, item->ItemBuyData, nullptr, 1, ShopBuyWindowController::PopupState::ShopChestBuy);
    Run(0.6f);
    OnServer().Get<PlayerSharedWallet>().Gold = 0;
    Services->Player->CurrenryGold.Set(1000);    // the phone is behind
    const auto& button = window->View().As<ShopBuyWindowView>()->BtnBuy;
    Tap(window, "BtnBuy");
    EXPECT_FALSE(button->Enable());
    Run(0.1f);
    EXPECT_TRUE(button->Enable());

    Tap(window, "BtnBuy");
    Line->Answers().clear();    // lost with the connection
    Services->Network->OnReconnect.Raise();
    EXPECT_FALSE(button->Enable()) << "the purchase is asked for again";
    Services->Network->OnAnswersLost.Raise();
    EXPECT_TRUE(button->Enable());
}

TEST_F(Store, WhoClosesTheWindowInAHurryStillSeesWhatHasBeenPaidFor) {
    const auto window = Make<ShopBuyWindowController>(Services);
    const auto item = ChestsForSale(*Services).front();
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Normal);
    window->Setup(item->Template, item->ItemBuyData, nullptr, 1, ShopBuyWindowController::PopupState::ShopChestBuy);
    Run(0.6f);
    OnServer().Get<PlayerSharedWallet>().Gold = 1000;
    Services->Player->CurrenryGold.Set(1000);
    Tap(window, "BtnBuy");
    Tap(window, "BtnClose");
    Run(0.1f);
    EXPECT_TRUE(MenuWorld::Open<ChestOpenWindowController>());
}

TEST_F(Store, AChestCanBeStartedAsSoonAsTheOneBeforeItIsDone) {
    const auto chest = [](const char* id, std::optional<std::int32_t> started) {
        const auto made = Make<Shared::Messages::Models::WinChest>();
        made->Id = id;
        made->RewardTemplateId = "win_common_chest";
        made->UnlockTimeInSeconds = 20;
        made->StartTimestamp = started;
        if (started) made->State = Shared::Messages::WinChests::Template::WinChestState::UnlockStarted;
        return made;
    };
    const auto waiting = chest("waiting", std::nullopt);
    Services->Player->WinChestList.Set({chest("unlocking", TimeHelper::UnixNow()), waiting});
    const auto window = Make<ShopBuyWindowController>(Services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Normal);
    window->Setup(Services->Templates->GetTemplateById(waiting->RewardTemplateId), nullptr, waiting, 1,
                  ShopBuyWindowController::PopupState::MainMenuChestLocked);
    const auto& start = window->BtnStartUnlocking()->Host();
    EXPECT_FALSE(start.IsActive());
    Engine::SetWallClock([later = DateTime::UtcNow() + TimeSpan::FromSeconds(21)] { return later; });
    Run(21);
    EXPECT_TRUE(start.IsActive());
    Engine::SetWallClock({});
}

TEST_F(Store, WhoOpensAWindowAgainBeforeTheAnswerPaysOnce) {
    OnServer().Get<PlayerSharedWallet>().Gold = 1000;
    Services->Player->CurrenryGold.Set(1000);
    const auto window = Make<BuySilverPopupController>(Services);
    for (int i = 0; i < 2; ++i) {
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Normal);
        window->Setup(500);
        Game.RunFor(0.6f);    // without a word from the server
        Tap(window, "BtnBuy");
        Tap(window, "BtnClose");
    }
    Run(0.1f);
    const auto& prices = Line->World.Get<Shared::Messages::Configs::BuySilverForGoldConfig>();
    const std::uint64_t price = prices.GetGoldForSilver(prices.GetRateForSilver(500), 500);
    EXPECT_EQ(OnServer().Get<PlayerSharedWallet>().Gold, 1000 - price);
}

TEST_F(Store, ABallTakesThePlaceOfTheTappedOne) {
    const auto rack = [this] { return Services->Player->PlayerInventory.Rackspot()->Entities.Items(); };
    const std::vector<Text> before = rack();
    ASSERT_GE(before.size(), 2u);
    const auto window = Make<ArsenalBallEquipController>(Services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    window->SetupItem(MakeCard(*Services, Services->Templates->GetTemplateById(before[0]), false));
    window->GetPresetCardForId(before[1])->OnCellClicked.Raise(before[1]);
    Run(0.1f);
    std::vector<Text> swapped = before;
    std::swap(swapped[0], swapped[1]);
    EXPECT_EQ(rack(), swapped);
    EXPECT_FALSE(window->IsActive());
}

TEST_F(Store, WhatFameHasOpenedIsUnderNoLock) {
    const auto signOn = [&](const char* id) {
        const auto page = Make<ArsenalMenuController>(Services);
        WindowsPool::Instance().ShowWindow(page, WindowLayer::Normal);
        page->SwitchToEquipSection();
        page->View()->Host().FindAllBelow<UIDynamicScrollView>().front()->ScrollToIndex(4, false);    // the shoes
        Run(0.5f);
        Ref<Sprite> sign;
        for (const auto& card : page->View()->Host().FindAllBelow<ItemCardView>())
            if (card->ItemId() == id) sign = card->ObjLocked->Children().front()->Find<Image>()->Source();
        WindowsPool::Instance().HideWindow(page);
        return sign;
    };
    const Ref<Sprite> lock = Kit::PictureAt("UI/Icons/lock"), chest = Kit::PictureAt("UI/Icons/chest");
    EXPECT_EQ(signOn("shoes_3"), lock);
    auto followers = Make<Shared::Messages::CheatFollowersRequest>();
    followers->AddFollowers = 100;    // the first level
    Ask<Shared::Messages::CheatFollowersResponse>(followers);
    EXPECT_EQ(signOn("shoes_3"), chest);
}

TEST_F(Store, ALateAnswerLeavesTheWindowOfAnotherThingOpen) {
    const auto window = Make<ArsenalBallEquipController>(Services);
    const std::vector<Text> rack = Services->Player->PlayerInventory.Rackspot()->Entities.Items();
    const auto open = [&](const Text& ball) {
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
        window->SetupItem(MakeCard(*Services, Services->Templates->GetTemplateById(ball), false));
    };
    open(rack[0]);
    window->GetPresetCardForId(rack[1])->OnCellClicked.Raise(rack[1]);
    WindowsPool::Instance().HideWindow(window);
    open(rack[1]);
    Run(0.1f);
    EXPECT_TRUE(window->IsActive());
}

TEST(Wheel, ComesToRestOnThePrizeWhateverTheFrames) {
    for (int index = 0; index < WheelRoll::Segments; ++index) {
        for (const float frame : {0.004f, 0.0167f, 0.3f}) {
            WheelRoll roll;
            roll.Start(index);
            float seconds = 0;
            for (; roll.IsRolling() && seconds < 10; seconds += frame) roll.Advance(frame);
            EXPECT_NEAR(std::remainder(roll.Degrees() - 36 * float(index), 360.0f), 0, 0.01f) << index << " " << frame;
            EXPECT_LT(seconds, 6);
        }
    }
}

}    // namespace
