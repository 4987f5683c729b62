#pragma once

#include <gtest/gtest.h>

#include <deque>

#include "core_loop/player/player_data.h"
#include "core_loop/resources/resource_system.h"
#include "core_loop/services.h"
#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "match_rules/records/player_shared_model.h"
#include "meta/progression/leagues/league_module.h"
#include "meta/progression/quests/quest_module.h"
#include "model/configs/config_set.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "protocol/messages/auth.h"
#include "server/world.h"
#include "services/client_analytic.h"
#include "support/temporary_folder.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

/// Takes what the client sends straight to a server in the same program. Its answers come a frame later.
class DirectLine : public Client::Network::Handler::INetworkRouter {
public:
    DirectLine(const std::string& contentFolder, const std::string& dataFolder) : World(contentFolder, dataFolder) {}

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
    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::Debug; }

    void Deliver() {
        while (!_answers.empty()) {
            const auto answer = _answers.front();
            _answers.pop_front();
            if (const auto delta = answer.As<Shared::Messages::DeltaResponse>(); delta && OnDelta) OnDelta(*delta);
            _receiver->OnReceve(answer);
        }
    }

    Server::World World;
    std::function<void(const Shared::Messages::DeltaResponse&)> OnDelta;
    std::deque<Ref<Shared::Messages::BaseMessage>>& Answers() { return _answers; }

private:
    Server::Connection _connection;
    std::int32_t _lastId = 0;
    std::deque<Ref<Shared::Messages::BaseMessage>> _answers;
    Client::Network::Handler::INetworkReceiver* _receiver = nullptr;
};

/// The menu's services on a screen of 1080 × 1920, for a player whom the server has just met.
class MenuWorld : public testing::Test {
protected:
    MenuWorld() {
        Client::ResourceSystem::Initialize();
        Interface::Current().SetScreenSize({1080, 1920});
        UISystem::CreateRootPanel();
        ProvideConfigs();
        Services->Templates = Make<Client::EntityTemplatesHolder>();
        Services->Templates->Setup();
        Services->Player = Make<Client::PlayerData>(Services->Templates);
        Services->Network = Make<Client::Network::Handler::NetworkLayer>();
        Services->Network->SetRouter(Line);
        Line->OnDelta = [this](const auto& delta) { Services->Player->UpdateComponents(delta.ChangedComponents); };
        LogIn();
        Services->Quests = Make<Client::QuestModule>(Services);
        Services->Leagues = Make<Client::LeagueModule>(Services);
    }

    /// Sends the request and takes over what its answer says has changed.
    template <class Response>
    Ref<Response> Ask(const Ref<Shared::Messages::BaseMessage>& request) {
        Line->RouteSendedMessage(request);
        const auto answer = Line->Answers().back().As<Response>();
        Line->Deliver();
        return answer;
    }

    void Run(float seconds) {
        constexpr float Frame = 1.0f / 60;
        for (float passed = 0; passed < seconds; passed += Frame) {
            Line->Deliver();
            Game.RunFrame(Frame);
        }
    }

    template <class T>
    static Ref<T> Open() {
        return WindowsPool::Instance().GetActiveController<T>();
    }

    TemporaryFolder Folder;
    Runtime Game;
    Ref<DirectLine> Line = Make<DirectLine>(CONTENT_FOLDER, Folder.Path);
    Ref<Client::Services> Services = Make<Client::Services>();

private:
    void LogIn() {
        auto login = Make<Shared::Messages::AuthMessageRequest>();
        login->AuthTokens = {Make<Shared::Messages::AuthToken>()};
        login->AuthTokens[0]->AuthTokenId = "a phone";
        Services->Player->SetPlayerModel(Ask<Shared::Messages::AuthMessageResponse>(login)->Player);
    }
    void ProvideConfigs() {
        Services->Configs = Make<Client::ConfigSystem>();
        Services->Configs->Spare = [this](const std::string& name) -> Ref<Shared::Messages::Configs::BaseConfig> {
            for (const auto& config : _configs.All())
                if (ShortTypeName(typeid(*config)) == name) return config;
            return nullptr;
        };
        Client::ConfigLocator::ProvideConfig(Services->Configs);
    }

    Shared::Messages::Configs::ConfigSet _configs{CONTENT_FOLDER "/configs"};
};
