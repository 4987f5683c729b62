#pragma once

#include "foundation/state/bind_type.h"

namespace Shared::Messages {
struct MatchCompleted;
}

namespace Client {

/// What is remembered of the last match against another player.
struct LastMatchData {
    std::int32_t LastPlayedRoomId = 0;
    std::uint64_t ReturnedSilver = 0;    // still to be shown flying back; whoever shows it sets it to 0
    std::int32_t RoomBefore = 0;         // the last that was open when it began, or that has been announced since
    std::int64_t FollowersBefore = -1;
    BindType<Ref<Shared::Messages::MatchCompleted>> LastMatchCompleted;
};

/// Which sponsor's tower the player has come from.
struct LastPVEMatchData : Object {
    std::int32_t FameLvlID = 0;
    Text ActivityID;

    void Setup(std::int32_t fameLvlId, const Text& activityId) {
        FameLvlID = fameLvlId;
        ActivityID = activityId;
    }
    void Clear() { Setup(-1, ""); }
    bool IsEmpty() const { return ActivityID.IsBlank() || FameLvlID == -1; }
};

}    // namespace Client
