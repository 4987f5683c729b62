// Whoever taps everything in the menu finds each button on the screen and free, whatever the screen's shape.

#include <set>

#include "core_loop/states/game_state.h"
#include "foundation/config/stored_names.h"
#include "foundation/util/format.h"
#include "match_flow/states/game_state_machine.h"
#include "match_flow/states/turn_game_state.h"
#include "match_flow/windows/ingame_window.h"
#include "match_flow/windows/room_menu.h"
#include "menu/home/main_menu_page.h"
#include "menu/tutorial/context_tutorial_window.h"
#include "model/configs/match/pve_levels.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/cheats.h"
#include "pve_tutorial/activities/activities_page.h"
#include "pve_tutorial/match/pve_ingame_window.h"
#include "pve_tutorial/tower/ingame_tower_window.h"
#include "support/out_of_reach.h"
#include "support/whole_game.h"
#include "ui/meta_shell/frame/navigation_menu.h"
#include "ui/store/store/store_page.h"

namespace {

using Windows = std::vector<Ref<BaseController>>;

struct Reach : WholeGame {
    Reach() {
        ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
        for (const int match : {1, 2})    // no hints that darken all but one button
            PlayerStorage::SetInt(Format(Game::Vocabulary::CONTEXT_TUTORIAL_CURRENT_STAGE_FORMAT, match), 3);
    }

    void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.05f) {
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            Running.RunFrame(0.05f);
        }
    }

    /// A chest may have brought what the game then explains, with all else in the dark.
    static void EndWalk() {
        const auto walk = WindowsPool::Instance().GetActiveController<UISystem::ContextTutorialController>();
        if (walk) WindowsPool::Instance().HideWindow(walk);
    }

    void CheckOnAllScreens(const BaseController& window) {
        const Windows before = WindowsPool::Instance().ActiveWindows();
        for (const Vector2 screen : {Vector2{540, 960}, {900, 1200}, {1366, 768}, {1080, 2400}}) {
            Interface::Current().SetScreenSize(screen);
            Pass(0.2f);
            EndWalk();
            if (!window.IsActive() || NewestBesides(before)) continue;    // a prize has come late, and lies above
            for (const std::string& button : AllOutOfReach(window.View()->Host()))
                ADD_FAILURE() << button << " on " << screen;
        }
    }

    /// Looks at the window, then taps all that it has and looks at what opens.
    void Explore(const Ref<BaseController>& window) {
        if (!window->View()) return;
        const auto buttons = [&] { return window->View()->Host().FindAllBelow<UIButton>(); };
        const std::string name = ShortTypeName(typeid(*window));
        std::set<std::string> state{name};    // with other buttons it is looked at again
        for (const auto& button : buttons())
            if (button->Host().IsActive()) state.insert(button->Host().Name());
        if (!_seen.insert(std::move(state)).second) return;
        SCOPED_TRACE(name);
        CheckOnAllScreens(*window);
        for (std::size_t i = 0; window->IsActive() && i < buttons().size(); ++i) {
            SceneObject& button = buttons()[i]->Host();
            if (!IsFree(button) || LeadsAway(name, button.Name())) continue;
            const Windows before = WindowsPool::Instance().ActiveWindows();
            Pointers::Current().Tap(Rectangle::On(button)->WorldCenter().XY());
            Pass(1);
            ExploreAllBesides(before);
            ReturnTo(*window);
        }
    }
    void ExploreAllBesides(const Windows& known) {
        while (const Ref<BaseController> opened = NewestBesides(known)) {
            Explore(opened);
            if (opened->IsActive()) WindowsPool::Instance().HideWindow(opened);
            Pass(0.3f);
        }
    }

    /// Some buttons lead to another page of the menu.
    void ReturnTo(const BaseController& window) {
        const auto page = window.IsActive() ? window.View()->Host().FindBelow<UISwipedPage>() : nullptr;
        if (page && !IsOnScreen(*page)) OpenPage();
    }
    void OpenPage() {
        const auto bar = WindowsPool::Instance().GetActiveController<UISystem::NavigationMenuController>();
        const auto& button = bar->View().As<UISystem::NavigationMenuView>()->Navigation->BtnPages[_page];
        Pointers::Current().Tap(Rectangle::On(button->Host())->WorldCenter().XY());
        Pass(3);
    }
    static bool IsOnScreen(const UISwipedPage& page) {
        const Rect screen{{}, Interface::Current().ScreenSize()};
        return screen.Contains(Rectangle::On(page.Host())->WorldCenter().XY());
    }

    static bool LeadsAway(const std::string& window, const std::string& button) {
        if (button == "BtnPlay") return window != "MainMenuController";
        for (const char* way : {"BtnPractice", "BtnClose", "BtnBack", "BtnFB", "BtnShowDebug"})
            if (button.starts_with(way)) return true;
        return false;
    }
    static bool IsFree(SceneObject& object) {
        if (!object.IsActive()) return false;
        const auto hits = Interface::Current().HitsAt(Rectangle::On(object)->WorldCenter().XY());
        return !hits.empty() && hits.front()->IsBelow(object);
    }
    static Ref<BaseController> NewestBesides(const Windows& known) {
        const Windows now = WindowsPool::Instance().ActiveWindows();
        for (auto window = now.rbegin(); window != now.rend(); ++window)
            if (std::ranges::find(known, *window) == known.end()) return *window;
        return nullptr;
    }

    std::set<std::set<std::string>> _seen;
    std::size_t _page = 0;
};

