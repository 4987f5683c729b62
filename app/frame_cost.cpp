// Tells what a second of each page costs this machine, touched, at rest and minimised: frame_cost [SECONDS]

#include <SDL.h>
#include <sys/resource.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "app/guest.h"
#include "app/pace.h"
#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "core_loop/states/game_state.h"
#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/math/random.h"
#include "engine/platform/files.h"
#include "engine/render/screen.h"
#include "engine/scene/time.h"
#include "engine/ui/interface.h"
#include "gameplay/ball/ball.h"
#include "match_flow/states/game_state_machine.h"
#include "match_flow/states/turn_game_state.h"
#include "match_flow/windows/room_menu.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/cheats.h"
#include "server/game_server.h"
#include "ui/framework/windows/base_view.h"
#include "ui/meta_shell/popups/alert_window.h"

namespace {
using namespace Client::CoreLoop;
using namespace Shared::Messages;
using namespace UISystem;
using Clock = std::chrono::steady_clock;

double ProcessorSeconds() {
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    const auto seconds = [](const timeval& time) { return double(time.tv_sec) + double(time.tv_usec) / 1e6; };
    return seconds(used.ru_utime) + seconds(used.ru_stime);
}

class Meter {
public:
    Meter(Engine::Runtime& runtime, Engine::Window& window, float seconds)
        : _runtime(runtime), _window(window), _seconds(seconds) {}

    template <class Act>
    void Measure(const char* what, Act act, float before = 1) {
        Run(before, act);
        const double used = ProcessorSeconds();
        const int frames = Run(_seconds, act);
        const double cost = ProcessorSeconds() - used;
        std::printf("%-28s %5.1f %% of a core  %5.1f frames/s  %5.1f ms each\n", what, 100 * cost / _seconds,
                    frames / _seconds, 1000 * cost / frames);
        std::fflush(stdout);
    }
    void Rest(const char* what, float before = 1) { Measure(what, [](double) {}, before); }

private:
    /// So many frames.
    template <class Act>
    int Run(float seconds, Act act) {
        _window.IsDrawing = true;
        Pace pace(_runtime, _window);
        const double start = Time::RealNow();
        int frames = 0;
        for (double passed = 0; passed < seconds; passed = Time::RealNow() - start, ++frames) {
            act(passed);
            pace.RunFrame();
        }
        return frames;
    }

    Engine::Runtime& _runtime;
    Engine::Window& _window;
    const float _seconds;
};

class Visit {
public:
    Visit(Engine::Runtime& runtime, Engine::Window& window, std::uint16_t port, float seconds)
        : _guest(runtime, window), _meter(runtime, window, seconds) {
        StartWithoutLessons(port);
        _loop = MonoCoreLoop::CreateCoreLoop()->StateMachine();
        Scenes::Load(Game::Constants::INIT_SCENE_NAME);
        ReachMenu();
        Cheat(&CheatRatingRequest::AddRating, 700);
        Cheat(&CheatSilverRequest::AddSilver, 4250);
        Cheat(&CheatFollowersRequest::AddFollowers, 260);
        _guest.Pause(20);
        ReachMenu();
    }

    void MeasurePage(const std::string& name, std::size_t page) {
        _guest.OpenPage(page);
        ReachPage();
        _guest.TakePicture(name);
        const Vector2 screen = Interface::Current().ScreenSize();
        const bool isHome = name == "home";
        // A finger that pulls the list up and down; at home the hall sideways.
        const auto pull = [&](double time) {
            const float way = float(std::sin(time * 3)) * (isHome ? 0.12f : 0.2f);
            const Vector2 place = screen * 0.5f + (isHome ? Vector2{way * screen.X, 0} : Vector2{0, way * screen.Y});
            TouchAt(place, time == 0 ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEMOTION);
        };
        _meter.Measure((name + ", moving").c_str(), pull);
        _guest.TakePicture(name + "_moving", 0);
        TouchAt(screen * 0.5f, SDL_MOUSEBUTTONUP);
        _guest.Pause(1);
        _meter.Rest((name + ", at rest").c_str(), 11);
    }

    void MeasureMinimised() {
        Tell(SDL_WINDOWEVENT_MINIMIZED);
        _meter.Rest("home, minimised");
        Tell(SDL_WINDOWEVENT_RESTORED);
        _guest.Pause(1);
    }

