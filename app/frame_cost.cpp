// Tells what each page costs this machine, touched, at rest and minimised: frame_cost [SECONDS [PAGE]]
// With a page's name, or "lane", only that one. It needs a display, and writes a picture of each to pictures/.

#include <SDL.h>
#include <sys/resource.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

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
#include "foundation/quality/quality_predictor.h"
#include "gameplay/ball/ball.h"
#include "match_flow/states/game_state_machine.h"
#include "match_flow/states/turn_game_state.h"
#include "match_flow/windows/room_menu.h"
#include "server/game_server.h"
#include "support/temporary_folder.h"

namespace {

using namespace Client::CoreLoop;

/// RUSAGE_SELF: of all threads, also of those that draw where there is no graphics card.
double ProcessorSeconds(int whose) {
    rusage used{};
    getrusage(whose, &used);
    const auto seconds = [](const timeval& time) { return double(time.tv_sec) + double(time.tv_usec) / 1e6; };
    return seconds(used.ru_utime) + seconds(used.ru_stime);
}

class Meter {
public:
    Meter(Engine::Runtime& runtime, Engine::Window& window, float seconds)
        : _window(window), _pace(runtime), _seconds(seconds) {}

    /// What somebody does is told the seconds since he began.
    template <class Act>
    void Measure(const std::string& what, Act act, float secondsBefore = 1) {
        Run(secondsBefore, act);
        const double used = ProcessorSeconds(RUSAGE_SELF), usedHere = ProcessorSeconds(RUSAGE_THREAD);
        const int frames = Run(_seconds, act);
        const double cost = ProcessorSeconds(RUSAGE_SELF) - used, own = ProcessorSeconds(RUSAGE_THREAD) - usedHere;
        std::printf("%-22s %5.1f %% of a core  %5.1f frames/s  %5.1f ms each, %4.1f ms without drawing\n", what.c_str(),
                    100 * cost / _seconds, frames / _seconds, 1000 * cost / frames, 1000 * own / frames);
        std::fflush(stdout);
    }
    void MeasureRest(const std::string& what, float secondsBefore = 1) {
        Measure(
            what, [](double) {}, secondsBefore);
    }

private:
    /// Gives how many frames there were.
    template <class Act>
    int Run(float seconds, Act act) {
        _window.IsDrawing = true;
        const double start = Time::RealNow();
        int frames = 0;
        for (double passed = 0; passed < seconds; passed = Time::RealNow() - start, ++frames) {
            act(passed);
            _pace.RunFrame();
        }
        return frames;
    }

