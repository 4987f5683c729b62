#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/core/describe.h"
#include "engine/core/task.h"

namespace Engine {

/// What a socket's tasks fail with when the peer is gone, cannot be reached or takes too long.
class SocketError : public Error {
public:
    using Error::Error;
};

/// One connection to a WebSocket server, plain or secure, for whole binary messages. It is opened once;
/// whoever wants to connect again makes a new one. Main thread; the socket itself lives on the network
/// thread. A peer that has been silent for 10 seconds, pings included, counts as gone.
class WebSocket final : public Object {
public:
    ENUM_MEMBER(State, std::int32_t, None, Connecting, Open, Closing, Closed)

    WebSocket();
    ~WebSocket() override;    // aborts

    Task<> Connect(std::string url);
    Task<> Send(std::vector<std::uint8_t> message);    // in the order of the calls
    /// The next message. An empty one says that the peer has closed the connection.
    Task<std::vector<std::uint8_t>> Receive();    // one at a time
    Task<> Close();                               // says goodbye first; never fails
    void Abort();

    State CurrentState() const;
    std::optional<DateTime> ServerTime() const;    // as it was told at the connection

private:
    std::shared_ptr<class WebSocketSession> _session;
};

}    // namespace Engine

using Engine::SocketError;
using Engine::WebSocket;
