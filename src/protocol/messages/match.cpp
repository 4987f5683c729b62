/*
 * Gives the match search messages their short texts and lists the match messages as records.
 */
#include "protocol/messages/match.h"

#include "engine/core/log.h"

namespace Shared::Messages {

std::string StartMatchRequest::ToString() const { return Engine::Join(WithBots ? "True" : "False", ":", ControlType); }

// Appends the room to the base text: type 3 and uid "abc" add "[3:abc]".
std::string StartMatchResponse::ToString() const {
    return Engine::Join(BaseMessage::ToString(), "[", RoomTypeId, ":", RoomUid, "]");
}

}    // namespace Shared::Messages

using namespace Shared::Messages;
// AddPlayerTurnRequest has no answer type of its own; a played turn is answered with
// MatchSyncResponse.
RECORDS((StartMatchRequest, BaseRequest), (StartMatchResponse, BaseResponse), (MatchSyncRequest, BaseRequest),
        (MatchSyncResponse, BaseResponse), (AddPlayerTurnRequest, BaseRequest), (OpponentReplayRequest, BaseRequest),
        (OpponentReplayResponse, BaseResponse), (LeaveMatchRequest, BaseRequest), (LeaveMatchResponse, BaseResponse),
        (ViewRoomRequest, BaseRequest), (ViewRoomResponse, BaseResponse))
