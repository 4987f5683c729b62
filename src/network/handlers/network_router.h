#pragma once

#include "engine/core/describe.h"

namespace Kesh::Match {
class MatchModule;
}
namespace Shared::Messages {
struct BaseMessage;
}

namespace Core {
/// Who answers the messages of a match.
ENUM(CustomNetworkMode, std::int32_t, None, Debug, Tutorial, Practice, Experiment, PVE)
}    // namespace Core

namespace Client::Network::Handler {

class INetworkReceiver {
public:
    virtual void OnReceve(const Ref<Shared::Messages::BaseMessage>& message) = 0;

protected:
    ~INetworkReceiver() = default;
};

/// Stands in for the server's match side in matches that never reach it.
class INetworkRouter : public Object {
public:
    /// True: the router takes the message and answers it through its receiver.
    virtual bool RouteSendedMessage(const Ref<Shared::Messages::BaseMessage>& message) = 0;
    /// True: the router takes a message of the server; the handlers do not see it.
    virtual bool RouteRecevedMessage(const Ref<Shared::Messages::BaseMessage>& message) = 0;
    /// The match has ended: its result may be delivered. May be asked again and again.
    virtual void SendMatchComplete() = 0;

    virtual void SetMatchModule(Ref<Kesh::Match::MatchModule> matchModule) = 0;
    virtual void SetNetworkReceiver(INetworkReceiver* receiver) = 0;
    virtual Core::CustomNetworkMode CustomMode() const = 0;
};

}    // namespace Client::Network::Handler
