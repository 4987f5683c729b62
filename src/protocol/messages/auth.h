#pragma once

#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Models {
struct PlayerSharedModel;
}

namespace Shared::Messages {

ENUM(TokenType, std::uint8_t, Device, Facebook, AppleId, GooglePlayId)

/// One identity under which the player logs in.
struct AuthToken : Record {
    FIELDS((Platform, Text), (AuthTokenId, Within<1, 4096, Text>), (AuthTokenType, TokenType))
};

/// The login, sent on every connect.
struct AuthMessageRequest : BaseRequest {
    FIELDS((AuthTokens, Within<1, 8, List<Ref<AuthToken>>>), (StartReplaySession, bool), (Version, Text))
    std::string ToString() const override;
};
struct AuthMessageResponse : BaseResponse {
    FIELDS((Player, Ref<Models::PlayerSharedModel>), (FailReason, Text))    // a blank reason: the login is accepted
    std::string ToString() const override;
};

/// Facts that the client tells of itself once it is logged in.
struct SendClientInfoRequest : BaseRequest {
    FIELDS((CurrentQuality, Text), (Platform, Text))    // "high"; "android", "ios" or "-"
};
struct SendClientInfoResponse : BaseResponse {};

struct SetPlayerSourceRequest : BaseRequest {
    FIELDS((Source, AtMost<1000, Text>))    // where the installation came from
};
struct SetPlayerSourceResponse : BaseResponse {};

/// Deletes the player's account.
struct WipePlayerRequest : BaseRequest {};
struct WipePlayerResponse : BaseResponse {
    FIELDS((Player, Ref<Models::PlayerSharedModel>))
    std::string ToString() const override;
};

/// The answer to the version lookup, read from JSON.
struct VersionInfo : Record {
    FIELDS((Version, Text))    // numbers with dots: major, minor, build
};
struct VersionList : Record {
    FIELDS((Versions, List<Ref<VersionInfo>>))
};

}    // namespace Shared::Messages

/// Asks for the identities that are linked to the player.
struct GetPlayerTokensRequest : Shared::Messages::BaseRequest {
    FIELDS((Version, Text))
};
struct GetPlayerTokensResponse : Shared::Messages::BaseResponse {
    FIELDS((Tokens, List<Ref<Shared::Messages::AuthToken>>))
};

/// Known to the protocol; this client neither sends nor handles it.
struct HandleLoginRequest : Shared::Messages::BaseRequest {
    FIELDS((ExistingUser, bool))
    HandleLoginRequest() { RequestId = 0; }
};
