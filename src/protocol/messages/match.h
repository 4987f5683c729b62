#pragma once

#include "match_rules/records/match_meta_data.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Models {
struct PlayerFrameData;
struct PlayerMatchData;
struct ReplayTurnData;
struct ShortPlayerData;
}    // namespace Shared::Messages::Models
namespace Shared::Messages::Rpg {
struct PlayerRpgCharacteristics;
}

namespace Shared::Messages {

/// Looks for an opponent.
struct StartMatchRequest : BaseRequest {
    FIELDS((WithBots, bool), (RoomID, std::int32_t), (ControlType, Models::ControlType))
    std::string ToString() const override;
};
struct StartMatchResponse : BaseResponse {
    FIELDS((RoomUid, Text), (RoomTypeId, std::int32_t),                                  //
           (PlayerMatchData, Ref<Models::PlayerMatchData>), (ReplayUrls, List<Text>),    // no longer read
           (OpponentPlayerData, Ref<Models::ShortPlayerData>),                           //
           (RpgCharacteristics, Ref<Rpg::PlayerRpgCharacteristics>))
    std::string ToString() const override;
};

/// Asks how the match stands; a turn that was played is answered in the same way.
struct MatchSyncRequest : BaseRequest {
    FIELDS((RequestingPlayerId, Text), (ShouldAddOpponentReplays, bool))
};
struct OpponentReplayResponse;
struct MatchSyncResponse : BaseResponse {
    FIELDS((RoomId, std::int32_t), (PlayerMetaData, List<Ref<Models::MatchMetaData>>),    // in the order of turns
           (InitialOpponentReplays, Ref<OpponentReplayResponse>))
    FIELDS_LAST((PlayerFrameData, Ref<Models::PlayerFrameData>),    // the asking player's last turn …
                (PlayerTurnData, List<Text>))                       // … and whose turns there were
};
struct AddPlayerTurnRequest : BaseRequest {
    FIELDS((Data, Ref<Models::ReplayTurnData>))
};

/// Asks for the opponent's recorded turns of a frame, counted from 1.
struct OpponentReplayRequest : BaseRequest {
    FIELDS((RequestingPlayerId, Text), (ReplayFrame, std::int32_t))
};
struct OpponentReplayResponse : BaseResponse {
    FIELDS((PlayerId, Text), (Replays, List<Ref<Models::ReplayTurnData>>))
};

struct LeaveMatchRequest : BaseRequest {};
struct LeaveMatchResponse : BaseResponse {};

/// Rooms that the player has seen. Known to the protocol; this client does not send it.
struct ViewRoomRequest : BaseRequest {
    FIELDS((ViewedRooms, List<std::int32_t>))
    ViewRoomRequest() { StartEmpty(ViewedRooms); }
};
struct ViewRoomResponse : BaseResponse {
    FIELDS((NewRooms, List<std::int32_t>))
    ViewRoomResponse() { StartEmpty(NewRooms); }
};

}    // namespace Shared::Messages
