#include "server/game_server.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <cerrno>
#include <cstring>
#include <deque>
#include <filesystem>
#include <limits>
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

constexpr std::size_t LongestLogin = 64 << 10;
constexpr std::size_t LongestMessage = 2 << 20;    // a long recorded turn; reading it keeps all others waiting
constexpr std::size_t LongestUpload = 16 << 20;
constexpr auto AcceptPause = std::chrono::milliseconds(100);    // after one that failed
constexpr auto LongestUploadTime = std::chrono::seconds(30);
constexpr auto LongestLoginPause = std::chrono::seconds(10);
constexpr int FilesForSaving = 64;

/// Logs and reports are welcome, and dropped: none of them takes room, whatever its length.
struct DroppedBody {
    struct value_type {};
    struct reader {
        template <class Header>
        reader(Header&, value_type&) {}
        void init(const boost::optional<std::uint64_t>&, boost::system::error_code& error) { error = {}; }
        template <class Buffers>
        std::size_t put(const Buffers& received, boost::system::error_code& error) {
            error = {};
            return asio::buffer_size(received);
        }
        void finish(boost::system::error_code& error) { error = {}; }
    };
};

using WebRequest = http::request<DroppedBody>;
using WebAnswer = http::response<http::string_body>;

std::string ValueOf(const WebRequest& request, const std::string& name) {
    const std::string target(request.target());
    std::size_t start = target.find('?');
    while (start != std::string::npos && target.compare(start + 1, name.size() + 1, name + "=") != 0)
        start = target.find('&', start + 1);
    if (start == std::string::npos) return {};
    start += name.size() + 2;
    return target.substr(start, target.find('&', start) - start);
}

/// What the game looks up before it connects.
struct Page {
    std::string_view Path;
    std::string Json;
};
const Page Pages[] = {
    {"/api/versions", Join(R"({"Versions":[{"Version":")", World::Version, R"("}]})")},
    {"/version.json", R"({"Items":[],"MaintenanceMessage":""})"},    // which server is for which version
    {"/location.json", R"({"country":"","countryCode":"XX","country_code":"XX"})"},
};

WebAnswer AnswerWeb(const WebRequest& request) {
    const std::string_view target(request.target().data(), request.target().size());
    const std::string_view path = target.substr(0, target.find('?'));

    WebAnswer answer(http::status::ok, request.version());
    answer.keep_alive(request.keep_alive());
    const auto page =
        std::find_if(std::begin(Pages), std::end(Pages), [&](const Page& known) { return known.Path == path; });
    if (page != std::end(Pages)) {
        answer.set(http::field::content_type, "application/json");
        answer.body() = page->Json;
    } else if (request.method() != http::verb::post) {
        answer.result(http::status::not_found);
    }
    answer.prepare_payload();
    return answer;
}

/// Each connection is an open file. Lets as many be open as the system allows, and gives their number.
int AllowManyFiles() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    const rlim_t usual = std::exchange(files.rlim_cur, files.rlim_max);
    if (setrlimit(RLIMIT_NOFILE, &files) != 0) files.rlim_cur = usual;
    return static_cast<int>(std::min<rlim_t>(files.rlim_cur, std::numeric_limits<int>::max()));
}

}    // namespace

/// Held while only this server reads and writes a data folder. It ends with the process, however that ends.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder) {
        std::error_code ignored;    // what cannot be made cannot be opened
        std::filesystem::create_directories(folder, ignored);
        _file = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        if (_file < 0) throw Error(Join("players cannot be kept in ", folder, ": ", std::strerror(errno)));
        if (flock(_file, LOCK_EX | LOCK_NB) == 0) return;
        close(_file);
        throw FolderTaken(folder + " is in use");
    }
    ~FolderLock() { close(_file); }
    FolderLock(const FolderLock&) = delete;

private:
    int _file;
};

/// The socket of one player. Messages go out in the order in which they were handed in, whoever sends them.
class PlayerLine : public std::enable_shared_from_this<PlayerLine> {
public:
    PlayerLine(beast::tcp_stream stream, DateTime now) : _socket(std::move(stream)) {
        _socket.set_option(websocket::stream_base::timeout::suggested(beast::role_type::server));
        _socket.read_message_max(LongestLogin);
        _socket.set_option(websocket::stream_base::decorator(    // the game's countdowns go by it
            [now](websocket::response_type& answer) { answer.set(http::field::date, Engine::ToWebDate(now)); }));
        _socket.binary(true);
    }

