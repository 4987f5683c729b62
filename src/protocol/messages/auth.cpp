/*
 * Builds the one-line or per-token texts that describe login and account messages, and lists those
 * messages as records. The login answer and the account deletion answer both go through Describe,
 * which copes with a player or component that is absent.
 */
#include "protocol/messages/auth.h"

#include "engine/core/log.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"

namespace Shared::Messages {
namespace {

/// Who has logged in; parts that did not come are left blank.
std::string Describe(const Ref<Models::PlayerSharedModel>& player) {
    // The player is tested before each lookup, and the results are tested again below, because a
    // player may come without one of these components.
    const auto info = player ? player->GetComponent<Models::PlayerSharedInfo>() : nullptr;
    const auto state = player ? player->GetComponent<Models::PlayerSharedState>() : nullptr;
    // A missing rating gives an empty text rather than 0, so it cannot be mistaken for a real
    // rating of 0.
    return Engine::Join("AuthMessageResponse: nick: ", info ? info->Nick : Text(),
                        " PID: ", player ? player->PlayerId : Text(),
                        " Login State: ", state ? EnumName(state->LogicState) : "",
                        " Rating: ", info ? std::to_string(info->Rating) : "");
}

}    // namespace

std::string AuthMessageRequest::ToString() const {
    std::string text;
    // An absent list counts as empty and gives an empty text. Each token adds a line with its
    // platform and type; AuthTokenId is left out.
    for (const Ref<AuthToken>& token : AuthTokens.OrEmpty())
        text += Engine::Join(token->Platform, "-", token->AuthTokenType, "\n");
    return text;
}

std::string AuthMessageResponse::ToString() const { return Engine::Join(Describe(Player), " Reason: ", FailReason); }

// Shares the login's description, so this text also begins with "AuthMessageResponse:".
std::string WipePlayerResponse::ToString() const { return Describe(Player); }

}    // namespace Shared::Messages

using namespace Shared::Messages;
RECORDS((AuthToken), (AuthMessageRequest, BaseRequest), (AuthMessageResponse, BaseResponse),
        (SendClientInfoRequest, BaseRequest), (SendClientInfoResponse, BaseResponse),
        (SetPlayerSourceRequest, BaseRequest), (SetPlayerSourceResponse, BaseResponse),
        (WipePlayerRequest, BaseRequest), (WipePlayerResponse, BaseResponse), (VersionInfo), (VersionList),
        (GetPlayerTokensRequest, BaseRequest), (GetPlayerTokensResponse, BaseResponse),
        (HandleLoginRequest, BaseRequest))
