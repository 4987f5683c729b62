#pragma once

#include <gtest/gtest.h>

#include <deque>

#include "core_loop/player/player_data.h"
#include "core_loop/resources/resource_system.h"
#include "core_loop/services.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "match_flow/constants.h"
#include "match_flow/presentation/object_holder.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/config_set.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/match_completed.h"
#include "server/world.h"
#include "support/temporary_folder.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

/// Takes what the client sends straight to a server in the same program. Its answers come a frame later.
class ServerNextDoor : public Client::Network::Handler::INetworkRouter {
public:
    explicit ServerNextDoor(const std::string& dataFolder) : World(CONTENT_FOLDER, dataFolder) {}

    bool RouteSendedMessage(const Ref<Shared::Messages::BaseMessage>& message) override {
        message->RequestId = ++_lastId;
        for (const auto& packet : World.Receive(_connection, Server::Serializer().Serialize(message)))
            _answers.push_back(Server::Serializer().Deserialize(packet));
        return true;
    }
    bool RouteRecevedMessage(const Ref<Shared::Messages::BaseMessage>&) override { return false; }
    void SendMatchComplete() override {}
    void SetMatchModule(Ref<Kesh::Match::MatchModule>) override {}
    void SetNetworkReceiver(Client::Network::Handler::INetworkReceiver* receiver) override { _receiver = receiver; }
    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::None; }

    void Deliver() {
        while (!_answers.empty()) {
            const auto answer = _answers.front();
            _answers.pop_front();
            _receiver->OnReceve(answer);
        }
    }
    template <class Response>
    Ref<Response> Ask(const Ref<Shared::Messages::BaseMessage>& request) {
        RouteSendedMessage(request);
        Ref<Response> found;
        for (const auto& answer : _answers)
            if (const auto response = answer.As<Response>()) found = response;
        Deliver();
        return found;
    }

    Server::World World;

private:
    Server::Connection _connection;
    std::int32_t _lastId = 0;
    std::deque<Ref<Shared::Messages::BaseMessage>> _answers;
    Client::Network::Handler::INetworkReceiver* _receiver = nullptr;
};

/// A player on the loaded lane, whom the server next door knows.
class MatchWorld : public testing::Test {
protected:
    MatchWorld() {
        Client::ResourceSystem::Initialize();
        Screen::SetSize(540, 960);
        Services->Configs = Make<Client::ConfigSystem>();
        Services->Configs->Spare = [this](const std::string& name) -> Ref<Shared::Messages::Configs::BaseConfig> {
            for (const auto& config : _configs.All())
                if (ShortTypeName(typeid(*config)) == name) return config;
            return nullptr;
        };
        Client::ConfigLocator::ProvideConfig(Services->Configs);
        Services->Templates = Make<Client::EntityTemplatesHolder>();
        Services->Templates->Setup();
        Services->Player = Make<Client::PlayerData>(Services->Templates);
        Services->Network = Make<Client::Network::Handler::NetworkLayer>();
        Services->Network->SetRouter(Server);
        LogIn();
        LoadLane();
    }

    void LogIn() {
        auto login = Make<Shared::Messages::AuthMessageRequest>();
        login->AuthTokens = {Make<Shared::Messages::AuthToken>()};
        login->AuthTokens[0]->AuthTokenId = "a phone";
        Services->Player->SetPlayerModel(Server->Ask<Shared::Messages::AuthMessageResponse>(login)->Player);
        Services->Network->RegisterHandler(Bind([this](const Ref<Shared::Messages::MatchCompleted>& result) {
            Result = result;
            Services->Player->SetLastMatchResult(result);
        }));
    }
    void LoadLane() {
        Scenes::LoadAdditive(Game::Constants::GAME_VISUAL_SCENE_NAME);
        const auto load = Scenes::LoadAdditive(Game::Constants::GAME_SCENE_NAME);
        World.RunUntil([&] { return load->IsDone(); }, 10);
        Scene = load->Loaded()->FindOnRoots<Game::ObjectHolder>();
        UISystem::CreateRootPanel();
    }

    TemporaryFolder Folder;
    Runtime World;
    Ref<ServerNextDoor> Server = Make<ServerNextDoor>(Folder.Path);
    Ref<Client::Services> Services = Make<Client::Services>();
    Handle<Game::ObjectHolder> Scene;
    Ref<Shared::Messages::MatchCompleted> Result;

private:
    Shared::Messages::Configs::ConfigSet _configs{CONTENT_FOLDER "/configs"};
};
