/*
 * Runs a WebSocket connection without making its user wait for the network. The public operations
 * post their work to the network thread, where the session does it; those that give back a task
 * have it settled there through a Completion. The queue and the streams need no lock, as they are
 * touched on that thread alone. Look-up, TCP, TLS for wss and the WebSocket handshake must succeed
 * in this order before messages are let through, and a failed read or write afterwards closes the
 * connection.
 */
#include "engine/platform/web_socket.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <optional>

#include "engine/platform/network_thread.h"
#include "engine/platform/secure_stream.h"
#include "engine/platform/url.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = boost::beast::websocket;
using boost::system::error_code;

namespace Engine {
namespace {

using PlainStream = websocket::stream<beast::tcp_stream>;
using SecureStream = websocket::stream<SecureTcpStream>;

// Used twice, for TCP and TLS together and then for the WebSocket handshake, so connecting may
// take 20 seconds after the look-up.
constexpr auto HandshakeTime = std::chrono::seconds(10);
constexpr auto LongestSilence = std::chrono::seconds(10);    // a ping goes out at half of it

SocketError Explained(const char* what, error_code error) {
    return SocketError(std::string(what) + ": " + error.message());
}

}    // namespace

/// The socket's side on the network thread. Its operations keep it alive until they have ended.
class WebSocketSession : public std::enable_shared_from_this<WebSocketSession> {
public:
    using Message = std::vector<std::uint8_t>;

    std::atomic<WebSocket::State> State = WebSocket::State::None;
    std::optional<DateTime> ServerTime;    // from the end of Connect on

    void Connect(std::string url, Completion<> done) {
        State = WebSocket::State::Connecting;
        asio::co_spawn(_network.Context(), Open(std::move(url)),
                       [self = shared_from_this(), done](std::exception_ptr failure) {
                           // Abort may come when the last step has already succeeded; without this
                           // the closed connection would count as open.
                           if (!failure && self->_isAborted) failure = std::make_exception_ptr(SocketError("aborted"));
                           // After a failed attempt the state is None again, not Closed.
                           self->State = failure ? WebSocket::State::None : WebSocket::State::Open;
                           if (!failure) return done.Give();
                           try {
                               // Network errors become a SocketError; others, such as that of a
                               // malformed address, go through as they are.
                               std::rethrow_exception(failure);
                           } catch (const boost::system::system_error& error) {
                               done.Fail(Explained("no connection", error.code()));
                           } catch (...) {
                               done.Fail(failure);
                           }
                       });
    }

    void Send(Message message, Completion<> done) {
        if (State != WebSocket::State::Open) return done.Fail(SocketError("the connection is not open"));
        // Beast allows one write at a time, so messages queue up. A size of 1 after the push means
        // that nothing was being written; otherwise EndWrite gets to this message in its turn.
        _outgoing.push_back({std::move(message), done});
        if (_outgoing.size() == 1) WriteNext();
    }

    // Reads one whole message for each call. Beast allows a single read at a time, so wait for the
    // answer before asking again.
    void Receive(Completion<Message> done) {
        if (State != WebSocket::State::Open) return done.Fail(SocketError("the connection is not open"));
        WithStream([&](auto& stream) {
            stream.async_read(_incoming, [self = shared_from_this(), done](error_code error, std::size_t) {
                self->EndReceive(error, done);
            });
        });
    }

    void Close(Completion<> done) {
        // With no open connection there is nothing to close, so this succeeds at once.
        if (State != WebSocket::State::Open) return done.Give();
        State = WebSocket::State::Closing;
        WithStream([&](auto& stream) {
            stream.async_close(websocket::close_code::normal, [self = shared_from_this(), done](error_code error) {
                if (error) self->Abort();
                self->State = WebSocket::State::Closed;
                done.Give();
            });
        });
    }

    // Closing the socket makes the operations under way fail, and their handlers then settle the
    // waiting tasks. It may be called in any state and more than once.
    void Abort() {
        _isAborted = true;
        _resolver.cancel();
        if (State != WebSocket::State::None) State = WebSocket::State::Closed;
        WithStream([](auto& stream) { beast::get_lowest_layer(stream).close(); });
    }

private:
    struct Outgoing {
        Message Data;
        Completion<> Done;
    };

    // Does nothing before a stream exists, as when Abort comes during the look-up. The function
    // passed in is compiled for both kinds of stream.
    template <class Use>
    void WithStream(Use use) {
        if (_plain) return use(*_plain);
        if (_secure) use(*_secure);
    }

    asio::awaitable<void> Open(std::string address) {
        const Url url = Url::Parse(address);
        if (url.Scheme != "ws" && url.Scheme != "wss") throw SocketError("this is no WebSocket address");

        const auto found = co_await _resolver.async_resolve(url.Host, url.Port, asio::use_awaitable);
        if (!url.IsSecure()) co_return co_await Handshake(_plain.emplace(_network.Context()), url, found);

        SecureStream& stream = _secure.emplace(_network.Context(), _network.Tls());
        ExpectServer(stream.next_layer(), url.Host);
        co_await Handshake(stream, url, found);
    }

