// Goes through the menu as a new player, on his third day and after a season of the leagues, with a server of its own,
// and writes a picture of every window to pictures/: menu_tour [WIDTH HEIGHT [MINUTES]]
// With minutes, somebody swipes and taps anywhere for so long, but for the ways into a match.

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <random>

#include "app/guest.h"
#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/core/type_name.h"
#include "engine/math/random.h"
#include "engine/platform/files.h"
#include "engine/scene/time.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"
#include "menu/home/main_menu_page.h"
#include "menu/tutorial/context_tutorial_window.h"
#include "model/economy/chests.h"
#include "model/progression/leagues.h"
#include "model/progression/news_feed.h"
#include "network/handlers/network_layer.h"
#include "progression/quests/quest_popup.h"
#include "progression/quests/quest_window.h"
#include "progression/quests/season_pass_popup.h"
#include "protocol/messages/cheats.h"
#include "server/game_server.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/profile/change_windows.h"
#include "ui/meta_shell/profile/profile_window.h"

namespace {

using namespace Client::CoreLoop;
using namespace Shared::Messages;
using namespace UISystem;

constexpr int MostGreetings = 20;
constexpr std::size_t LeaguePage = 0, HomePage = 2;

/// So many days later.
void GoOn(int days) {
    const DateTime start = DateTime::UtcNow();
    const auto since = std::chrono::steady_clock::now();
    Engine::SetWallClock([=] {
        const auto passed = std::chrono::steady_clock::now() - since;
        return start + TimeSpan::FromDays(days) +
               TimeSpan{std::chrono::duration_cast<std::chrono::nanoseconds>(passed).count() / 100};
    });
}

class Tour {
public:
    Tour(Engine::Runtime& runtime, Engine::Window& window, std::uint16_t port) : _guest(runtime, window) {
        StartWithoutLessons(port);
        _loop = MonoCoreLoop::CreateCoreLoop()->StateMachine();
        Scenes::Load(Game::Constants::INIT_SCENE_NAME);
        ReachMenu("home_first_day");
    }

    /// What two days of play bring, as far as a server gives it without matches.
    void Earn() {
        Cheat(&CheatRatingRequest::AddRating, 700);
        Cheat(&CheatSilverRequest::AddSilver, 4250);
        Cheat(&CheatGoldRequest::AddGold, 85);
        Cheat(&CheatFollowersRequest::AddFollowers, 260);
        Cheat(&CheatRewardPointsRequest::AddRewardPoints, 130);
        Cheat(&Leagues::AddLeagueSoftCheatRequest::SoftCount, 6000);
        Send(Make<CheatRandomizeProfileRequest>());
        Send(Make<RewardLine::GiveTutorialWinChestRequest>());
        for (int visitor = 0; visitor < 3; ++visitor) Send(Make<NewsFeed::Requests::SendFakeProfileViewRequest>());
        _guest.Pause(30);    // the server has its own pace
    }

    void ComeBackAfter(int days, const char* name) {
        GoOn(days);
        _loop->Services()->Network->Disconnect();
        _guest.Wait("the sign-in", [&] { return IsIn(CoreLoopState::Authorization); });
        _loop->IsFirstLoad = true;    // as if the game had been started again
        ReachMenu(name);
    }

    void LookAtQuests() {
        _guest.Tap("BtnQuest");
        const auto quests = _guest.WaitFor<QuestWindowController>("the quests");
        _guest.TakePicture("quests", 2);
        quests->ToSeasonPassSection();
        _guest.TakePicture("season_pass", 2);
        WindowsPool::Instance().ShowWindow(Make<SeasonPassBuyPopupController>(_loop->Services()), WindowLayer::High);
        _guest.TakePicture("season_pass_popup", 2);
        Close(2);
        const auto progress = Make<QuestPopupController>();
        for (const int now : {3, 5}) {
            progress->Setup({"Throw 5 strikes", 2, now, 5});
            WindowsPool::Instance().ShowWindow(progress, WindowLayer::High);
            _guest.TakePicture(now == 5 ? "quest_popup_done" : "quest_popup", 1.5f);
            _guest.Pause(5);
        }
    }

