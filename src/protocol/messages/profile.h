#pragma once

#include "match_rules/records/player_attributes.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Models {
enum class PlayerLogicState : std::uint8_t;
struct PlayerMatchData;
}    // namespace Shared::Messages::Models

/// Attributes that both sides know by name.
namespace Shared::Messages::DefaultPlayerAttributes {
inline constexpr const char* AB_TEST_GROUP = "AB_TEST_GROUP";
inline constexpr const char* USER_RECOVERED = "USER_RECOVERED";
inline constexpr const char* NO_NEED_RECOVER = "NO_NEED_RECOVER";
inline constexpr const char* AD_WATCH_COUNT = "AD_WATCH_COUNT";
}    // namespace Shared::Messages::DefaultPlayerAttributes

namespace Shared::Messages {

ENUM(Operation, std::int32_t, Get, Set, Delete)

struct PlayerStateRequest : BaseRequest {};
struct PlayerStateResponse : BaseResponse {
    FIELDS((LogicState, Models::PlayerLogicState), (PlayerMatchData, Ref<Models::PlayerMatchData>))
    std::string ToString() const override;
};

/// Changes one or more named attributes. The answer has all that the player has.
struct PlayerAttributesRequest : BaseRequest {
    FIELDS((Command, Operation), (Attributes, Ref<Models::Attributes::PlayerAttributes>))
};
struct PlayerAttributesResponse : BaseResponse {
    FIELDS((Command, Operation), (Attributes, Ref<Models::Attributes::PlayerAttributes>))
};
/// The request that sets one: SetAttribute<BooleanAttribute>("WasWelcomed", true).
template <class Attribute>
Ref<PlayerAttributesRequest> SetAttribute(const char* name, decltype(Attribute::Value) value) {
    const auto attribute = Make<Attribute>();
    attribute->Name = name;
    attribute->Value = std::move(value);
    const auto request = Make<PlayerAttributesRequest>();
    request->Command = Operation::Set;
    request->Attributes = Make<Models::Attributes::PlayerAttributes>();
    request->Attributes->Values.Add(attribute);
    return request;
}

/// An absent name or picture stays as it is.
struct NickAvatarRequest : BaseRequest {
    FIELDS((Command, Operation), (Nick, Text), (Avatar, AtMost<1000, Text>), (Version, Text))
    std::string ToString() const override;
};
struct NickAvatarResponse : DeltaResponse {
    FIELDS((Command, Operation), (Nick, Text), (Avatar, Text))
    std::string ToString() const override;
};

}    // namespace Shared::Messages
