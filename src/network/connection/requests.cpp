#include "network/connection/requests.h"

#include "engine/core/type_name.h"

using namespace Shared::Messages;

namespace Network {

SharedException::SharedException(ErrorType error, std::int32_t rid) : SharedException(error, EnumName(error), rid) {}
SharedException::SharedException(ErrorType error, const std::string& message, std::int32_t rid)
    : Engine::Error(message), Error(error), Rid(rid) {}
SharedException::SharedException(const BaseError& error, std::int32_t rid)
    : SharedException(error.Type, error.Message.OrEmpty(), rid) {}

UnexpectedDisconnectException::UnexpectedDisconnectException(const std::string& reason)
    : SharedException(ErrorType::Disconnected, reason, 0) {}

}    // namespace Network

namespace Network::Connection {

std::string RequestBase::Name() const { return ShortTypeName(typeid(*this)); }

void RequestBase::Fail(std::exception_ptr failure) {
    _failure = std::move(failure);
    _state = RequestState::Error;
}

Ref<BaseMessage> CommonTask::ToBaseMessage(std::int32_t requestId) {
    _message->RequestId = requestId;
    return _message;
}

std::string CommonTask::Name() const { return ShortTypeName(typeid(*_message)); }

Ref<BaseMessage> AuthRequest::ToBaseMessage(std::int32_t requestId) {
    auto message = Make<AuthMessageRequest>();
    message->RequestId = requestId;
    message->AuthTokens = _tokens;
    message->Version = _version;
    return message;
}

}    // namespace Network::Connection