    template <class Stream>
    asio::awaitable<void> Handshake(Stream& stream, const Url& url,
                                    const asio::ip::tcp::resolver::results_type& found) {
        beast::tcp_stream& socket = beast::get_lowest_layer(stream);
        socket.expires_after(HandshakeTime);
        co_await socket.async_connect(found, asio::use_awaitable);
        socket.socket().set_option(asio::ip::tcp::no_delay(true));
        // A plain stream has no TLS layer, so the call must not even be compiled for it.
        if constexpr (std::is_same_v<Stream, SecureStream>)
            co_await stream.next_layer().async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
        socket.expires_never();    // from here on the stream watches the time itself

        stream.set_option(websocket::stream_base::timeout{HandshakeTime, LongestSilence, true});
        stream.binary(true);
        stream.read_message_max(0);    // the game decides what it accepts
        websocket::response_type answer;
        co_await stream.async_handshake(answer, url.HostHeader(), url.Target, asio::use_awaitable);
        const auto date = answer[beast::http::field::date];
        ServerTime = FromWebDate({date.data(), date.size()});
    }

    void WriteNext() {
        WithStream([&](auto& stream) {
            // Stays valid while the write runs: adding to the end of a deque moves no element, and
            // EndWrite removes this one.
            const Message& data = _outgoing.front().Data;
            stream.async_write(asio::buffer(data),
                               [self = shared_from_this()](error_code error, std::size_t) { self->EndWrite(error); });
        });
    }
    void EndWrite(error_code error) {
        const Completion<> done = _outgoing.front().Done;
        _outgoing.pop_front();
        if (!error) {
            done.Give();
            if (!_outgoing.empty()) WriteNext();
            return;
        }
        State = WebSocket::State::Closed;
        done.Fail(Explained("a message could not be sent", error));
        // The queue is emptied before the tasks are told, so that nothing they set off finds old
        // entries in it.
        for (const Outgoing& waiting : std::exchange(_outgoing, {}))
            waiting.Done.Fail(SocketError("the connection is not open"));
    }

    void EndReceive(error_code error, const Completion<Message>& done) {
        if (error) {
            State = WebSocket::State::Closed;
            // An orderly close by the other side gives an empty message, not a failure. The state,
            // Closed by then, tells it from an empty message that was really sent.
            if (error == websocket::error::closed) return done.Give({});
            return done.Fail(Explained("the connection is lost", error));
        }
        const auto data = static_cast<const std::uint8_t*>(_incoming.data().data());
        Message message(data, data + _incoming.size());
        // Reads append to the buffer; left in, this message would come again at the front of the
        // next.
        _incoming.clear();
        done.Give(std::move(message));
    }

    NetworkThread& _network = NetworkThread::Shared();
    asio::ip::tcp::resolver _resolver{_network.Context()};
    std::optional<PlainStream> _plain;
    std::optional<SecureStream> _secure;
    beast::flat_buffer _incoming;
    std::deque<Outgoing> _outgoing;    // the first one is being written
    // Never reset: a session that was aborted does not open again.
    bool _isAborted = false;
};

WebSocket::WebSocket() : _session(std::make_shared<WebSocketSession>()) {}
// The session itself lives on until its pending operations have ended.
WebSocket::~WebSocket() { Abort(); }

WebSocket::State WebSocket::CurrentState() const { return _session->State; }
std::optional<DateTime> WebSocket::ServerTime() const { return _session->ServerTime; }

Task<> WebSocket::Connect(std::string url) {
    Completion<> done;
    NetworkThread::Shared().Post([session = _session, url = std::move(url), done] { session->Connect(url, done); });
    return done.Result();
}

Task<> WebSocket::Send(std::vector<std::uint8_t> message) {
    Completion<> done;
    // The lambda is mutable so that the message can be moved on instead of copied.
    NetworkThread::Shared().Post([session = _session, message = std::move(message), done]() mutable {
        session->Send(std::move(message), done);
    });
    return done.Result();
}

Task<std::vector<std::uint8_t>> WebSocket::Receive() {
    Completion<std::vector<std::uint8_t>> done;
    NetworkThread::Shared().Post([session = _session, done] { session->Receive(done); });
    return done.Result();
}

Task<> WebSocket::Close() {
    Completion<> done;
    NetworkThread::Shared().Post([session = _session, done] { session->Close(done); });
    return done.Result();
}

void WebSocket::Abort() {
    // Returns before anything is closed; CurrentState changes once the network thread gets to it.
    NetworkThread::Shared().Post([session = _session] { session->Abort(); });
}

}    // namespace Engine
