#include "server/game_server.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <thread>

#include "engine/core/log.h"
#include "server/world.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = boost::beast::http;
namespace websocket = boost::beast::websocket;
using asio::use_awaitable;
using asio::ip::tcp;

namespace Server {
namespace {

constexpr std::size_t LongestMessage = 16 << 20;
constexpr std::size_t LongestUpload = 16 << 20;
constexpr auto LongestWebPause = std::chrono::seconds(30);

using WebRequest = http::request<http::string_body>;
using WebAnswer = http::response<http::string_body>;

WebAnswer AnswerWeb(const WebRequest& request) {
    const std::string_view target(request.target().data(), request.target().size());
    const std::string_view path = target.substr(0, target.find('?'));

    WebAnswer answer(http::status::ok, request.version());
    answer.keep_alive(request.keep_alive());
    if (path == "/api/versions") {
        answer.set(http::field::content_type, "application/json");
        answer.body() = std::string(R"({"Versions":[{"Version":")") + World::Version + R"("}]})";
    } else if (request.method() != http::verb::post) {    // logs and reports are welcome, and dropped
        answer.result(http::status::not_found);
    }
    answer.prepare_payload();
    return answer;
}

}    // namespace

struct GameServer::Impl {
    explicit Impl(const Settings& settings)
        : World(settings.ContentFolder, settings.DataFolder),
          Acceptor(Context, {asio::ip::make_address(settings.Address), settings.Port}) {
        asio::co_spawn(Context, Accept(), asio::detached);
        Thread = std::thread([this] { Run(); });
    }
    ~Impl() {
        Context.stop();
        Thread.join();
    }

    void Run() {
        while (!Context.stopped()) {
            try {
                Context.run();
            } catch (const std::exception& error) {
                LogError("server", "a handler failed: ", error.what());
            }
        }
    }

    asio::awaitable<void> Accept() {
        while (true) {
            const auto [error, socket] = co_await AcceptNext();
            if (error) {    // too many open files, or a peer that left at once
                LogWarning("server", "a connection was not accepted: ", error.message());
                continue;
            }
            asio::co_spawn(Context, Serve(std::move(*socket)), [](std::exception_ptr failure) {
                try {
                    if (failure) std::rethrow_exception(failure);
                } catch (const boost::system::system_error& error) {
                    LogInfo("server", "a connection ended: ", error.code().message());
                } catch (const std::exception& error) {
                    LogWarning("server", "a connection was cut: ", error.what());
                }
            });
        }
    }
    asio::awaitable<std::pair<boost::system::error_code, std::shared_ptr<tcp::socket>>> AcceptNext() {
        auto socket = std::make_shared<tcp::socket>(Context);
        boost::system::error_code error;
        co_await Acceptor.async_accept(*socket, asio::redirect_error(use_awaitable, error));
        co_return std::pair(error, socket);
    }

    asio::awaitable<void> Serve(tcp::socket socket) {
        socket.set_option(tcp::no_delay(true));
        beast::tcp_stream stream(std::move(socket));
        beast::flat_buffer buffer;
        for (bool isOpen = true; isOpen;) {
            http::request_parser<http::string_body> parser;
            parser.body_limit(LongestUpload);
            stream.expires_after(LongestWebPause);
            co_await http::async_read(stream, buffer, parser, use_awaitable);
            const WebRequest request = parser.release();
            if (websocket::is_upgrade(request) && request.target() == "/ws") {
                co_await ServePlayer(std::move(stream), request);
                co_return;
            }
            const WebAnswer answer = AnswerWeb(request);
            co_await http::async_write(stream, answer, use_awaitable);
            isOpen = request.keep_alive();
        }
    }

    /// Reads one message, sends all that answers it, and only then reads the next.
    asio::awaitable<void> ServePlayer(beast::tcp_stream stream, WebRequest request) {
        stream.expires_never();
        websocket::stream<beast::tcp_stream> player(std::move(stream));
        player.set_option(websocket::stream_base::timeout::suggested(beast::role_type::server));
        player.read_message_max(LongestMessage);
        player.binary(true);
        co_await player.async_accept(request, use_awaitable);

        Connection connection;
        beast::flat_buffer buffer;
        while (true) {
            co_await player.async_read(buffer, use_awaitable);
            const auto data = static_cast<const std::uint8_t*>(buffer.data().data());
            const std::vector<Packet> answers = World.Receive(connection, {data, buffer.size()});
            buffer.clear();
            for (const Packet& answer : answers) co_await player.async_write(asio::buffer(answer), use_awaitable);
        }
    }

    asio::io_context Context{1};
    Server::World World;    // from the start of the thread only touched there
    tcp::acceptor Acceptor;
    std::thread Thread;
};

GameServer::GameServer(const Settings& settings) : _impl(std::make_unique<Impl>(settings)) {}
GameServer::~GameServer() = default;

std::uint16_t GameServer::Port() const { return _impl->Acceptor.local_endpoint().port(); }

}    // namespace Server
