#include "engine/ui/pointers.h"
#include "match_flow/windows/room_menu.h"
#include "match_rules/records/win_chest.h"
#include "menu/home/main_menu_page.h"
#include "menu/meta_menu_holder.h"
#include "model/economy/chests.h"
#include "ui/framework/windows/fields.h"
#include "ui/meta_shell/frame/navigation_menu.h"
#include "ui_meta_shell/menu_test.h"

namespace {

class Menu : public MenuTest {
protected:
    Menu() {
        Holder->Show();
        Run(0.5f);
    }
    ~Menu() override { Holder->Hide(); }

    void Run(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.02f) {
            Holder->Update(0.02f);
            Game.RunFrame(0.02f);
        }
    }
    void Swipe(float from, float to) {
        constexpr int Steps = 10;
        Pointers::Current().Down(0, {from, 1230});
        for (int i = 1; i <= Steps; ++i) {
            Pointers::Current().Move(0, {from + (to - from) * float(i) / Steps, 1230});
            Run(0.02f);
        }
        Pointers::Current().Up(0, {to, 1230});
        Run(1);
    }

    Ref<UISystem::MetaMenuHolder> Holder = Make<UISystem::MetaMenuHolder>(Services);
};

TEST_F(Menu, PagesFollowFingerAndButtons) {
    EXPECT_EQ(Holder->CurrentPageIndex(), 2);
    Swipe(700, 100);
    EXPECT_EQ(Holder->CurrentPageIndex(), 3) << "the finger pulls the next page in";
    Swipe(500, 600);
    EXPECT_EQ(Holder->CurrentPageIndex(), 3) << "too short a way turns no page";

    const auto bar = Open<UISystem::NavigationMenuController>();
    auto& pages = bar->View().As<UISystem::NavigationMenuView>()->Navigation->BtnPages;
    for (const int page : {0, 4, 2}) {
        pages[page]->HandleClick();
        Run(1.5f);
        EXPECT_EQ(Holder->CurrentPageIndex(), page);
        EXPECT_FALSE(pages[page]->Enable()) << "the open page's button has nothing to do";
    }
    const Vector2 button = Rectangle::On(pages[0]->Host())->WorldCenter().XY();
    Pointers::Current().Down(0, button);
    Pointers::Current().Move(0, button + Vector2{300, 0});
    Pointers::Current().Up(0, button + Vector2{300, 0});
    Swipe(700, 100);
    EXPECT_EQ(Holder->CurrentPageIndex(), 3) << "a finger that slid along the buttons locks nothing";
}

TEST_F(Menu, WonChestsGoByTheClock) {
    using UISystem::ChestStatesMM;
    const std::int32_t now = TimeHelper::UnixNow();
    const auto chest = [](std::int32_t order, std::optional<std::int32_t> started) {
        const auto made = Make<Shared::Messages::Models::WinChest>();
        made->Id = "chest " + std::to_string(order);
        made->Order = order;
        made->RoomId = 1;
        made->RewardTemplateId = "win_common_chest";
        made->UnlockTimeInSeconds = 3600;
        made->StartTimestamp = started;
        if (started) made->State = Shared::Messages::WinChests::Template::WinChestState::UnlockStarted;
        return made;
    };
    const auto expectStates = [&](std::vector<ChestStatesMM> states) {
        for (int i = 0; i < 4; ++i) EXPECT_EQ(Holder->GetChestMMCell(i)->CurrentState(), states[i]) << "slot " << i;
    };
    Services->Player->SetWinChestList({chest(0, now - 60), chest(2, std::nullopt)});
    expectStates({ChestStatesMM::InProgress, ChestStatesMM::Empty, ChestStatesMM::Locked, ChestStatesMM::Empty});
    Services->Player->SetWinChestList({chest(0, now - 8 * 3600), chest(2, std::nullopt)});    // after a night
    expectStates({ChestStatesMM::ReadyToOpen, ChestStatesMM::Empty, ChestStatesMM::ReadyToStart, ChestStatesMM::Empty});

    Holder->GetChestMMCell(2)->SwitchState(ChestStatesMM::InProgress);    // the answer is still on its way
    Engine::SetWallClock([later = DateTime::UtcNow() + TimeSpan::FromSeconds(2)] { return later; });
    Run(0.1f);
    EXPECT_EQ(Holder->GetChestMMCell(2)->CurrentState(), ChestStatesMM::InProgress);
    Engine::SetWallClock({});

    Holder->GetChestMMCell(0)->OnChestClicked.Raise(*Holder->GetChestMMCell(0));
    EXPECT_EQ(Holder->GetChestMMCell(0)->CurrentState(), ChestStatesMM::Empty) << "at once, before the answer";
    const auto claim = Line->Last<Shared::Messages::RewardLine::ClaimWinChestRewardRequest>();
    ASSERT_TRUE(claim);
    EXPECT_EQ(claim->WinChestId, "chest 0");
}

}    // namespace
