#include "model/configs/match/replay_selection.h"

#include <algorithm>

#include "model/configs/find.h"

namespace Shared::Messages::Configs {

Ref<ScoreSegment> ReplayGameOptions::FindSegment(int32_t score) const {
    const auto distance = [&](const Ref<ScoreSegment>& segment) {
        return std::max({segment->MinValue - score, score - segment->MaxValue, 0});
    };
    const auto nearest = std::ranges::min_element(ScoreSegments, {}, distance);
    return nearest == ScoreSegments.end() ? nullptr : *nearest;
}

Ref<ReplayControlInterval> ReplayControlOptions::Get(int32_t roomId, float winRate, const Text& rfmSegment) const {
    auto segment = FindRow(SegmentedControls, &SegementedControlOption::RFMSegment, rfmSegment);
    if (!segment) segment = FindRow(SegmentedControls, &SegementedControlOption::RFMSegment, DefaultRfmName);
    if (!segment) return nullptr;

    const auto room = FindRow(segment->RoomOptions, &RoomReplayControlEntity::RoomId, roomId);
    if (!room) return nullptr;

    for (const auto& interval : SortedBy(room->ControlIntervals, &ReplayControlInterval::Order)) {
        if (float(interval->WinRateMin) <= winRate && winRate <= float(interval->WinRateMax)) return interval;
    }
    return nullptr;
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((ScoreSegment), (Bot), (FallbackMatchData), (FallbackReplaysOptions), (ReplayGameOptions, BaseConfig),
        (ReplayControlInterval), (RoomReplayControlEntity), (SegementedControlOption),
        (ReplayControlOptions, BaseConfig))