    void MeasureLane() {
        _guest.OpenPage(2);
        _guest.Tap("BtnPlay");
        const auto rooms = _guest.WaitFor<RoomMenuController>("the rooms");
        _guest.Tap(rooms->GetCurrentRoomPlayButton()->Host());
        const auto ownTurn = [&]() -> Ref<Game::TurnStateMachine> {
            const auto state = _loop->CurrentState().As<GameState>();
            const auto match = state ? state->Match() : nullptr;
            const auto turn = match ? match->CurrentState().As<Game::TurnGameState>() : nullptr;
            const auto own = turn && turn->LocalTurn() ? turn->LocalTurn()->Turn() : nullptr;
            return own && own->CurrentStateType() == Core::TurnState::Throw ? own : nullptr;
        };
        _guest.Wait("the own turn", [&] { return bool(ownTurn()); });
        _guest.Pause(2);
        _guest.TakePicture("lane");
        _meter.Rest("lane, at rest");
        const Vector2 screen = Interface::Current().ScreenSize();
        const Vector2 ball = Camera::Main()->WorldToScreenPoint(ownTurn()->Parts.ObjectHolder->Ball->Host().Position()).XY();
        TouchAt(ball, SDL_MOUSEBUTTONDOWN);
        _meter.Measure("lane, aiming", [&](double time) {
            const float way = float(std::min(time, 1.0)) * 0.15f + float(std::sin(time * 3)) * 0.01f;
            TouchAt(ball - Vector2{0, way * screen.Y}, SDL_MOUSEMOTION);
        });
        _guest.TakePicture("aim", 0);
    }

private:
    /// As the window hears of it.
    static void TouchAt(Vector2 place, SDL_EventType kind) {
        SDL_Event told{};
        told.type = kind;
        const int x = int(place.X), y = Screen::Height() - 1 - int(place.Y);
        if (kind == SDL_MOUSEMOTION) {
            told.motion.x = x;
            told.motion.y = y;
        } else {
            told.button.button = SDL_BUTTON_LEFT;
            told.button.x = x;
            told.button.y = y;
        }
        SDL_PushEvent(&told);
    }
    static void Tell(int event) {
        SDL_Event told{};
        told.type = SDL_WINDOWEVENT;
        told.window.event = Uint8(event);
        SDL_PushEvent(&told);
    }
    template <class Request, class Value>
    void Cheat(Value Request::*field, int amount) {
        const auto request = Make<Request>();
        (*request).*field = Value(amount);
        _loop->Services()->Network->Send(request);
    }
    void ReachPage() {
        for (const char* way : {"BtnClose", "BtnOk", "BtnContinue", "BtnSign", "BtnClose"})
            if (auto* button = Guest::SeenButton(way)) {
                _guest.Tap(*button);
                _guest.Pause(1);
            }
    }
    void ReachMenu() {
        _guest.Wait("the menu", [&] { return _loop->CurrentStateType() == CoreLoopState::MainMenu; });
        _guest.Pause(3);
        for (int i = 0; i < 20 && !Guest::SeenButton("BtnPlay"); ++i) {
            for (const char* way : {"BtnClose", "BtnPromotionClose", "BtnOk", "BtnContinue", "BtnNext", "BtnSign"}) {
                if (!Guest::SeenButton(way)) continue;
                _guest.Tap(way);
                break;
            }
            const auto window = WindowsPool::Instance().ActiveWindows().back();
            if (window.As<BaseAlertWindowController>())
                _guest.Tap(window->View()->Host().FindAllBelow<UIButton>().back()->Host());
            _guest.Pause(2.5f);
        }
    }

    Guest _guest;
    Meter _meter;
    Ref<CoreLoopStateMachine> _loop;
};

void Go(const std::string& folder, float seconds) {
    Engine::SetPersistentFolder(folder);
    const Server::GameServer server({"127.0.0.1", 0, folder + "/server", "content"});
    Engine::Runtime runtime;
    const Ref<Engine::Window> window = Make<Engine::Window>(Engine::Window::Options{});
    Random::Seed(1);
    Visit visit(runtime, *window, server.Port(), seconds);
    const std::pair<const char*, std::size_t> pages[] = {
        {"home", 2}, {"store", 1}, {"leagues", 0}, {"arsenal", 3}, {"activities", 4}};
    for (const auto& [name, page] : pages) if (!std::getenv("ONLY") || std::getenv("ONLY") == std::string(name)) visit.MeasurePage(name, page);
    if (std::getenv("ONLY")) return runtime.RequestQuit();
    visit.MeasureMinimised();
    visit.MeasureLane();
    runtime.RequestQuit();
}
}    // namespace

int main(int count, char** words) {
    Engine::MainThread::Adopt();
    Engine::SetTerminalLogKind(Engine::LogKind::Error);
    std::string folder = (std::filesystem::temp_directory_path() / "bowling-cost-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 1;
    int result = 0;
    try {
        Go(folder, count > 1 ? float(std::atof(words[1])) : 4);
    } catch (const std::exception& error) {
        LogError("cost", "it ends here: ", error.what());
        result = 1;
    }
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return result;
}
