#include "app/self_play.h"

#include <chrono>
#include <filesystem>
#include <iostream>
#include <thread>

#include "core_loop/player/player_data.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "core_loop/states/game_state.h"
#include "engine/core/error.h"
#include "engine/math/random.h"
#include "engine/ui/pointers.h"
#include "engine/ui/rectangle.h"
#include "gameplay/physics/ball.h"
#include "match_flow/constants.h"
#include "match_flow/lane_shell/scripted_bowler.h"
#include "match_flow/score_sheet.h"
#include "match_flow/states/game_state_machine.h"
#include "match_flow/states/turn_game_state.h"
#include "match_flow/windows/post_game_window.h"
#include "match_flow/windows/room_menu.h"
#include "match_flow/windows/room_view.h"
#include "match_rules/records/player_match_data.h"
#include "services/consent/consent_window.h"
#include "ui/framework/generated/view_builder.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/home/main_menu_page.h"

namespace {

using namespace Client::CoreLoop;
using Core::InGameState;
using Core::TurnState;

constexpr float LongestWait = 300;     // seconds until a window comes; the server has its own pace
constexpr int MostGreetings = 12;
constexpr float LongestMatch = 600;    // seconds on the lane

/// A player who taps what is to be tapped, and a photographer.
class Guest {
public:
    Guest(Engine::Runtime& runtime, Engine::Window& window) : _runtime(runtime), _window(window) {
        std::filesystem::create_directories("pictures");
        _window.IsDrawing = false;
    }

    void ComeIn() {
        _loop = MonoCoreLoop::CreateCoreLoop()->StateMachine();
        Scenes::Load(Game::Constants::INIT_SCENE_NAME);
        Wait("the consent or the menu", [&] { return Find<Client::GDPRWindowController>() || IsIn(CoreLoopState::MainMenu); });
        if (const auto consent = Find<Client::GDPRWindowController>()) {
            TakePicture("welcome");
            Tap(*consent, "BtnAccept");
        }
        ReachMenu("menu");
    }

    void PlayMatch() {
        Tap(*Find<UISystem::MainMenuController>(), "BtnPlay");
        Wait("the rooms", [] { return bool(Find<UISystem::RoomMenuController>()); });
        TakePicture("rooms");
        const auto play = Find<UISystem::RoomMenuController>()->GetCurrentRoomPlayButton();
        Engine::Pointers::Current().Tap(Engine::Rectangle::On(play->Host())->WorldCenter().XY());
        TakePicture("opponent", 5);
        Wait("the match", [&] { return bool(Match()); });
        Bowl();
    }

private:
    template <class Window>
    static Ref<Window> Find() {
        return WindowsPool::Instance().GetActiveController<Window>();
    }
    static void Tap(const BaseController& window, std::string_view element) {
        UISystem::TapElement(*window.View(), element);
    }
    bool IsIn(CoreLoopState state) const { return _loop->CurrentStateType() == state; }
    Ref<Game::GameStateMachine> Match() const {
        const auto state = _loop->CurrentState().As<GameState>();
        return state ? state->Match() : nullptr;
    }

    /// Frames as fast as they come, each with a moment for the server.
    template <class Condition>
    void Wait(const char* what, Condition hasCome, float atMostSeconds = LongestWait) {
        const bool isHere = _runtime.RunUntil(
            [&] {
                std::this_thread::sleep_for(std::chrono::microseconds(500));
                return hasCome();
            },
            atMostSeconds);
        if (!isHere) throw Engine::Error(Engine::Join("the game does not come to ", what));
    }

    void TakePicture(const char* name, float secondsBefore = 1) {
        _runtime.RunFor(secondsBefore);
        _window.IsDrawing = true;
        for (int frame = 0; frame < 2; ++frame) _runtime.RunFrame();    // what has gone is drawn once more
        Engine::WritePicture(*_window.Capture(), Engine::Join("pictures/", ++_pictures, "_", name, ".png"));
        _window.IsDrawing = false;
    }

    /// Past all that greets the player there, each in a picture.
    void ReachMenu(const char* name) {
        Wait("the menu", [&] { return IsIn(CoreLoopState::MainMenu) && Find<UISystem::MainMenuController>(); });
        _runtime.RunFor(3);
        for (int greeting = 0; greeting < MostGreetings; ++greeting) {
            const auto button = WayOut();
            if (!button) return TakePicture(name);
            TakePicture("greeting", 0);
            Engine::Pointers::Current().Tap(Engine::Rectangle::On(*button)->WorldCenter().XY());
            _runtime.RunFor(2);
        }
        throw Engine::Error("the menu stays covered");
    }
    /// The button that closes the uppermost window over the menu; none when the menu is free.
    static SceneObject* WayOut() {
        const auto& windows = WindowsPool::Instance().ActiveWindows();
        for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
            if (!(*window)->View() || dynamic_cast<const IMetaCoreController*>(window->Get())) continue;
            UISystem::Fields fields;
            (*window)->View()->Describe(fields);
            for (const UISystem::Field& field : fields.All())
                for (const char* name : {"BtnClose", "BtnOk", "BtnContinue"})
                    if (field.Name == name && field.Object() && field.Object()->IsActive()) return field.Object();
        }
        return nullptr;
    }

    void Bowl() {
        const Ref<Game::ScriptedBowler> bowler = SceneObject::Create("Guest")->Add<Game::ScriptedBowler>();
        Ref<Game::TurnStateMachine> thrown;
        Wait(
            "the end of the match",
            [&] {
                const auto match = Match();
                if (!match) throw Engine::Error("the match broke off");
                const auto turn = match->CurrentState().As<Game::TurnGameState>();
                const auto own = turn && turn->LocalTurn() ? turn->LocalTurn()->Turn() : nullptr;
                if (own && own != thrown && own->CurrentStateType() == TurnState::Throw) bowler->Throw(thrown = own);
                return bool(Find<UISystem::PostGameController>());
            },
            LongestMatch);
        TakePicture("result", 4);
        const auto match = Match();
        std::cout << Game::WriteScoreSheet(*match->Match->GetPlayerMatchData(match->LocalId())->MetaData->MatchData);
        Tap(*Find<UISystem::PostGameController>(), "BtnMainMenu");
        ReachMenu("menu_again");
        const auto& player = *_loop->Services()->Player;
        std::cout << "Silver " << player.CurrenrySilver.Value() << ", gold " << player.CurrenryGold.Value() << ", chests "
                  << player.WinChestList.Value().Count() << "\n";
    }

    Engine::Runtime& _runtime;
    Engine::Window& _window;
    Ref<CoreLoopStateMachine> _loop;
    int _pictures = 0;
};

}    // namespace

void PlayByItself(Engine::Runtime& runtime, Engine::Window& window) {
    Random::Seed(1);
    Guest guest(runtime, window);
    guest.ComeIn();
    guest.PlayMatch();
    runtime.RequestQuit();
}
