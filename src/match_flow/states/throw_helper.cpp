/*
 * Judges a recorded throw: the first one of a frame by the pins left standing, a later one by what
 * the thrower's previous throw in that frame left behind.
 */
#include "match_flow/states/throw_helper.h"

#include "match_rules/records/match_module_helper.h"
#include "match_rules/records/player_frame_data.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/replay_turn_data.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace Game::ThrowHelper {

ThrowResult GetReplayResult(const ReplayTurnData& replay, const PlayerFrameData& frame,
                            const Map<Text, std::vector<FrameInfo>>& matchFrames) {
    using namespace Kesh::Match::MatchModuleHelper;
    const auto standing = replay.GetEndPinsUpIndices();
    const auto first = [&] { return GetResultForFirstThrowInFrame(standing, replay.PinLayout); };
    if (frame.Throw == 1) return first();

    // Frame counts from 1, so frame 3 reads element 2 and needs at least three entries; a thrower
    // with fewer, or with none, ends in None.
    for (const auto& entry : matchFrames.OrEmpty()) {
        if (entry.Key != frame.PlayerID || frame.Frame > std::ssize(entry.Value)) continue;
        const ThrowResult previous = entry.Value[frame.Frame - 1].GetLastThrowResult();
        if (previous == ThrowResult::None) return ThrowResult::None;
        // These results leave pins standing, so the throw goes on at the same rack. After other
        // results, None aside, it is judged like a first throw.
        const bool isSameRack =
            previous == ThrowResult::Split || previous == ThrowResult::Miss || previous == ThrowResult::AnyPin;
        return isSameRack ? GetResultForSecondThrowInFrame(replay.GetStartPinsUnIndices(), standing, previous)
                          : first();
    }
    return ThrowResult::None;
}

}    // namespace Game::ThrowHelper
