#include "engine/platform/network_thread.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/context.hpp>

#include "engine/core/log.h"

namespace asio = boost::asio;

namespace Engine {

NetworkThread& NetworkThread::Shared() {
    static NetworkThread thread;
    return thread;
}

NetworkThread::NetworkThread() : _context(std::make_unique<asio::io_context>(1)) {
    OPENSSL_init_ssl(0, nullptr);    // here, so that it cleans up after the thread has ended
    _thread = std::thread([this] { Run(); });
}

NetworkThread::~NetworkThread() {
    _context->stop();
    _thread.join();
}

asio::ssl::context& NetworkThread::Tls() {
    if (_tls) return *_tls;
    _tls = std::make_unique<asio::ssl::context>(asio::ssl::context::tls_client);
    boost::system::error_code ignored;    // without trusted certificates each secure connection fails by itself
    _tls->set_default_verify_paths(ignored);
    _tls->set_verify_mode(asio::ssl::verify_peer);
    return *_tls;
}

void NetworkThread::Post(std::function<void()> work) { asio::post(*_context, std::move(work)); }

void NetworkThread::Run() {
    const auto keepsRunning = asio::make_work_guard(*_context);
    while (!_context->stopped()) {
        try {
            _context->run();
        } catch (const std::exception& error) {
            LogError("network", "a handler failed: ", error.what());
        }
    }
}

}    // namespace Engine
