#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <functional>
#include <thread>

#include "protocol/messages/auth.h"
#include "protocol/serializer/serializer.h"

/// A game server that does what a test tells it, also what no server should. It lets every player in, and
/// then hands the connection to the script; when the script is over, the connection is cut.
class ScriptedPeer {
public:
    using Message = Ref<Shared::Messages::BaseMessage>;

    class Line {
    public:
        explicit Line(boost::asio::ip::tcp::socket socket) : _socket(std::move(socket)) { _socket.binary(true); }

        /// Throws once the client is gone.
        Message Read() {
            boost::beast::flat_buffer buffer;
            _socket.read(buffer);
            return _serializer->Deserialize({static_cast<const std::uint8_t*>(buffer.data().data()), buffer.size()});
        }
        void Write(const Message& message) { WriteBytes(_serializer->Serialize(message)); }
        void WriteBytes(const std::vector<std::uint8_t>& bytes) { _socket.write(boost::asio::buffer(bytes)); }
        /// The beginning of a message that is announced to be longer.
        void WriteHalf() {
            const std::uint8_t frame[] = {0x82, 100, 1, 2, 3};
            boost::asio::write(_socket.next_layer(), boost::asio::buffer(frame));
        }
        void Close() { _socket.close(boost::beast::websocket::close_code::normal); }

    private:
        friend class ScriptedPeer;
        boost::beast::websocket::stream<boost::asio::ip::tcp::socket> _socket;
        Ref<Shared::Messages::ISerializer> _serializer = Shared::Messages::ISerializer::Create();
    };
    using Script = std::function<void(Line&, int connection)>;    // connections are counted from 0

    explicit ScriptedPeer(Script script) : _script(std::move(script)), _thread([this] { Run(); }) {}
    ~ScriptedPeer() {
        _isEnding = true;
        boost::system::error_code ignored;
        boost::asio::ip::tcp::socket(_context).connect(_acceptor.local_endpoint(), ignored);    // wakes the thread
        _thread.join();
    }

    std::uint16_t Port() const { return _acceptor.local_endpoint().port(); }

private:
    void Run() {
        while (!_isEnding) {
            boost::asio::ip::tcp::socket socket(_context);
            _acceptor.accept(socket);
            if (_isEnding) return;
            try {
                Serve(std::move(socket));
            } catch (const std::exception&) {    // the client has gone; the next one may come
            }
        }
    }
    void Serve(boost::asio::ip::tcp::socket socket) {
        namespace http = boost::beast::http;
        boost::beast::flat_buffer buffer;
        http::request<http::string_body> request;
        http::read(socket, buffer, request);
        if (!boost::beast::websocket::is_upgrade(request)) {
            http::response<http::string_body> versions(http::status::ok, 11, R"({"Versions":[{"Version":"0.0.0"}]})");
            versions.prepare_payload();
            http::write(socket, versions);
            return;
        }
        Line line(std::move(socket));
        line._socket.accept(request);
        auto welcome = Shared::Messages::Answer<Shared::Messages::AuthMessageResponse>(line.Read()->RequestId);
        welcome->Player = Make<Shared::Messages::Models::PlayerSharedModel>();
        line.Write(welcome);
        _script(line, _connections++);
    }

    Script _script;
    int _connections = 0;
    std::atomic<bool> _isEnding = false;
    boost::asio::io_context _context;
    boost::asio::ip::tcp::acceptor _acceptor{_context, {boost::asio::ip::address_v4::loopback(), 0}};
    std::thread _thread;    // last: it uses all of the above
};
