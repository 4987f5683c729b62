// Answers that are lost with the line, in the menu of the whole client.

#include "foundation/config/stored_names.h"
#include "menu/home/main_menu_page.h"
#include "model/economy/chests.h"
#include "modules/tutorial_module.h"
#include "network/handlers/network_layer.h"
#include "support/whole_game.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::RewardLine;
using UISystem::ChestStatesMM;

class LostAnswers : public WholeGame {
protected:
    ~LostAnswers() override { Engine::SetWallClock({}); }

    /// Waits for the server's next answer of this kind, which is lost, and so is the line.
    template <class Answer>
    void Lose(const std::function<void()>& ask) {
        const auto thief = Make<Thief>(typeid(Answer));
        Services()->Network->SetRouter(thief);
        ask();
        EXPECT_TRUE(WaitPatiently([&] { return thief->HasTaken; }, 10)) << typeid(Answer).name();
        Services()->Network->ResetRouter();
        Services()->Network->Disconnect();
        EXPECT_TRUE(WaitForState(State::Authorization, 5));
        EXPECT_TRUE(WaitForState(State::MainMenu));
    }
    Ref<UISystem::MainMenuController> Home() { return WaitForWindow<UISystem::MainMenuController>(); }

private:
    class Thief : public Client::Network::Handler::INetworkRouter {
    public:
        explicit Thief(const std::type_info& kind) : _kind(kind) {}
        bool RouteSendedMessage(const Ref<BaseMessage>&) override { return false; }
        bool RouteRecevedMessage(const Ref<BaseMessage>& message) override {
            const bool isMeant = !HasTaken && typeid(*message) == _kind;
            HasTaken |= isMeant;
            return isMeant;
        }
        void SendMatchComplete() override {}
        void SetMatchModule(Ref<Kesh::Match::MatchModule>) override {}
        void SetNetworkReceiver(Client::Network::Handler::INetworkReceiver*) override {}
        Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::Debug; }
        bool HasTaken = false;

    private:
        const std::type_info& _kind;
    };
};

TEST_F(LostAnswers, TheGuideStillLeadsThroughTheFirstChest) {
    PlayerStorage::SetString(Game::Vocabulary::LAST_TUTORIAL_STEP, "Fifth");
    PlayerStorage::SetInt("DATA_VERSION", 5);
    Start();
    const auto state = [&] { return Home()->GetChestMMCell(0)->CurrentState(); };
    const auto click = [&] {
        const auto cell = Home()->GetChestMMCell(0);
        Pointers::Current().Tap(Rectangle::On(cell->Host())->WorldCenter().XY());
    };
    Lose<GiveTutorialWinChestResponse>([] {});
    ASSERT_TRUE(WaitPatiently([&] { return state() == ChestStatesMM::ReadyToStart; }, 5));
    Lose<StartWinChestUnlockResponse>([&] {
        Running.RunFor(2);
        click();
        const auto popup = WaitForWindow<UISystem::ShopBuyWindowController>(3);
        ASSERT_TRUE(popup);
        Running.RunFor(1);
        Pointers::Current().Tap(Rectangle::On(popup->BtnStartUnlocking()->Host())->WorldCenter().XY());
    });
    ASSERT_TRUE(WaitPatiently([&] { return state() == ChestStatesMM::ReadyToOpen; }, 30));
    Running.RunFor(2);
    click();
    Services()->Network->Disconnect();    // the server may have heard of it or not
    ASSERT_TRUE(WaitForState(State::Authorization, 5));
    ASSERT_TRUE(WaitForState(State::MainMenu));
    Running.RunFor(2);
    if (state() == ChestStatesMM::ReadyToOpen) {
        click();
        const auto chest = WaitForWindow<UISystem::ChestOpenWindowController>(3);
        ASSERT_TRUE(chest);
        WindowsPool::Instance().HideWindow(chest);
    }
    EXPECT_TRUE(
        WaitPatiently([&] { return Services()->Tutorial->IsStageCompleted(Tutorial::TutorialStage::Seven); }, 5));
}

TEST_F(LostAnswers, TheFreeChestFillsAgain) {
    using namespace MainMenuChests;
    using UISystem::FreeChestStatesMM;
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    ASSERT_TRUE(Home());
    SkipGreetings();
    const auto chest = [&] { return Home()->View().As<UISystem::MainMenuView>()->FreeChest; };
    Engine::SetWallClock([now = DateTime::UtcNow() + TimeSpan::FromSeconds(301)] { return now; });
    ASSERT_TRUE(WaitUntil([&] { return chest()->CurrentState() == FreeChestStatesMM::ReadyToOpen; }, 2));
    Lose<ClaimMainMenuChestRewardResponse>([&] { UISystem::TapElement(*Home()->View(), "FreeChest"); });
    EXPECT_TRUE(Home());
    SkipGreetings();
    EXPECT_TRUE(WaitUntil([&] { return chest()->CurrentState() == FreeChestStatesMM::Ad; }, 5));
}

}    // namespace
