#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <memory>
#include <thread>

#include "common/constants.h"
#include "common/vocabulary.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "engine/render/screen.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "engine/ui/pointers.h"
#include "engine/ui/rectangle.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "integrations/consent/user_consent_manager.h"
#include "player/player_data.h"
#include "server/game_server.h"
#include "support/temporary_folder.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/windows_pool.h"

/// The whole client against a server in the same program, from the first picture on. Its clock goes by frames.
class WholeGame : public testing::Test {
protected:
    using State = Client::CoreLoop::CoreLoopState;

    WholeGame() {
        Engine::SetContentFolder(Engine::PackageFolder() + "/settings");    // as the program does
        Screen::SetSize(540, 960);
        ProjectConfiguration::Instance().StaticData->CloudReporterAdress = "";
        PlayerStorage::SetInt(Client::UserConsentManager::PlayerPrefsConsentKey, 1);    // he has agreed before
        PlayerStorage::SetString(Game::Vocabulary::LAST_TUTORIAL_STEP, "Eight");        // and is no newcomer
        for (const State state : {State::MainMenu, State::MatchLoading, State::Game}) StandIn(state);
        StartServer();
    }
    ~WholeGame() override { Engine::SetContentFolder(CONTENT_FOLDER); }    // for tests of other kinds

    void StartServer() {
        Server = nullptr;    // frees the port
        Server = std::make_unique<Server::GameServer>(
            Server::Settings{"127.0.0.1", _port, Folder.Path + "/server", ServerContent, true});
        _port = Server->Port();
        ProjectConfiguration::Instance().StaticData->ServerAdress = "ws://127.0.0.1:" + std::to_string(_port) + "/ws";
    }

    /// As the program does.
    void Start() {
        Loop = Client::CoreLoop::MonoCoreLoop::CreateCoreLoop()->StateMachine();
        Scenes::Load(Game::Constants::INIT_SCENE_NAME);
    }

    /// The program is closed and opened again.
    void Restart() {
        const auto settings = ProjectConfiguration::Instance().StaticData;
        Running.RequestQuit();
        Loop = nullptr;
        std::destroy_at(&Running);
        std::construct_at(&Running);
        ProjectConfiguration::Instance().StaticData = settings;
        Start();
    }

    /// Frames until the condition holds, each with a moment for the server.
    template <class Condition>
    bool WaitUntil(Condition isMet, float atMostSeconds = 30) {
        return Running.RunUntil(
            [&] {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                return isMet();
            },
            atMostSeconds);
    }
    /// On a busy machine the server takes its time, which the game's clock does not know.
    template <class Condition>
    bool WaitPatiently(Condition isMet, float atMostSeconds) {
        const auto start = std::chrono::steady_clock::now();
        while (!WaitUntil(isMet, atMostSeconds))
            if (std::chrono::steady_clock::now() - start > std::chrono::seconds(10)) return false;
        return true;
    }
    bool WaitForState(State state, float atMostSeconds = 30) {
        return WaitPatiently([&] { return Loop->CurrentStateType() == state; }, atMostSeconds);
    }
    template <class Window>
    Ref<Window> WaitForWindow(float atMostSeconds = 30) {
        WaitPatiently([] { return bool(WindowsPool::Instance().GetActiveController<Window>()); }, atMostSeconds);
        return WindowsPool::Instance().GetActiveController<Window>();
    }

    /// Closes the offers and news that greet the player over the menu, one after another.
    void SkipGreetings() {
        for (int greeting = 0; greeting < 4; ++greeting) {
            Running.RunFor(1);
            WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        }
    }

    /// Taps an element of an open window by its name, as a finger does.
    void Tap(const BaseController& window, std::string_view element) {
        UISystem::Fields fields;
        window.View()->Describe(fields);
        SceneObject* object = fields[element].Object();
        ASSERT_TRUE(object && object->IsActive()) << element;
        Pointers::Current().Tap(Rectangle::On(*object)->WorldCenter().XY());
        Running.RunFrame();
    }

    const Ref<Client::Services>& Services() const { return Loop->Services(); }
    Client::PlayerData& Player() const { return *Services()->Player; }

private:
    std::uint16_t _port = 0;

protected:
    const TemporaryFolder Folder;
    std::string ServerContent = CONTENT_FOLDER;
    Runtime Running;
    std::unique_ptr<Server::GameServer> Server;
    Ref<Client::CoreLoop::CoreLoopStateMachine> Loop;

private:
    /// Does nothing, where the game has no such state.
    static void StandIn(State state) {
        using namespace Client::CoreLoop;
        if (!HasStateClass(state))
            AddStateClass(state,
                          [](CoreLoopStateMachine* context) -> Ref<IState<State>> { return Make<MonoState>(context); });
    }
};
