#include <gtest/gtest.h>

#include "client.h"
#include "model/economy/chests.h"
#include "scripted_peer.h"
#include "support/log_watch.h"

namespace {

using namespace Shared::Messages;
using namespace Client::Network::Handler;

/// Answers player-state requests itself, as in matches that never reach the server.
struct Router final : INetworkRouter {
    INetworkReceiver* Hub = nullptr;
    Ref<BaseError> Error;
    bool RouteSendedMessage(const Ref<BaseMessage>& message) override {
        if (!message.As<PlayerStateRequest>()) return false;
        auto answer = Answer<PlayerStateResponse>(message->RequestId);
        answer->Error = Error;
        Hub->OnReceve(answer);
        return true;
    }
    bool RouteRecevedMessage(const Ref<BaseMessage>&) override { return false; }
    void SendMatchComplete() override {}
    void SetMatchModule(Ref<Kesh::Match::MatchModule>) override {}
    void SetNetworkReceiver(INetworkReceiver* receiver) override { Hub = receiver; }
    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::Practice; }
};

struct Window : Object {
    Window(std::string name, std::string& heard) : Name(std::move(name)), Heard(heard) {}
    void Take(const Ref<PlayerStateResponse>&) {
        Heard += Name;
        if (Then) std::exchange(Then, nullptr)();
    }
    void TakeBase(const Ref<BaseMessage>&) { Heard += "?"; }    // only exact types are told

    std::string Name;
    std::string& Heard;
    std::function<void()> Then;
};

TEST(Hub, TellsEveryHandlerInOrder) {
    TestClient client;
    NetworkLayer& hub = *client.Network;
    hub.SetRouter(Make<Router>());
    std::string heard;
    const auto ask = [&] {
        heard.clear();
        hub.Send(Make<PlayerStateRequest>());
        return heard;
    };
    const auto a = Make<Window>("a", heard), b = Make<Window>("b", heard), c = Make<Window>("c", heard);
    auto d = Make<Window>("d", heard);
    for (const auto& window : {a, b, c, d}) hub.RegisterHandler(Bind<&Window::Take>(window));
    hub.RegisterHandler(Bind<&Window::TakeBase>(a));
    EXPECT_EQ(ask(), "abcd");
    d = nullptr;                                    // closed without a word
    hub.RegisterHandler(Bind<&Window::Take>(a));    // once more: it moves to the end
    EXPECT_EQ(ask(), "bca");

    // What one handler takes away or adds is in force for this message.
    b->Then = [&] { hub.UnRegisterAllHandlers(c.Get()); };
    a->Then = [&] { hub.RegisterHandler(Bind<&Window::Take>(c)); };
    EXPECT_EQ(ask(), "bac");
    EXPECT_EQ(ask(), "bac");
    hub.UnRegisterHandler(Bind<&Window::Take>(b));
    EXPECT_EQ(ask(), "ac");
    hub.ResetRouter();
    EXPECT_EQ(ask(), "");    // nobody is connected
}

TEST(Hub, TellsOfErrorsOnlyThoseWhoWantThem) {
    TestClient client;
    const auto router = Make<Router>();
    client.Network->SetRouter(router);
    std::string heard;
    const auto a = Make<Window>("a", heard), b = Make<Window>("b", heard);
    client.Network->RegisterSuccessHandler(Bind<&Window::Take>(a));
    client.Network->RegisterHandler(Bind<&Window::Take>(b));
    client.Network->Send(Make<PlayerStateRequest>());
    router->Error = Make<BaseError>();
    client.Network->Send(Make<PlayerStateRequest>());
    EXPECT_EQ(heard, "abb");

    const LogWatch log;
    const auto question = Make<PlayerStateRequest>();
    question->RequestId = 1;
    client.Network->Ask(question, Bind<&Window::Take>(a));
    EXPECT_EQ(heard, "abbba") << "whoever has asked is the last to hear";
    EXPECT_EQ(log.Count("PlayerStateResponse: Error"), 1) << "windows say nothing of it";
}

TEST(Hub, NotesWhatTheServerRefuses) {
    TestClient client;
    const auto router = Make<Router>();
    client.Network->SetRouter(router);
    const auto refusal = Answer<RewardLine::StartWinChestUnlockResponse>(1);    // which nobody waits for
    refusal->Error = Make<BaseError>();
    refusal->Error->Type = ErrorType::ChestNotOpened;
    refusal->Error->Message = "another one is being unlocked";
    const LogWatch log;
    router->Hub->OnReceve(refusal);
    EXPECT_EQ(log.Count("StartWinChestUnlockResponse: Error: ChestNotOpened:another one is being unlocked"), 1);
}

TEST(Hub, LeavesNoConnectionBehind) {
    std::atomic<bool> hasLeft = false;
    ScriptedPeer server([&](ScriptedPeer::Line& line, int) {
        EXPECT_ANY_THROW(line.Read());
        hasLeft = true;
    });
    TestClient client;
    ASSERT_TRUE(client.LogIn(server.Port()));
    client.Network = Make<NetworkLayer>();    // nobody needs the old one any more
    EXPECT_TRUE(client.RunUntil([&] { return bool(hasLeft); }));
}

}    // namespace
