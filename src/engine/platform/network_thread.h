#pragma once

#include <functional>
#include <memory>
#include <thread>

namespace boost::asio {
class io_context;
namespace ssl {
class context;
}
}    // namespace boost::asio

namespace Engine {

/// The one thread that carries all sockets. Handlers run here one after another and never wait; what
/// they learn goes to the game through MainThread::Post. Destroying it drops all that is under way.
class NetworkThread {
public:
    static NetworkThread& Shared();    // starts at first use and ends with the program

    NetworkThread();
    ~NetworkThread();

    boost::asio::io_context& Context() { return *_context; }
    /// For secure connections: the peer's certificate is checked against those that the system trusts. Only for this
    /// thread, which reads them when somebody first asks: they are many.
    boost::asio::ssl::context& Tls();

    /// Runs the work on this thread, in the order posted. Any thread may post.
    void Post(std::function<void()> work);
    bool IsCurrent() const { return std::this_thread::get_id() == _thread.get_id(); }

private:
    void Run();

    std::unique_ptr<boost::asio::ssl::context> _tls;
    std::unique_ptr<boost::asio::io_context> _context;
    std::thread _thread;
};

}    // namespace Engine

using Engine::NetworkThread;
