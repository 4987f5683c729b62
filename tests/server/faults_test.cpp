#include <gtest/gtest.h>

#include <random>

#include "client.h"
#include "scripted_peer.h"
#include "support/log_watch.h"

namespace {

using namespace Shared::Messages;
using Line = ScriptedPeer::Line;

constexpr int Requests = 5;

void AnswerNext(Line& line) { line.Write(Answer<PlayerStateResponse>(line.Read()->RequestId)); }
void AnswerAll(Line& line) {
    while (true) AnswerNext(line);
}
void Push(Line& line, std::size_t size = 10) {
    static std::mt19937 random(1);
    std::string noise(size, ' ');
    for (char& c : noise) c = static_cast<char>(' ' + random() % 90);
    auto push = Answer<PlayerStateResponse>(-2);
    push->Hash = noise;
    line.Write(push);
}

/// Seconds that a slow answer takes. With SLOW_ANSWER_SECONDS=8 the test shows a really slow one.
double SlowSeconds() {
    const char* set = std::getenv("SLOW_ANSWER_SECONDS");
    return set ? std::atof(set) : 0.05;
}

struct Inbox : Object {
    int Answers = 0, Pushes = 0;
    void Take(const Ref<PlayerStateResponse>& message) { ++(message->RequestId < 0 ? Pushes : Answers); }
};

// What a server or the way to it may do to the first connection; the second one serves everybody.
const struct {
    const char* Name;
    void (*Script)(Line&);
    int Answered;    // of the five requests; the others must fail by name
} Faults[] = {
    {"pushes between the answers",
     [](Line& line) {
         while (true) {
             const auto request = line.Read();
             Push(line);
             line.Write(Answer<PlayerStateResponse>(request->RequestId));
             Push(line);
         }
     },
     Requests},
    {"a slow answer",
     [](Line& line) {
         const auto request = line.Read();
         std::this_thread::sleep_for(std::chrono::duration<double>(SlowSeconds()));
         line.Write(Answer<PlayerStateResponse>(request->RequestId));
         AnswerAll(line);
     },
     Requests},
    {"a message of 10 MB",
     [](Line& line) {
         Push(line, 10'000'000);
         AnswerAll(line);
     },
     Requests},
    {"a message of a kind that nobody knows",
     [](Line& line) {
         line.WriteBytes({0x92, 0xcd, 0x03, 0xe7, 0x80});
         AnswerAll(line);
     },
     Requests},
    {"cut at once", [](Line&) {}, Requests},
    {"cut before an answer", [](Line& line) { line.Read(); }, Requests},
    {"cut in the middle of a message",
     [](Line& line) {
         line.Read();
         line.WriteHalf();
     },
     Requests},
    // A push lets the next request go. Of two that wait for an answer, only the last is asked again.
    {"cut with two requests under way",
     [](Line& line) {
         line.Read();
         Push(line);
         line.Read();
     },
     Requests - 1},
    {"garbage",
     [](Line& line) {
         line.Read();
         line.WriteBytes({0xc1, 0xff, 0x00});
         line.Read();
     },
     0},
    {"an answer that nobody waits for",
     [](Line& line) {
         AnswerNext(line);
         line.Write(Answer<PlayerStateResponse>(line.Read()->RequestId + 100));
         line.Read();
     },
     1},
    {"a farewell",
     [](Line& line) {
         line.Read();
         line.Close();
     },
     0},
};

TEST(Faults, EveryRequestIsAnsweredOnceOrFailsByName) {
    for (const auto& fault : Faults) {
        SCOPED_TRACE(fault.Name);
        LogWatch log;
        TestClient client;
        ScriptedPeer peer([&](Line& line, int connection) { connection == 0 ? fault.Script(line) : AnswerAll(line); });
        const auto inbox = Make<Inbox>();
        client.Network->RegisterHandler(Bind<&Inbox::Take>(inbox));
        client.Connect(peer.Port());
        for (int i = 0; i < Requests; ++i) client.Network->Send(Make<PlayerStateRequest>());

        constexpr float Haste = 50;    // the waits before another attempt pass quickly
        const auto failed = [&] { return log.Count("Shared.Messages.PlayerStateRequest] failed"); };
        EXPECT_TRUE(client.RunUntil([&] { return inbox->Answers + failed() >= Requests; }, Haste));
        EXPECT_EQ(inbox->Answers, fault.Answered);
        EXPECT_EQ(failed(), Requests - fault.Answered);

        // In the end the client is connected and goes on.
        EXPECT_TRUE(client.RunUntil([&] { return client.Network->IsConected(); }, Haste));
        client.Network->Send(Make<PlayerStateRequest>());
        EXPECT_TRUE(client.RunUntil([&] { return inbox->Answers > fault.Answered; }, Haste));
        const auto soon = std::chrono::steady_clock::now() + std::chrono::milliseconds(20);
        client.RunUntil([&] { return std::chrono::steady_clock::now() > soon; });
        EXPECT_EQ(inbox->Answers, fault.Answered + 1);    // what has failed is not asked again
        client.LogOut();
    }
}

}    // namespace
