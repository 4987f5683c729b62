// Many players at once, and lines that are dead one way.

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <algorithm>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <memory>

#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/progression/fame.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/shop.h"
#include "server/game_server.h"
#include "server/world.h"
#include "support/temporary_folder.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::WheelOfFortune::Requests;
using namespace Shared::Messages::Models;
namespace asio = boost::asio;
namespace beast = boost::beast;

/// A phone's connection that reads only when it is told to.
class Line {
public:
    explicit Line(std::uint16_t port) {
        beast::get_lowest_layer(_socket).connect({asio::ip::make_address("127.0.0.1"), port});
        _socket.handshake("127.0.0.1", "/ws");
        _socket.binary(true);
    }

    void Send(const Ref<BaseMessage>& message, int id) {
        message->RequestId = id;
        _socket.write(asio::buffer(::Server::Serializer().Serialize(message)));
    }
    void LogIn(const std::string& token, int id) {
        auto login = Make<AuthMessageRequest>();
        login->AuthTokens = {Make<AuthToken>()};
        login->AuthTokens[0]->AuthTokenId = token;
        Send(login, id);
    }
    template <class Answer>
    Ref<Answer> Read() {
        beast::flat_buffer buffer;
        _socket.read(buffer);
        return ::Server::Serializer()
            .Deserialize({static_cast<const std::uint8_t*>(buffer.data().data()), buffer.size()})
            .As<Answer>();
    }
    void Ping() { _socket.ping({}); }
    /// Hears what the server says until it asks for an echo, and until the server has it.
    void Echo() {
        bool isAsked = false, isHeard = false;
        _socket.control_callback([&](auto kind, auto text) {
            isAsked |= kind == beast::websocket::frame_type::ping;
            isHeard |= text == "after the echo";
        });
        _socket.async_read(_heard, [](auto, auto) {});
        while (!isAsked) _context.run_one();
        _socket.async_ping("after the echo", [](auto) {});
        while (!isHeard) _context.run_one();
    }

private:
    asio::io_context _context;
    beast::websocket::stream<asio::ip::tcp::socket> _socket{_context};
    beast::flat_buffer _heard;
};

class Lines : public testing::Test {
protected:
    const TemporaryFolder Folder;
    const ::Server::GameServer Server{
        {.Port = 0, .DataFolder = Folder.Path + "/server", .ContentFolder = CONTENT_FOLDER, .HasDevelopers = false}};
};

TEST_F(Lines, WhatIsBoughtAgainAfterAHalfDeadLineIsPaidOnce) {
    auto buy = Make<BuySpinnerTicketRequest>();
    buy->Type = WheelOfFortune::SpinnerType::Paid;
    std::vector<std::uint64_t> purses;    // at each login
    const auto logInAndBuy = [&](Line& line, int login) {
        line.LogIn("a phone", login);
        purses.push_back(line.Read<AuthMessageResponse>()->Player->GetComponent<PlayerSharedWallet>()->Gold);
        line.Send(buy, login + 1);
    };
    {
        Line line(Server.Port());
        logInAndBuy(line, 1);
        line.Ping();    // the way from the phone is open; nothing comes back
    }
    {
        Line line(Server.Port());
        logInAndBuy(line, 3);
        EXPECT_FALSE(line.Read<BuySpinnerTicketResponse>()->Error);
        line.Ping();
        line.Echo();
    }
    Line line(Server.Port());
    logInAndBuy(line, 5);
    EXPECT_FALSE(line.Read<BuySpinnerTicketResponse>()->Error);
    line.LogIn("a phone", 7);
    const std::uint64_t end = line.Read<AuthMessageResponse>()->Player->GetComponent<PlayerSharedWallet>()->Gold;
    EXPECT_LT(purses[1], purses[0]);
    EXPECT_EQ(purses[2], purses[1]) << "paid twice";
    EXPECT_EQ(purses[2] - end, purses[0] - purses[1]) << "who has heard of the first may buy another";
}

TEST_F(Lines, ASecondDeviceDoesNotMakeTheFirstPayTwice) {
    auto buy = Make<BuySpinnerTicketRequest>();
    buy->Type = WheelOfFortune::SpinnerType::Paid;
    auto change = Make<NickAvatarRequest>();
    change->Command = Operation::Set;
    change->Avatar = "avatar_2";
    const auto logIn = [](Line& line, int id) {
        line.LogIn("a phone", id);
        return line.Read<AuthMessageResponse>()->Player->GetComponent<PlayerSharedWallet>()->Gold;
    };
    Line other(Server.Port());
    logIn(other, 1);
    {
        Line line(Server.Port());
        logIn(line, 1);
        line.Send(buy, 2);    // the answer is lost
    }
    other.Send(change, 2);
    EXPECT_FALSE(other.Read<NickAvatarResponse>()->Error);
    other.Ping();
    other.Echo();
    Line line(Server.Port());
    const std::uint64_t gold = logIn(line, 3);
    line.Send(buy, 4);
    EXPECT_FALSE(line.Read<BuySpinnerTicketResponse>()->Error);
    EXPECT_EQ(logIn(line, 5), gold);
}

TEST_F(Lines, GoldForATowerComesBackWhenTheTowerHasGoneWithTheLine) {
    const auto restart = Make<Fame::PurchaseSaveProgressRequest>();
    const auto ask = Make<PlayerStateRequest>();
    const struct {
        const char* Name;
        bool IsHeard;
        Ref<BaseMessage> First;    // of the new line
        int Paid;
    } cases[] = {
        {"the answer is lost, and so is the tower", false, ask, 0},
        {"the answer is lost, and asked for again", false, restart, 1},
        {"the answer was heard", true, ask, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        const auto logIn = [&](Line& line, int id) {
            line.LogIn(c.Name, id);
            return line.Read<AuthMessageResponse>()->Player->GetComponent<PlayerSharedWallet>()->Gold;
        };
        std::uint64_t before = 0;
        {
            Line line(Server.Port());
            before = logIn(line, 1);
            line.Send(restart, 2);
            if (c.IsHeard) {
                EXPECT_TRUE(line.Read<Fame::PurchaseSaveProgressResponse>()->Saved);
                line.Ping();
                line.Echo();
            }
        }
        Line line(Server.Port());
        const std::uint64_t price = before - logIn(line, 3);
        EXPECT_GT(price, 0u);
        line.Send(c.First, 4);
        line.Read<BaseMessage>();
        EXPECT_EQ(logIn(line, 5), before - c.Paid * price);
    }
}

TEST_F(Lines, TwoThousandPlayAtOnce) {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);    // each needs two here, one for the phone
    const std::size_t count = std::min<std::size_t>(2000, (files.rlim_cur - 200) / 2);
    std::vector<std::unique_ptr<Line>> lines;
    for (std::size_t i = 0; i < count; ++i) lines.push_back(std::make_unique<Line>(Server.Port()));
    for (std::size_t i = 0; i < count; ++i) lines[i]->LogIn("phone " + std::to_string(i), 1);
    for (const auto& line : lines) ASSERT_TRUE(line->Read<AuthMessageResponse>()->Player);
    auto change = Make<NickAvatarRequest>();
    change->Command = Operation::Set;
    change->Avatar = "avatar_2";
    for (const auto& line : lines) line->Send(change, 2);
    for (const auto& line : lines) ASSERT_FALSE(line->Read<NickAvatarResponse>()->Error);
    const ::Server::World restarted(CONTENT_FOLDER, Folder.Path + "/server");    // as after a kill
    EXPECT_EQ(restarted.Players.All().size(), count);
}

}    // namespace