    Engine::Window& _window;
    Pace _pace;
    const float _seconds;
};

/// As the window hears of it.
void TouchAt(Vector2 place, SDL_EventType kind) {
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
void Tell(SDL_WindowEventID change) {
    SDL_Event told{};
    told.type = SDL_WINDOWEVENT;
    told.window.event = Uint8(change);
    SDL_PushEvent(&told);
}

class Visit {
public:
    Visit(Engine::Runtime& runtime, Engine::Window& window, std::uint16_t port, float seconds)
        : _guest(runtime, window), _meter(runtime, window, seconds) {
        StartWithoutLessons(port);
        _loop = MonoCoreLoop::CreateCoreLoop()->StateMachine();
        Scenes::Load(Game::Constants::INIT_SCENE_NAME);
        _guest.Wait("the menu", [&] { return _loop->CurrentStateType() == CoreLoopState::MainMenu; });
        SkipGreetings();
    }

    void MeasurePage(const std::string& name, std::size_t page) {
        constexpr float UntilItRests = 10;
        _guest.OpenPage(page);
        SkipGreetings();
        _guest.TakePicture(name);
        // A list is pulled up and down, the home page sideways.
        const Vector2 middle = Screen::Size() * 0.5f;
        const Vector2 way = name == "home" ? Vector2{0.12f * middle.X, 0} : Vector2{0, 0.4f * middle.Y};
        _meter.Measure(name + ", moving", [&](double time) {
            TouchAt(middle + way * float(std::sin(time * 3)), time == 0 ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEMOTION);
        });
        TouchAt(middle, SDL_MOUSEBUTTONUP);
        _meter.MeasureRest(name + ", at rest", UntilItRests);
        Tell(SDL_WINDOWEVENT_MINIMIZED);
        _meter.MeasureRest(name + ", minimised");
        Tell(SDL_WINDOWEVENT_RESTORED);
        _guest.Pause(1);
    }

    void MeasureLane() {
        _guest.Tap("BtnPlay");
        _guest.Tap(_guest.WaitFor<UISystem::RoomMenuController>("the rooms")->GetCurrentRoomPlayButton()->Host());
        _guest.Wait("the own turn", [&] { return bool(OwnTurn()); });
        _guest.Pause(2);    // the rack slides in
        _guest.Tap(OwnTurn()->Parts.BallSelectMenu->BallButtons.front()->Host());
        _guest.TakePicture("lane", 2);
        _meter.MeasureRest("lane, at rest");
        const Vector3 place = OwnTurn()->Parts.ObjectHolder->Ball->Host().Position();
        const Vector2 ball = Camera::Main()->WorldToScreenPoint(place).XY();
        float pulled = 0;    // share of the screen's height, over both runs: a finger that hurries back throws
        _meter.Measure("lane, aiming", [&](double time) {
            const SDL_EventType kind = pulled == 0 ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEMOTION;
            pulled = std::min(pulled + 0.01f, 0.15f);
            TouchAt(ball - Vector2{0, (pulled + float(std::sin(time * 3)) * 0.01f) * float(Screen::Height())}, kind);
        });
        _guest.TakePicture("lane_aiming", 0);
        TouchAt(ball - Vector2{0, pulled * float(Screen::Height())}, SDL_MOUSEBUTTONUP);
        _meter.MeasureRest("lane, ball and pins", 0);
    }

private:
    Ref<Game::TurnStateMachine> OwnTurn() const {
        const auto state = _loop->CurrentState().As<GameState>();
        const auto turn = state && state->Match() ? state->Match()->CurrentState().As<Game::TurnGameState>() : nullptr;
        const auto own = turn && turn->LocalTurn() ? turn->LocalTurn()->Turn() : nullptr;
        return own && own->CurrentStateType() == Core::TurnState::Throw ? own : nullptr;
    }
    void SkipGreetings() {
        for (int greeting = 0; greeting < 4; ++greeting) {
            _guest.Pause(1);
            WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        }
    }

    Guest _guest;
    Meter _meter;
    Ref<CoreLoopStateMachine> _loop;
};

void Go(float seconds, std::string_view only) {
    const TemporaryFolder folder;
    Engine::SetPersistentFolder(folder.Path);
    const Server::GameServer server({"127.0.0.1", 0, folder.Path + "/server", "content"});
    Engine::Runtime runtime;
    const Ref<Engine::Window> window = Make<Engine::Window>(Engine::Window::Options{});
    Random::Seed(1);
    Visit visit(runtime, *window, server.Port(), seconds);
    std::puts(Client::Quality::GenerateSystemInfo().c_str());
    const std::pair<const char*, std::size_t> pages[] = {
        {"leagues", 0}, {"store", 1}, {"arsenal", 3}, {"activities", 4}, {"home", 2}};
    for (const auto& [name, page] : pages)
        if (only.empty() || only == name) visit.MeasurePage(name, page);
    if (only.empty() || only == "lane") visit.MeasureLane();
    runtime.RequestQuit();
}

}    // namespace

int main(int count, char** words) {
    Engine::MainThread::Adopt();
    Engine::SetTerminalLogKind(Engine::LogKind::Error);
    try {
        Go(count > 1 ? float(std::atof(words[1])) : 4, count > 2 ? words[2] : "");
        return 0;
    } catch (const std::exception& error) {
        LogError("cost", "it ends here: ", error.what());
        return 1;
    }
}