TEST_F(Reach, EveryButtonOfTheMenuIsOnTheScreenAndFree) {
    Screen::SetSize(1080, 2400);    // more is in sight there
    Start();
    ASSERT_TRUE(WaitForWindow<UISystem::MainMenuController>());
    const auto followers = Make<Shared::Messages::CheatFollowersRequest>();
    followers->AddFollowers = 2600;    // they open towers
    Services()->Network->Send(followers);
    Windows menu = WindowsPool::Instance().ActiveWindows();
    std::erase_if(menu, [](const auto& window) { return !dynamic_cast<IMetaCoreController*>(window.Get()); });
    for (int greeting = 0; greeting < 5; ++greeting) {
        Pass(2);
        ExploreAllBesides(menu);
    }
    for (_page = 0; _page < 5; ++_page) {
        OpenPage();
        for (const auto& window : menu)
            if (const auto page = window->View()->Host().FindBelow<UISwipedPage>(); page && IsOnScreen(*page))
                Explore(window);
    }
    for (const auto& window : menu) Explore(window);
    const auto chests = WindowsPool::Instance().GetActiveController<UISystem::StoreMenuController>();
    _page = 1;
    OpenPage();
    chests->ScrollToSectionOnActive(UISystem::StoreMenuController::SectionType::Chests);
    _seen.clear();
    Explore(chests);
}

TEST_F(Reach, EveryButtonOfATowerIsOnTheScreenAndFree) {
    Start();
    ASSERT_TRUE(WaitForWindow<UISystem::MainMenuController>());
    SkipGreetings();
    const auto towers = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PVELevelConfig>();
    const auto road = WindowsPool::Instance().GetActiveController<UISystem::SponsorActivitiesMenuController>();
    road->OnPVELevelStart.Raise(1, "step_1", towers->PVELevels[0]->PVELevelId);
    ASSERT_TRUE(WaitForState(State::PVEGame));
    ASSERT_TRUE(WaitForWindow<UISystem::PVEIngameTowerController>());
    ASSERT_TRUE(
        WaitUntil([] { return !WindowsPool::Instance().GetActiveController<UISystem::PVEIngameTowerController>(); }));
    Pass(4);    // the camera arrives, and the balls come
    CheckOnAllScreens(*WaitForWindow<UISystem::PVEInGameController>());
}

TEST_F(Reach, EveryButtonOfAMatchIsOnTheScreenAndFree) {
    Start();
    const auto home = WaitForWindow<UISystem::MainMenuController>();
    ASSERT_TRUE(home);
    SkipGreetings();
    home->GetPlayButton()->HandleClick();
    WaitForWindow<UISystem::RoomMenuController>()->GetCurrentRoomPlayButton()->HandleClick();
    ASSERT_TRUE(WaitForState(State::Game));
    const auto match = Loop->CurrentState().As<Client::CoreLoop::GameState>()->Match();
    const auto isOwnTurn = [&] {
        const auto turn = match->CurrentState().As<Game::TurnGameState>();
        return turn && turn->LocalTurn();
    };
    ASSERT_TRUE(WaitUntil(isOwnTurn, 90));
    Pass(4);
    CheckOnAllScreens(*WaitForWindow<UISystem::InGameController>());
}

}    // namespace