    void LookAtLeagues(const char* table, const char* list) {
        _guest.OpenPage(LeaguePage);
        _guest.TakePicture(table, 2);
        if (Guest::SeenButton("BtnToLeagueLayout")) {
            _guest.Tap("BtnToLeagueLayout");
            _guest.TakePicture(list, 2);
            _guest.Tap("BtnToPlayerLayout");
            _guest.Pause(2);
            _guest.Tap("BtnProfile");
            _guest.TakePicture("profile_other", 2);
            Close();
        }
        _guest.OpenPage(HomePage);
    }

    void LookAtProfile() {
        _guest.Tap("BtnProfile");
        const auto view = _guest.WaitFor<ProfileMenuController>("the profile")->View().As<ProfileMenuView>();
        const char* const sections[] = {"profile_statistics", "profile_inventory", "profile_collection"};
        for (const int section : {0, 1, 2}) {
            _guest.Tap(view->ProfileTabHolder->Tabs[std::size_t(section)]->Host());
            _guest.TakePicture(sections[section], 1.5f);
        }
        for (const auto& [button, picture] :
             {std::pair{"BtnChangeAvatar", "change_avatar"}, {"BtnChangeName", "change_name"}}) {
            if (!Guest::SeenButton(button)) continue;
            _guest.Tap(button);
            _guest.TakePicture(picture, 1.5f);
            _guest.Tap("BtnCancel");
            _guest.Pause(1);
        }
        TakeNewName();
        _guest.Tap(view->TopTabHolder->Tabs[1]->Host());
        _guest.TakePicture("profile_journal", 2);
        Close();
    }

    void LookAtSettings() {
        _guest.Tap("BtnSettings");
        _guest.TakePicture("settings", 1.5f);
        for (const char* way : {"BtnSocial", "BtnPrivacy", "BtnDeleteAccount"}) {
            _guest.Tap(way);
            _guest.TakePicture(way + 3, 1.5f);
            if (way == std::string_view("BtnSocial")) Close();
        }
        Close(3);
    }

    void Fidget(float minutes) {
        std::minstd_rand chance{3};
        const auto below = [&](float most) { return std::uniform_real_distribution<float>(0, most)(chance); };
        const Vector2 screen = Interface::Current().ScreenSize();
        int taps = 0, swipes = 0;
        for (const double end = Time::Now() + minutes * 60; Time::Now() < end;) {
            const Vector2 start{below(screen.X), below(screen.Y)};
            if (LeadsToMatch(start)) continue;
            if (below(1) < 0.3f && ++swipes)
                _guest.Swipe(start, {below(screen.X), start.Y + below(screen.Y / 4) - screen.Y / 8});
            else if (++taps)
                Pointers::Current().Tap(start);
            _guest.Pause(below(0.7f));
            if (IsIn(CoreLoopState::MainMenu)) continue;
            ReachMenu("back_again");
        }
        std::cout << taps << " taps, " << swipes << " swipes\n";
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        _guest.Pause(1);
        _guest.OpenPage(HomePage);
        ReachMenu("home_after_all");
    }

private:
    void TakeNewName() {
        _guest.Tap("BtnChangeName");
        const auto window = _guest.WaitFor<ChangeNameWindowController>("the new name");
        const auto field = window->View().As<ChangeNameWindowView>()->NameInputField;
        field->Select();
        field->Type("Zoë Maximiliane Kegelhut");
        _guest.TakePicture("new_name");
        _guest.Tap("BtnChange");
        _guest.TakePicture("new_name_asked");
        Agree();
        _guest.Wait("the server's word", [&] { return !window->IsActive(); });
        _guest.TakePicture("new_name_taken");
    }
    /// The last button of a question goes on.
    void Agree() {
        const auto question = Guest::Find<BaseAlertWindowController>();
        _guest.Tap(question->View()->Host().FindAllBelow<UIButton>().back()->Host());
    }

