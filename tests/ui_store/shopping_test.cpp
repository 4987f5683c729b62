// Somebody who buys whatever there is, in a hurry, with too little money half of the time and on a bad line.

#include <cstdlib>

#include "foundation/util/time_helper.h"
#include "foundation/util/ui_utils.h"
#include "match_rules/records/player_components.h"
#include "model/configs/meta/store.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/chests.h"
#include "model/entities/consumables.h"
#include "model/entities/items.h"
#include "player/player_inventory.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/shop.h"
#include "ui/store/arsenal/arsenal_item_view.h"
#include "ui/store/arsenal/arsenal_item_window.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui/store/chests/won_things.h"
#include "ui/store/store/buy_silver_popup.h"
#include "ui/store/store/prices.h"
#include "ui/store/store/store_goods.h"
#include "ui/store/wheel/wheel_window.h"
#include "ui_store/store_world.h"

namespace {

using namespace UISystem;
using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::WheelOfFortune::Requests;
using Models::PlayerSharedWallet;
using PlayerRules::Sum;

struct Shopping : StoreWorld {
    /// A window with something to pay for.
    struct Deal {
        std::string Name;
        std::function<Ref<BaseController>()> Open;    // anew each time
        const char* Button;
        Sum Price;
        bool IsPossible = true;    // for whoever has the money
        const char* PriceLabel = Button;
        Text Item = "";                // that is upgraded
        Ref<BaseController> Window;    // opened last
    };

    Shopping() {
        Line->OnAnswer = [this](const Ref<BaseMessage>& answer) { Count(answer); };
        Services->Network->RegisterHandler(Bind(
            [this](const Ref<GetSpinnerItemsResponse>& answer) { Services->Player->SetWheelOfFortuneItems(answer); }));
    }

    int Draw(int count) { return int(_random() % unsigned(count)); }
    PlayerSharedWallet& Wallet() { return OnServer().Get<PlayerSharedWallet>(); }

    void FillPurse() {
        Wallet().Gold = std::uint64_t(Draw(200));
        Wallet().Silver = std::uint64_t(Draw(20000));
        ShowPurse();
    }
    void ShowPurse() {
        Services->Player->CurrenryGold.Set(Wallet().Gold);
        Services->Player->CurrenrySilver.Set(Wallet().Silver);
    }

    template <class Window, class... Rest>
    Ref<Window> Show(const Rest&... rest) {
        const auto window = Make<Window>(Services, rest...);
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Normal);
        return window;
    }

