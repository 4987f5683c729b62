/*
 * Gives the player state and nickname messages their texts and lists the profile messages as
 * records.
 */
#include "protocol/messages/profile.h"

#include "engine/core/log.h"
#include "match_rules/records/player_components.h"

namespace Shared::Messages {

std::string PlayerStateResponse::ToString() const {
    return Engine::Join(BaseMessage::ToString(), "[State:", LogicState, "]");
}

// An absent part becomes empty while the dash stays: a request with only the nick "Bob" gives
// "Bob-".
std::string NickAvatarRequest::ToString() const { return Nick.OrEmpty() + "-" + Avatar.OrEmpty(); }

std::string NickAvatarResponse::ToString() const { return Engine::Join(Command, "-", Nick, "-", Avatar); }

}    // namespace Shared::Messages

using namespace Shared::Messages;
RECORDS((PlayerStateRequest, BaseRequest), (PlayerStateResponse, BaseResponse), (PlayerAttributesRequest, BaseRequest),
        (PlayerAttributesResponse, BaseResponse), (NickAvatarRequest, BaseRequest), (NickAvatarResponse, DeltaResponse))
