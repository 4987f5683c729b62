/*
 * Describes a finished match by room and outcome, and lists its records.
 */
#include "protocol/messages/match_completed.h"

#include "engine/core/log.h"

namespace Shared::Messages {

// A win in room type 3 with uid "abc" adds "[3:abc][Win]".
std::string MatchCompleted::ToString() const {
    return Engine::Join(BaseMessage::ToString(), "[", RoomTypeId, ":", RoomUid, "][", State, "]");
}

}    // namespace Shared::Messages

using namespace Shared::Messages;
RECORDS((LeagueChanges), (MatchCompleted, BaseResponse))