    Deal FromShelf(const Goods& goods) {
        const auto& item = goods[std::size_t(Draw(int(goods.size())))];
        const auto open = [this, item] {
            const auto window = Show<ShopBuyWindowController>();
            window->Setup(item->Template, item->ItemBuyData, nullptr, 1,
                          ShopBuyWindowController::PopupState::ShopChestBuy);
            return window;
        };
        return {item->Id().OrEmpty(), open, "BtnBuy", {.Gold = std::uint64_t(item->ItemBuyData->Price)}};
    }
    Deal Card() {
        const Goods cards = CardsForSale(*Services);
        const auto& card = cards[std::size_t(Draw(int(cards.size())))];
        const auto open = [this, card] {
            const auto window = Show<ArsenalItemController>(ArsenalItemController::Source::Store);
            window->SetupItem(card, false);
            return window;
        };
        return {"card of " + card->Id().OrEmpty(),
                open,
                "BtnBuy",
                {.Gold = std::uint64_t(card->ItemBuyData->Price)},
                card->ItemBuyData->Count > 0};
    }
    Deal Upgrade(EntityType type) {
        const auto items = Services->Player->PlayerInventory.GetEntitiesForType(type);
        const Text id = items[std::size_t(Draw(int(items.size())))]->TemplateId;
        const auto cards = std::uint32_t(Draw(20));
        OnServer().Get<Models::PlayerSharedInventory>().GetArsenalItem(id).As<BaseUpgradeableEntity>()->CardsCount =
            cards;
        Owned(id)->CardsCount = cards;
        const auto card = MakeCard(*Services, Services->Templates->GetTemplateById(id), false);
        const auto open = [this, card] {
            const auto window = Show<ArsenalItemController>(ArsenalItemController::Source::Arsenal);
            window->SetupItem(card, false);
            return window;
        };
        return {"upgrade of " + id.OrEmpty(),
                open,
                "BtnUpgrade",
                {.Silver = card->SilverToUpgrade},
                card->HasCardsToUpgrade(),
                "LblUpgradeCost",
                id};
    }
    /// A won chest that need not wait.
    Deal Opening() {
        auto win = Make<CheatWinChestRequest>();
        win->RoomId = 1;
        if (OnServer().Get<Models::PlayerSharedWinChests>().Chests.IsBlank()) Ask<CheatWinChestResponse>(win);
        const Ref<Models::WinChest> chest = OnServer().Get<Models::PlayerSharedWinChests>().Chests[0];
        const auto open = [this, chest] {
            const auto window = Show<ShopBuyWindowController>();
            window->Setup(Services->Templates->GetTemplateById(chest->RewardTemplateId), nullptr, chest, 1,
                          ShopBuyWindowController::PopupState::MainMenuChestReadyToStart);
            return window;
        };
        return {"opening",    open,
                "BtnOpenNow", {.Gold = std::uint64_t(chest->GetUnlockPrice(TimeHelper::UnixNow()))},
                true,         "LblOpenPrice"};
    }
    Deal Exchange() {
        const auto needed = std::uint32_t(1 + Draw(9000));
        const auto config = Client::ConfigLocator::GetTypedConfig<Configs::BuySilverForGoldConfig>();
        const std::uint32_t rate = config->GetRateForSilver(needed);
        _exchanged = needed;
        const auto open = [this, needed] {
            const auto window = Show<BuySilverPopupController>();
            window->Setup(needed);
            return window;
        };
        return {"exchange of " + std::to_string(needed),
                open,
                "BtnBuy",
                {.Gold = rate > 0 ? config->GetGoldForSilver(rate, needed) : 0},
                rate > 0};
    }
    Deal Spin() {
        Services->Network->Send(Make<GetSpinnerItemsRequest>());
        Run(0.05f);
        const auto tickets = Services->Player->WheelOfFortuneTickets.Get();
        const bool hasTicket = tickets->FreeTicket->Count > 0 || tickets->PaidTicket->Count > 0;
        const auto config = Client::ConfigLocator::GetTypedConfig<WheelOfFortune::Config::WheelOfFortuneConfig>();
        return {"spin",
                [this] { return Show<WheelOfFortuneController>(); },
                "BtnSpin",
                {.Gold = hasTicket ? 0 : config->PaidSpinner->GoldPrice},
                !hasTicket};
    }
    Deal Next() {
        constexpr EntityType Gear[] = {EntityType::Character, EntityType::Shoes, EntityType::Gloves};
        switch (Draw(8)) {
            case 0:
                return FromShelf(ChestsForSale(*Services));
            case 1:
                return FromShelf(SilverForSale(*Services));
            case 2:
                return Card();
            case 3:
                return Upgrade(EntityType::Ball);
            case 4:
                return Upgrade(Gear[Draw(int(std::size(Gear)))]);
            case 5:
                return Exchange();
            case 6:
                return Opening();
            default:
                return Spin();
        }
    }

    Ref<BaseUpgradeableEntity> Owned(const Text& id) {
        return Services->Player->PlayerInventory.GetCastedEntity<BaseUpgradeableEntity>(id);
    }

    void Show(Deal& deal) {
        deal.Window = deal.Open();
        Game.RunFor(1.1f);    // it comes in, and its price no longer takes the tap that has opened it
    }

    /// What the phone knows of the player is what the server keeps, and what its window says.
    void ExpectAgreement(const Deal& deal) {
        if (deal.Name.starts_with("exchange")) {
            EXPECT_EQ(Says(deal.Window, "LblGold"), UIUtils::CurrencyFormat(Wallet().Gold));
            EXPECT_EQ(Says(deal.Window, "LblSilver"), UIUtils::CurrencyFormat(Wallet().Silver));
        }
        if (!deal.Item.IsBlank()) {
            EXPECT_EQ(Says(deal.Window, "LblLevel"), std::to_string(Owned(deal.Item)->Level));
        }
        const Client::PlayerData& player = *Services->Player;
        EXPECT_EQ(player.CurrenryGold.Get(), Wallet().Gold);
        EXPECT_EQ(player.CurrenrySilver.Get(), Wallet().Silver);
        for (const auto& kept : OnServer().Get<Models::PlayerSharedInventory>().Arsenal.OrEmpty()) {
            const auto item = kept.As<BaseUpgradeableEntity>();
            if (!item) continue;
            const auto known = Owned(item->TemplateId);
            ASSERT_TRUE(known) << item->TemplateId;
            EXPECT_EQ(known->Level, item->Level) << item->TemplateId;
            EXPECT_EQ(known->CardsCount, item->CardsCount) << item->TemplateId;
        }
    }

