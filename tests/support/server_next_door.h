#pragma once

#include <deque>
#include <functional>

#include "engine/core/type_name.h"
#include "model/configs/config_set.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/shop.h"
#include "server/world.h"

/// Takes what the client sends straight to a server in the same program. Its answers come a frame later.
class ServerNextDoor : public Client::Network::Handler::INetworkRouter {
public:
    explicit ServerNextDoor(const std::string& dataFolder) : World(CONTENT_FOLDER, dataFolder) {}

    bool RouteSendedMessage(const Ref<Shared::Messages::BaseMessage>& message) override {
        if (IsLineDead) return true;
        message->RequestId = ++_lastId;
        LastSent = message;
        World.HasDevelopers = !message.As<Shared::Messages::AuthMessageRequest>();    // a common player who may cheat
        for (const auto& packet : World.Receive(_connection, Server::Serializer().Serialize(message))) {
            _answers.push_back(Server::Serializer().Deserialize(packet));
            if (OnAnswer) OnAnswer(_answers.back());
        }
        return true;
    }
    bool RouteRecevedMessage(const Ref<Shared::Messages::BaseMessage>&) override { return false; }
    void SendMatchComplete() override {}
    void SetMatchModule(Ref<Kesh::Match::MatchModule>) override {}
    void SetNetworkReceiver(Client::Network::Handler::INetworkReceiver* receiver) override { _receiver = receiver; }
    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::None; }

    void Deliver() {
        // After a login the client may still repeat what has not been answered before.
        if (!_answers.empty() && !_answers.front().As<Shared::Messages::AuthMessageResponse>())
            World.Confirm(_connection);
        while (!_answers.empty()) {
            const auto answer = _answers.front();
            _answers.pop_front();
            _receiver->OnReceve(answer);
        }
    }

    /// The answer, which is delivered too.
    template <class Response>
    Ref<Response> Ask(const Ref<Shared::Messages::BaseMessage>& request) {
        RouteSendedMessage(request);
        Ref<Response> found;
        for (const auto& answer : _answers)
            if (const auto response = answer.As<Response>()) found = response;
        Deliver();
        return found;
    }

    /// What was on its way is lost, and the player has to log in again.
    void LoseConnection() {
        _answers.clear();
        _connection = {};
        IsLineDead = false;
    }

    Server::World World;
    bool IsLineDead = false;    // nothing arrives, and nobody has noticed yet
    Ref<Shared::Messages::BaseMessage> LastSent;
    std::function<void(const Ref<Shared::Messages::BaseMessage>&)> OnAnswer;    // also of one that is lost on its way
    std::deque<Ref<Shared::Messages::BaseMessage>>& Answers() { return _answers; }    // on their way

private:
    Server::Connection _connection;
    std::int32_t _lastId = 0;
    std::deque<Ref<Shared::Messages::BaseMessage>> _answers;
    Client::Network::Handler::INetworkReceiver* _receiver = nullptr;
};

/// The game's configs as its content has them, without fetching any.
inline Ref<Client::ConfigSystem> ConfigsOfContent() {
    const auto configs = std::make_shared<Shared::Messages::Configs::ConfigSet>(CONTENT_FOLDER "/configs");
    auto system = Make<Client::ConfigSystem>();
    system->Spare = [configs](const std::string& name) -> Ref<Shared::Messages::Configs::BaseConfig> {
        for (const auto& config : configs->All())
            if (ShortTypeName(typeid(*config)) == name) return config;
        return nullptr;
    };
    Client::ConfigLocator::ProvideConfig(system);
    return system;
}
