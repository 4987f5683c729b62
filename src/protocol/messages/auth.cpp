#include "protocol/messages/auth.h"

#include "engine/core/log.h"

namespace Shared::Messages {

std::string AuthMessageRequest::ToString() const {
    std::string text;
    for (const Ref<AuthToken>& token : AuthTokens.OrEmpty())
        text += Engine::Join(token->Platform, "-", token->AuthTokenType, "\n");
    return text;
}

std::string AuthMessageResponse::ToString() const { return BaseMessage::ToString(); }
std::string WipePlayerResponse::ToString() const { return BaseMessage::ToString(); }

}    // namespace Shared::Messages

using namespace Shared::Messages;
RECORDS((AuthToken), (AuthMessageRequest, BaseRequest), (AuthMessageResponse, BaseResponse),
        (SendClientInfoRequest, BaseRequest), (SendClientInfoResponse, BaseResponse),
        (SetPlayerSourceRequest, BaseRequest), (SetPlayerSourceResponse, BaseResponse),
        (WipePlayerRequest, BaseRequest), (WipePlayerResponse, BaseResponse), (VersionInfo), (VersionList),
        (GetPlayerTokensRequest, BaseRequest), (GetPlayerTokensResponse, BaseResponse),
        (HandleLoginRequest, BaseRequest))
