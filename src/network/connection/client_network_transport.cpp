#include "network/connection/client_network_transport.h"

#include "foundation/logging/logger.h"
#include "foundation/util/time_helper.h"

using Shared::Messages::BaseMessage;

namespace Network {

Task<> ClientNetworkTransport::Connect() {
    const Task<> closed = Close();
    co_await closed;

    const Ref<WebSocket> socket = Make<WebSocket>();
    _socket = socket;
    Logger::Global().LogInfo("Connecting to: '{0}'", _url);
    const Task<> opened = socket->Connect(_url);
    co_await opened;
    Logger::Global().LogWarning("Connect status: '{0}'", socket->CurrentState());
    if (const auto time = socket->ServerTime()) TimeHelper::FollowServer(*time);
}

const Ref<WebSocket>& ClientNetworkTransport::Socket() const {
    if (!_socket) throw SocketError("there is no connection");
    return _socket;
}

Task<> ClientNetworkTransport::Send(const Ref<BaseMessage>& message) {
    return Socket()->Send(_serializer->Serialize(message));
}

Task<Ref<BaseMessage>> ClientNetworkTransport::Receive() {
    const Ref<Shared::Messages::ISerializer> serializer = _serializer;    // this may be gone when the answer comes
    const auto receiving = Socket()->Receive();
    const std::vector<std::uint8_t> data = co_await receiving;
    co_return serializer->Deserialize(data);
}

Task<> ClientNetworkTransport::Close() {
    const Ref<WebSocket> socket = std::exchange(_socket, nullptr);
    return socket ? socket->Close() : Task<>::Done();
}

}    // namespace Network
