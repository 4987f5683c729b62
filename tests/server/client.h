#pragma once

#include <chrono>
#include <thread>
#include <vector>

#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "foundation/scheduling/mirren_schedule.h"
#include "match_rules/records/player_shared_model.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/profile.h"
#include "support/temporary_folder.h"

using Client::Network::Handler::NetworkLayer;

/// A game that is nothing but its connection, on a clock that runs with the sockets.
class TestClient {
public:
    TestClient() {
        SceneObject::Create("schedule")->Add<Misc::Synchronization::MirrenSchedule>();
        Network->RegisterHandler(Bind<&Welcome::Take>(_welcome));
    }
    ~TestClient() { LogOut(); }

    void Connect(std::uint16_t port, const std::string& token = "a phone") {
        Network->Connect("ws://127.0.0.1:" + std::to_string(port) + "/ws", "0.0.0", token, "");
    }
    /// The player as the server describes it; none when the login fails.
    Ref<Shared::Messages::Models::PlayerSharedModel> LogIn(std::uint16_t port, const std::string& token = "a phone") {
        _welcome->Player = nullptr;
        Connect(port, token);
        RunUntil([this] { return bool(_welcome->Player); });
        return _welcome->Player;
    }
    void LogOut() {
        const Task<> closing = Network->Disconnect();
        RunUntil([&] { return closing.IsDone(); });
        Game.RunFrame();    // the connection hears of it and ends
    }

    /// Frames until the condition holds; false when it does not within ten seconds. Each frame counts for as
    /// much game time as it took, or for more.
    template <class Condition>
    bool RunUntil(Condition isMet, float speed = 1) {
        using Clock = std::chrono::steady_clock;
        const auto start = Clock::now();
        for (auto last = start; !isMet();) {
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            const auto now = Clock::now();
            if (now - start > std::chrono::seconds(10)) return false;
            Game.RunFrame(speed * std::chrono::duration<float>(now - last).count());
            last = now;
        }
        return true;
    }

    /// Lets everything that is under way arrive.
    void Settle() { Ask<Shared::Messages::PlayerStateResponse>(Make<Shared::Messages::PlayerStateRequest>()); }

    /// Sends the request and waits for its answer; none when it does not come.
    template <class Response>
    Ref<Response> Ask(const Ref<Shared::Messages::BaseMessage>& request) {
        struct Inbox : Object {
            Ref<Response> Answer;
            void Take(const Ref<Response>& message) { Answer = message; }
        };
        const auto inbox = Make<Inbox>();
        const auto handler = Bind<&Inbox::Take>(inbox);
        Network->RegisterHandler(handler);
        Network->Send(request);
        RunUntil([&] { return bool(inbox->Answer); });
        Network->UnRegisterHandler(handler);
        return inbox->Answer;
    }

    TemporaryFolder Folder;
    Engine::Runtime Game;
    Ref<NetworkLayer> Network = Make<NetworkLayer>();

private:
    struct Welcome : Object {
        Ref<Shared::Messages::Models::PlayerSharedModel> Player;
        void Take(const Ref<Shared::Messages::AuthMessageResponse>& answer) { Player = answer->Player; }
    };
    Ref<Welcome> _welcome = Make<Welcome>();
};
