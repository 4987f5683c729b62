#include "ui_store/store_world.h"

#include "core_loop/player/player_inventory.h"
#include "match_rules/records/player_components.h"
#include "model/economy/arsenal_messages.h"
#include "model/entities/consumables.h"
#include "model/entities/items.h"
#include "ui/store/arsenal/arsenal_page.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/chest_open_window_view.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui/store/chests/shop_buy_window_view.h"
#include "ui/store/chests/won_things.h"
#include "ui/store/store/buy_silver_popup.h"
#include "ui/store/store/store_goods.h"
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

    void GiveCards(const Text& itemId, std::uint32_t count) {
        OnServer().Get<PlayerSharedInventory>().GetArsenalItem(itemId).As<BaseUpgradeableEntity>()->CardsCount = count;
        Services->Player->PlayerInventory.GetCastedEntity<BaseUpgradeableEntity>(itemId)->CardsCount = count;
    }

    /// Taps until the window closes or ends in the summary.
    int TapThrough(const Ref<ChestOpenWindowController>& window) {
        int taps = 0;
        for (int tries = 0; tries < 400 && window->IsActive(); ++tries) {
            if (Tap(window, "BtnNext")) ++taps;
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

/// Buys, upgrades and spins at random, with too little money half of the time.
TEST_F(Store, NothingIsPaidTwiceAndNothingIsFree) {
    std::mt19937 random{7};
    const auto& player = *Services->Player;
    const auto buy = Make<ShopBuyWindowController>(Services);
    const auto arsenal = Make<ArsenalItemController>(Services, ArsenalItemController::Source::Arsenal);
    int bought = 0, refused = 0, upgraded = 0;
    for (int round = 0; round < 300; ++round) {
        auto& wallet = OnServer().Get<PlayerSharedWallet>();
        wallet.Gold = random() % 200;
        wallet.Silver = random() % 20000;
        Services->Player->CurrenryGold.Set(wallet.Gold);
        Services->Player->CurrenrySilver.Set(wallet.Silver);
        const std::uint64_t gold = wallet.Gold, silver = wallet.Silver;
        if (round % 2) {
            const Goods goods = ChestsForSale(*Services);
            const auto& item = goods[random() % goods.size()];
            const auto price = std::uint64_t(item->ItemBuyData->Price);
            WindowsPool::Instance().ShowWindow(buy, WindowLayer::Normal);
            buy->Setup(item->Template, item->ItemBuyData, nullptr, 1,
                       ShopBuyWindowController::PopupState::ShopChestBuy);
            Run(0.6f);
            Tap(buy, "BtnBuy");
            Tap(buy, "BtnBuy");    // impatient
            Run(0.1f);
            const bool isPaid = wallet.Gold == gold - price && gold >= price;
            EXPECT_TRUE(isPaid || (wallet.Gold == gold && gold < price)) << gold << " " << price << " " << wallet.Gold;
            (isPaid ? bought : refused)++;
            if (const auto chest = MenuWorld::Open<ChestOpenWindowController>())
                WindowsPool::Instance().HideWindow(chest);
            WindowsPool::Instance().HideWindow(buy);
        } else {
            const auto items = player.PlayerInventory.GetEntitiesForType(EntityType::Ball);
            const Text id = items[random() % items.size()]->TemplateId;
            GiveCards(id, random() % 20);
            const auto card = MakeCard(*Services, Services->Templates->GetTemplateById(id), false);
            WindowsPool::Instance().ShowWindow(arsenal, WindowLayer::High);
            arsenal->SetupItem(card, false);
            Run(0.6f);
            const bool canRise = card->HasCardsToUpgrade() && silver >= card->SilverToUpgrade;
            Tap(arsenal, "BtnUpgrade");
            Tap(arsenal, "BtnUpgrade");
            Run(0.1f);
            EXPECT_EQ(silver - wallet.Silver, canRise ? card->SilverToUpgrade : 0) << id;
            const auto owned = player.PlayerInventory.GetCastedEntity<BaseUpgradeableEntity>(id);
            EXPECT_EQ(owned->Level, card->CurrentLevel + canRise) << id;
            upgraded += canRise;
            WindowsPool::Instance().HideWindow(arsenal);
        }
        ASSERT_EQ(player.CurrenryGold.Get(), wallet.Gold);
        ASSERT_EQ(player.CurrenrySilver.Get(), wallet.Silver);
    }
    EXPECT_GT(bought, 20);
    EXPECT_GT(refused, 20);
    EXPECT_GT(upgraded, 10);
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
    EXPECT_TRUE(button->Enable());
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