    Server::Connection Connection;

    void AllowLongMessages() { _socket.read_message_max(LongestMessage); }
    /// Calls when the client shows that it has heard the last answer, by the echo of a ping that has followed it. A
    /// sign of life alone shows only that the way from the client is open.
    void OnHeard(std::function<void()> action) {
        _socket.control_callback(
            [this, action = std::move(action)](websocket::frame_type kind, beast::string_view text) {
                if (kind == websocket::frame_type::ping) AskForEcho();
                const bool isEcho = kind == websocket::frame_type::pong && text == std::to_string(_sent);
                if (isEcho && !_isSending) action();
            });
    }

    void Cut() { beast::get_lowest_layer(_socket).close(); }

    asio::awaitable<void> Accept(const WebRequest& request) { co_await _socket.async_accept(request, use_awaitable); }
    asio::awaitable<void> Read(beast::flat_buffer& buffer) { co_await _socket.async_read(buffer, use_awaitable); }
    asio::awaitable<void> Send(std::vector<Packet> packets) {
        std::move(packets.begin(), packets.end(), std::back_inserter(_outgoing));
        if (_isSending) co_return;
        _isSending = true;
        while (!_outgoing.empty()) {
            const Packet packet = std::move(_outgoing.front());
            _outgoing.pop_front();
            co_await _socket.async_write(asio::buffer(packet), use_awaitable);
            ++_sent;
        }
        _isSending = false;
    }

private:
    void AskForEcho() {
        if (std::exchange(_isAsking, true)) return;
        const std::string text = std::to_string(_sent);
        _socket.async_ping(websocket::ping_data(text.c_str()),
                           [self = shared_from_this()](boost::system::error_code) { self->_isAsking = false; });
    }

    websocket::stream<beast::tcp_stream> _socket;
    std::deque<Packet> _outgoing;
    int _sent = 0;
    bool _isSending = false;
    bool _isAsking = false;
};

struct GameServer::Impl {
    explicit Impl(const Settings& settings)
        : Acceptor(Listen(settings)), Lock(settings.DataFolder), World(settings.ContentFolder, settings.DataFolder) {
        World.HasOperator = !asio::ip::make_address(settings.Address).is_loopback();
        World.HasDevelopers = settings.HasDevelopers;
        asio::co_spawn(Context, Accept(), asio::detached);
        Thread = std::thread([this] { Run(); });
    }
    ~Impl() {
        Context.stop();
        Thread.join();
    }

