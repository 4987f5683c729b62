#pragma once

#include <exception>
#include <functional>
#include <string>

#include "protocol/messages/auth.h"

namespace Network {

/// What the connection fails with.
class SharedException : public Engine::Error {
public:
    explicit SharedException(Shared::Messages::ErrorType error, std::int32_t rid = 0);
    SharedException(Shared::Messages::ErrorType error, const std::string& message, std::int32_t rid);
    SharedException(const Shared::Messages::BaseError& error, std::int32_t rid);    // one that the server sent

    const Shared::Messages::ErrorType Error;
    const std::int32_t Rid;    // the request concerned
};

/// The socket is gone.
class UnexpectedDisconnectException : public SharedException {
public:
    explicit UnexpectedDisconnectException(const std::string& reason);
};

}    // namespace Network

namespace Network::Connection {

ENUM(RequestState, std::int32_t, None, InQueue, Running, Completed, Error)

/// One exchange with the server. Sent twice, it keeps the latest id and time.
class RequestBase : public Object {
public:
    std::int32_t ClientRequestId = 0;
    DateTime RunningTime;

    /// The message to send under this id.
    virtual Ref<Shared::Messages::BaseMessage> ToBaseMessage(std::int32_t requestId) = 0;
    virtual std::string Name() const;    // for the connection's log lines
    virtual std::string ToString() const { return Name(); }

    RequestState State() const { return _state; }
    bool IsCompleted() const { return _state == RequestState::Completed || _state == RequestState::Error; }
    const std::exception_ptr& Failure() const { return _failure; }

    void Start() { _state = RequestState::Running; }
    void Succeed() { _state = RequestState::Completed; }
    void Fail(std::exception_ptr failure);

private:
    RequestState _state = RequestState::None;
    std::exception_ptr _failure;
};

/// A message that a module has built. The id is written into that very message.
class CommonTask final : public RequestBase {
public:
    explicit CommonTask(Ref<Shared::Messages::BaseMessage> message) : _message(std::move(message)) {}

    Ref<Shared::Messages::BaseMessage> ToBaseMessage(std::int32_t requestId) override;
    std::string Name() const override;
    std::string ToString() const override { return _message->ToString(); }

private:
    Ref<Shared::Messages::BaseMessage> _message;
};

/// The login.
class AuthRequest final : public RequestBase {
public:
    using Tokens = List<Ref<Shared::Messages::AuthToken>>;

    AuthRequest(Tokens tokens, Text version) : _tokens(std::move(tokens)), _version(std::move(version)) {}

    Ref<Shared::Messages::BaseMessage> ToBaseMessage(std::int32_t requestId) override;

private:
    Tokens _tokens;
    Text _version;
};

}    // namespace Network::Connection