    int Paid = 0;             // times
    bool HasPrize = false;    // that is to be seen
    Sum Gained;

private:
    void Count(const Ref<BaseMessage>& answer) {
        const auto response = answer.As<BaseResponse>();
        if (!response || response->Error || IsRepeating) return;
        const auto bought = answer.As<Inventory::PurchaseItemResponse>();
        const auto spun = answer.As<SpinSpinnerResponse>();
        if (bought) Gain(bought->Entity);
        if (spun) Gain(spun->Reward);
        HasPrize |= bool(spun);
        if (answer.As<BuySilverForGoldResponse>()) Gained.Silver += _exchanged;
        const auto opened = answer.As<RewardLine::UnlockChestWithHardResponse>();
        if (opened) Gain(opened->Reward);
        Paid += bought || opened || answer.As<BuySilverForGoldResponse>() || answer.As<BuySpinnerTicketResponse>() ||
                answer.As<Inventory::UpgradeEntityResponse>();
    }
    void Gain(const Ref<BaseEntity>& thing) {
        if (const auto chest = thing.As<ChestItem>()) {
            HasPrize = true;
            Gained.Gold += chest->Gold;
            Gained.Silver += chest->Silver;
        }
        if (const auto gold = thing.As<GoldPackItem>()) Gained.Gold += gold->GoldAmount;
        if (const auto silver = thing.As<SilverPackItem>()) Gained.Silver += silver->SilverAmount;
    }

    std::mt19937 _random{7};
    std::uint64_t _exchanged = 0;
};

/// SHOPPING_ROUNDS in the environment makes the walk longer.
TEST_F(Shopping, NothingIsPaidTwiceAndNothingIsFree) {
    const char* wanted = std::getenv("SHOPPING_ROUNDS");
    const int rounds = wanted ? std::atoi(wanted) : 300;
    int done = 0, refused = 0;
    for (int round = 0; round < rounds && !HasFailure(); ++round) {
        FillPurse();
        Deal deal = Next();
        Line->World.Players.Save(OnServer());    // a refusal brings back what was saved
        std::int64_t noted = 0;
        Line->World.Players.TakeChanges(OnServer(), noted);    // what was set up here is no news from now on
        const Sum before{Wallet().Gold, Wallet().Silver};
        const bool isLost = Draw(6) == 0, isGivenUp = isLost && Draw(2), isMistaken = Draw(10) == 0;
        const bool isClosed = Draw(3) == 0;
        SCOPED_TRACE("round " + std::to_string(round) + ": " + deal.Name + (isLost ? ", lost" : "") +
                     (isMistaken ? ", mistaken" : "") + (isClosed ? ", closed" : "") + (isGivenUp ? " for good" : ""));
        Show(deal);
        if (isMistaken) Services->Player->CurrenryGold.Set(1'000'000), Services->Player->CurrenrySilver.Set(1'000'000);
        Paid = 0;
        HasPrize = false;
        Gained = {};
        const std::uint64_t price = deal.Price.Gold + deal.Price.Silver;
        EXPECT_TRUE(price == 0 || Says(deal.Window, deal.PriceLabel) == UIUtils::KiloFormatWithoutSpace(float(price)));
        Tap(deal.Window, deal.Button);
        if (isClosed) {
            WindowsPool::Instance().HideWindow(deal.Window);
            Show(deal);
        }
        Tap(deal.Window, deal.Button);    // impatient
        if (isLost) BreakLine(!isGivenUp);
        Run(Draw(20) ? 0.2f : 7);    // now and then until a wheel has come to rest

        const bool isPayable = deal.IsPossible && PlayerRules::WhyNotPay(before, deal.Price) == ErrorType::Ok;
        EXPECT_EQ(Paid, isPayable ? 1 : 0);
        EXPECT_EQ(Wallet().Gold, before.Gold - deal.Price.Gold * unsigned(Paid) + Gained.Gold);
        EXPECT_EQ(Wallet().Silver, before.Silver - deal.Price.Silver * unsigned(Paid) + Gained.Silver);
        if (isMistaken && !isPayable) ShowPurse();    // nothing has told the phone better
        ExpectAgreement(deal);
        (Paid ? done : refused)++;
        bool isPrizeSeen = bool(MenuWorld::Open<ChestOpenWindowController>());
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        isPrizeSeen |= bool(MenuWorld::Open<ChestOpenWindowController>());    // handed over by its window
        EXPECT_TRUE(isPrizeSeen || !HasPrize || isGivenUp);
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    }
    EXPECT_GT(done, rounds / 5);
    EXPECT_GT(refused, rounds / 5);
}

}    // namespace