    tcp::acceptor Listen(const Settings& settings) {
        try {
            return {Context, {asio::ip::make_address(settings.Address), settings.Port}};
        } catch (const boost::system::system_error& error) {
            if (error.code() != asio::error::address_in_use) throw;
            throw PortTaken(Join("port ", settings.Port, " is taken"));
        }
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
                asio::steady_timer pause(Context, AcceptPause);
                co_await pause.async_wait(use_awaitable);
                continue;
            }
            if (socket->native_handle() >= MostFiles - FilesForSaving) {    // a new file has the lowest free number
                LogWarning("server", "a connection was turned away, there are too many");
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
            http::request_parser<DroppedBody> parser;
            parser.body_limit(LongestUpload);
            stream.expires_after(LongestLoginPause);
            co_await http::async_read_header(stream, buffer, parser, use_awaitable);
            stream.expires_after(LongestUploadTime);
            co_await http::async_read(stream, buffer, parser, use_awaitable);
            const WebRequest request = parser.release();
            if (websocket::is_upgrade(request) && request.target() == "/ws") {
                co_await ServePlayer(std::move(stream), request);
                co_return;
            }
            WebAnswer answer = AnswerWeb(request);
            if (request.target().starts_with("/ads/watched?")) {
                try {
                    PayForAd(request);
                    answer.result(http::status::ok);
                } catch (const std::exception& error) {
                    LogWarning("server", "an advertisement was not paid: ", error.what());
                    answer.result(http::status::bad_request);
                }
            }
            co_await http::async_write(stream, answer, use_awaitable);
            isOpen = request.keep_alive();
        }
    }

    /// Reads one message, sends all that answers it, and only then reads the next.
    asio::awaitable<void> ServePlayer(beast::tcp_stream stream, WebRequest request) {
        stream.expires_never();
        const bool isSameDevice = stream.socket().remote_endpoint().address().is_loopback();
        const auto line = std::make_shared<PlayerLine>(std::move(stream), World.Now());
        line->Connection.IsSameDevice = isSameDevice;
        line->OnHeard([this, line = line.get()] { World.Confirm(line->Connection); });
        asio::co_spawn(Context, ExpectLogin(line), asio::detached);
        co_await line->Accept(request);
        std::erase_if(Lines, [](const auto& other) { return other.expired(); });
        Lines.push_back(line);

        beast::flat_buffer buffer;
        while (true) {
            co_await line->Read(buffer);
            const auto data = static_cast<const std::uint8_t*>(buffer.data().data());
            auto answering = Answer(line->Connection, {data, buffer.size()});
            std::vector<Packet> answers = co_await std::move(answering);
            buffer.clear();
            if (!line->Connection.PlayerId.IsBlank()) line->AllowLongMessages();
            co_await line->Send(std::move(answers));
        }
    }

    /// Those who ask while others are being saved are answered together, after them.
    struct Waiting {
        Server::World::Letter Letter;
        asio::steady_timer Patience;
    };
    asio::awaitable<std::vector<Packet>> Answer(Server::Connection& connection, std::span<const std::uint8_t> message) {
        Waiting own{{&connection, message, {}, {}}, asio::steady_timer(Context, asio::steady_timer::time_point::max())};
        Asking.push_back(&own);
        if (Asking.size() == 1) asio::post(Context, [this] { AnswerAll(); });
        boost::system::error_code woken;
        co_await own.Patience.async_wait(asio::redirect_error(use_awaitable, woken));
        if (own.Letter.Failure) std::rethrow_exception(own.Letter.Failure);
        co_return std::move(own.Letter.Answers);
    }
    void AnswerAll() {
        const std::vector<Waiting*> asking = std::exchange(Asking, {});
        std::vector<World::Letter> letters;
        for (const Waiting* one : asking) letters.push_back(one->Letter);
        try {
            World.Receive(letters);
        } catch (const std::exception&) {
            for (World::Letter& letter : letters) letter.Failure = std::current_exception();
        }
        for (std::size_t i = 0; i < asking.size(); ++i) {
            asking[i]->Letter = std::move(letters[i]);
            asking[i]->Patience.cancel();
        }
    }

    static asio::awaitable<void> ExpectLogin(std::weak_ptr<PlayerLine> line) {
        asio::steady_timer patience(co_await asio::this_coro::executor, LongestLoginPause);
        co_await patience.async_wait(use_awaitable);
        if (const auto late = line.lock(); late && late->Connection.PlayerId.IsBlank()) late->Cut();
    }

    /// "/ads/watched?player=ID&placement=PLACE&number=NUMBER": the advertiser says that the player has watched one.
    void PayForAd(const WebRequest& request) {
        const std::string player = ValueOf(request, "player");
        const std::vector<Packet> pushes =
            World.PayForAd(player, std::atoi(ValueOf(request, "placement").c_str()), ValueOf(request, "number"));
        for (const auto& known : Lines)
            if (const auto line = known.lock(); line && line->Connection.PlayerId == player)
                asio::co_spawn(Context, Push(line, pushes), asio::detached);    // a lost one is told at the next login
    }
    static asio::awaitable<void> Push(std::shared_ptr<PlayerLine> line, std::vector<Packet> pushes) {
        co_await line->Send(std::move(pushes));
    }

    const int MostFiles = AllowManyFiles();
    asio::io_context Context{1};
    tcp::acceptor Acceptor;    // with the lock before the world, and free after it
    FolderLock Lock;
    std::vector<std::weak_ptr<PlayerLine>> Lines;
    std::vector<Waiting*> Asking;
    Server::World World;    // from the start of the thread only touched there
    std::thread Thread;
};

GameServer::GameServer(const Settings& settings) : _impl(std::make_unique<Impl>(settings)) {}
GameServer::~GameServer() = default;

std::uint16_t GameServer::Port() const { return _impl->Acceptor.local_endpoint().port(); }

}    // namespace Server
