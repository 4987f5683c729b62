#pragma once

#include <string>

#include "engine/core/describe.h"

namespace Shared::Messages::Configs {
struct Bot;
struct FallbackMatchData;
}    // namespace Shared::Messages::Configs
namespace Shared::Messages::Models {
struct IPlayerSharedComponent;
}

namespace Shared::Messages {

namespace Constants {
inline constexpr std::int32_t DEFAULT_REQUEST_ID = -1;    // of a request that has not been sent
}

// Up to 4 the client says it of itself; the others come from the server.
ENUM(ErrorType, std::int32_t, Ok = 0, UnknownException = 1, Error = 2, Disconnected = 3, NoConnection = 4,
     AuthenticationError = 10000, AuthenticationErrorInvalidVersion = 10001,
     AuthenticationErrorNeedUpdateVersion = 10002, MetagameException = 20000, NotEnoughUpgradeCards = 20001,
     NotEnoughUpgradeSilver = 20002, NotEnoughUpgradeGold = 20003, FullyUpgraded = 20004, PresetNotFound = 20005,
     PresetIsInvalid = 20006, EntityExpired = 20007, NotEnoughResources = 20008, BadConfig = 20009,
     EntityNotFound = 20010, PlayerNameTooShort = 20011, PlayerNameTooLong = 20012, PlayerNameInvalidSymbols = 20013,
     PlayerNameFoulWord = 20014, MatchException = 30000, ChestNotOpened = 31002)

struct BaseError : Record {
    FIELDS((Message, Text), (Type, ErrorType))
    static constexpr Engine::OtherKey OtherKey{"Type", "_Type"};
};

namespace Testing {

/// What the server needs to repeat a login or the start of a match; the client only carries it.
struct BaseReproduceContext : Record {
    FIELDS((Seed, std::int32_t))

protected:
    BaseReproduceContext() = default;
};
struct StartMatchReproduceContext : BaseReproduceContext {
    FIELDS((ReplayId, Text), (replayBot, Ref<Configs::Bot>), (fallbackMatchData, Ref<Configs::FallbackMatchData>))
};
struct AuthorizationReproduceContext : BaseReproduceContext {
    FIELDS_LAST((AbTestGroup, std::int32_t))
};

}    // namespace Testing

/// The envelope of every message. Each kind has its key in message_kinds.cpp.
struct BaseMessage : Record {
    FIELDS((RequestId, std::int32_t),    // pairs an answer with its request; negative when the server speaks first
           (Hash, Text), (Error, Ref<BaseError>), (ReproduceContext, Ref<Testing::BaseReproduceContext>))

    virtual std::string ToString() const;    // for log lines

protected:
    explicit BaseMessage(std::int32_t requestId) { RequestId = requestId; }
};

struct BaseRequest : BaseMessage {
protected:
    BaseRequest() : BaseMessage(Constants::DEFAULT_REQUEST_ID) {}
};

/// An answer or a push. One that arrives without a request id has 0.
struct BaseResponse : BaseMessage {
protected:
    BaseResponse() : BaseMessage(0) {}
};

template <class Response>
Ref<Response> Answer(std::int32_t requestId) {
    Ref<Response> response = Make<Response>();
    response->RequestId = requestId;
    return response;
}

/// An answer that carries nothing but an error.
struct ErrorResponse : BaseResponse {
    std::string ToString() const override;
};

/// Marks requests that only developers send.
struct ICheatRequest {};

/// An answer that replaces components of the player's model, unless it carries an error.
struct IResponseWithComponentsDelta {
    virtual const List<Ref<Models::IPlayerSharedComponent>>& GetChangedComponents() const = 0;

protected:
    ~IResponseWithComponentsDelta() = default;
};
/// Base of nearly all such answers.
struct DeltaResponse : BaseResponse, IResponseWithComponentsDelta {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))

    const List<Ref<Models::IPlayerSharedComponent>>& GetChangedComponents() const final { return ChangedComponents; }

protected:
    DeltaResponse() = default;
};

ENUM(MessageCategory, std::int32_t, None, Meta, Match, Auth)
MessageCategory CategoryOf(const BaseMessage& message);

}    // namespace Shared::Messages
