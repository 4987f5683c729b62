#pragma once

#include "engine/platform/web_socket.h"
#include "protocol/envelope/base_message.h"
#include "protocol/serializer/serializer.h"

namespace Network {

/// Carries messages over one WebSocket at a time. Each Connect opens a new one.
class ClientNetworkTransport {
public:
    ClientNetworkTransport(std::string url, Ref<Shared::Messages::ISerializer> serializer)
        : _url(std::move(url)), _serializer(std::move(serializer)) {}

    Task<> Connect();
    Task<> Send(const Ref<Shared::Messages::BaseMessage>& message);
    /// None for a kind that this client does not know. Fails when the peer has closed the connection.
    Task<Ref<Shared::Messages::BaseMessage>> Receive();
    Task<> Close();

    bool IsConnected() const { return _socket && _socket->CurrentState() == WebSocket::State::Open; }

private:
    const Ref<WebSocket>& Socket() const;

    std::string _url;
    Ref<Shared::Messages::ISerializer> _serializer;
    Ref<WebSocket> _socket;    // none before the first Connect and after Close
};

}    // namespace Network
