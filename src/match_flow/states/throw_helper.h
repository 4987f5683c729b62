#pragma once

#include "engine/core/map.h"
#include "match_rules/records/frame_info.h"

namespace Shared::Messages::Models {
struct PlayerFrameData;
struct ReplayTurnData;
}    // namespace Shared::Messages::Models

namespace Game::ThrowHelper {

/// How a recorded throw is judged, from the frames before it.
Shared::Messages::ThrowResult GetReplayResult(
    const Shared::Messages::Models::ReplayTurnData& replay, const Shared::Messages::Models::PlayerFrameData& frame,
    const Map<Text, std::vector<Shared::Messages::Models::FrameInfo>>& matchFrames);

}    // namespace Game::ThrowHelper
