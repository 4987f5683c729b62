#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/core/main_thread.h"

/// A web server on a free loopback port. It keeps what it was asked and answers one after another. A WebSocket is
/// taken, and then nobody says a word.
class LocalWebServer {
public:
    using Request = boost::beast::http::request<boost::beast::http::string_body>;
    using Answer = boost::beast::http::response<boost::beast::http::string_body>;
    using Handler = std::function<void(const Request&, Answer&)>;    // the answer is an empty 200

    explicit LocalWebServer(Handler handler = {}) : _handler(std::move(handler)), _thread([this] { Run(); }) {}
    ~LocalWebServer() {
        _isEnding = true;
        boost::system::error_code ignored;
        boost::asio::ip::tcp::socket(_context).connect(_acceptor.local_endpoint(), ignored);    // wakes the thread
        _thread.join();
    }

    std::string Address() const { return "http://127.0.0.1:" + std::to_string(_acceptor.local_endpoint().port()); }
    std::vector<Request> Requests() const {
        std::lock_guard lock(_mutex);
        return _requests;
    }

private:
    void Run() {
        while (!_isEnding) {
            boost::asio::ip::tcp::socket socket(_context);
            boost::system::error_code error;
            _acceptor.accept(socket, error);
            if (error || _isEnding) continue;

            boost::beast::flat_buffer buffer;
            Request request;
            boost::beast::http::read(socket, buffer, request, error);
            if (error) continue;
            {
                std::lock_guard lock(_mutex);
                _requests.push_back(request);
            }
            if (boost::beast::websocket::is_upgrade(request)) {
                _lines.emplace_back(std::move(socket)).accept(request, error);
                continue;
            }
            Answer answer;
            if (_handler) _handler(request, answer);
            answer.prepare_payload();
            boost::beast::http::write(socket, answer, error);
        }
    }

    Handler _handler;
    std::atomic<bool> _isEnding = false;
    mutable std::mutex _mutex;
    std::vector<Request> _requests;
    boost::asio::io_context _context;
    boost::asio::ip::tcp::acceptor _acceptor{_context, {boost::asio::ip::address_v4::loopback(), 0}};
    std::deque<boost::beast::websocket::stream<boost::asio::ip::tcp::socket>> _lines;
    std::thread _thread;    // last: it uses all of the above
};

/// Runs posted work until the condition holds; false when it does not within ten seconds.
template <class Condition>
bool RunPostedUntil(Condition isMet) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!isMet()) {
        if (std::chrono::steady_clock::now() > end) return false;
        MainThread::RunPosted();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