    static bool LeadsToMatch(Vector2 place) {
        const auto hits = Interface::Current().HitsAt(place);
        for (const SceneObject* object = hits.empty() ? nullptr : hits.front(); object; object = object->Parent())
            for (const char* way : {"BtnPlay", "BtnPractice", "BtnStart"})
                if (object->Name().starts_with(way)) return true;
        return false;
    }

    template <class Request, class Value>
    void Cheat(Value Request::*field, int amount) {
        const auto request = Make<Request>();
        (*request).*field = Value(amount);
        Send(request);
    }
    void Send(const Ref<BaseMessage>& request) { _loop->Services()->Network->Send(request); }
    bool IsIn(CoreLoopState state) const { return _loop->CurrentStateType() == state; }

    void Close(int windows = 1) {
        for (; windows > 0; --windows) {
            _guest.Tap("BtnClose");
            _guest.Pause(1);
        }
    }

    /// Past all that greets the player there, each in a picture.
    void ReachMenu(const char* name) {
        _guest.Wait("the menu", [&] { return IsIn(CoreLoopState::MainMenu) && Guest::Find<MainMenuController>(); });
        _guest.Pause(3);
        for (int greeting = 0; greeting < MostGreetings; ++greeting) {
            if (Guest::SeenButton("BtnPlay")) {
                _guest.Pause(2);    // one more greeting may be on its way
                if (Guest::SeenButton("BtnPlay")) return _guest.TakePicture(name);
            }
            const auto window = WindowsPool::Instance().ActiveWindows().back();
            if (window.As<ContextTutorialController>()) {    // a chest held what there is to upgrade
                _guest.TakePicture("walk_to_the_arsenal");
                WindowsPool::Instance().HideWindow(window);
                continue;
            }
            for (const char* way : {"BtnClose", "BtnPromotionClose", "BtnOk", "BtnContinue", "BtnNext", "BtnSign"}) {
                if (!Guest::SeenButton(way)) continue;
                _guest.TakePicture("greeting_" + std::string(ShortTypeName(typeid(*window))), 0);
                _guest.Tap(way);
                break;
            }
            if (window.As<BaseAlertWindowController>()) Agree();
            _guest.Pause(2.5f);
        }
        _guest.TakePicture("covered");
        throw Engine::Error("the menu stays covered");
    }

    Guest _guest;
    Ref<CoreLoopStateMachine> _loop;
};

void Go(int width, int height, float minutes, const std::string& folder) {
    Engine::SetPersistentFolder(folder);
    const Server::GameServer server({"127.0.0.1", 0, folder + "/server", "content", true});
    Engine::Runtime runtime;
    const Ref<Engine::Window> window = Make<Engine::Window>(Engine::Window::Options{.Width = width, .Height = height});
    Random::Seed(1);
    Tour tour(runtime, *window, server.Port());
    if (minutes > 0) {
        tour.Earn();
        tour.ComeBackAfter(2, "home_third_day");
        tour.Fidget(minutes);
        return runtime.RequestQuit();
    }
    tour.LookAtLeagues("league_locked", "");
    tour.Earn();
    tour.ComeBackAfter(2, "home_third_day");
    tour.LookAtQuests();
    tour.LookAtLeagues("league_table", "league_list");
    tour.LookAtProfile();
    tour.LookAtSettings();
    tour.ComeBackAfter(7, "home_after_a_league_season");
    runtime.RequestQuit();
}

}    // namespace

int main(int count, char** words) {
    Engine::MainThread::Adopt();
    Engine::SetTerminalLogKind(Engine::LogKind::Error);
    std::string folder = (std::filesystem::temp_directory_path() / "bowling-tour-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 1;
    int result = 0;
    try {
        Go(count > 2 ? std::atoi(words[1]) : 540, count > 2 ? std::atoi(words[2]) : 960,
           count > 3 ? float(std::atof(words[3])) : 0, folder);
    } catch (const std::exception& error) {
        LogError("tour", "it ends here: ", error.what());
        result = 1;
    }
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return result;
}
