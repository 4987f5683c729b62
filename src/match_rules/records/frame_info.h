#pragma once

#include <array>

#include "match_rules/records/throw_result.h"

namespace Shared::Messages::Models {

/// One ball as a frame counts it.
struct ThrowInfo {
    enum class ThrowScoreType : int32_t {
        None,                       // an empty slot
        CurrentFrame,               // a ball of the frame itself
        ExtraFromNextOneFrame,      // a bonus ball
        ExtraFromNextSecondFrame    // a bonus ball after a second strike
    };

    int32_t Score = -1;    // pins knocked down; -1 while empty or not thrown
    ThrowScoreType Type = ThrowScoreType::None;
    ThrowResult Result = ThrowResult::None;

    bool operator==(const ThrowInfo&) const = default;
};

/// How a frame stands. A plain value: a copy stays as it was when the frame is scored again.
struct FrameInfo {
    static constexpr int32_t MAX_THROW_SCORE_COUNT = 3;
    static constexpr int32_t INVALID_SCORE = -1;

    bool IsClosed = false;       // the frame's own balls are over; in frame 3 bonus balls may follow
    bool IsCompleted = false;    // the score is final
    std::array<ThrowInfo, MAX_THROW_SCORE_COUNT> Throws;    // filled from the front

    bool IsValid() const;          // a first ball has been thrown
    int32_t FullScore() const;     // own pins and bonus
    int32_t FrameScore() const;    // own pins

    void AddThrowScore(int32_t score, ThrowInfo::ThrowScoreType type, ThrowResult result);    // nothing when full
    ThrowResult GetThrowResult(int32_t throwNumber) const;    // from 1; None when there is no such ball
    ThrowInfo GetLastThrowInfo() const;                       // score 0 when there is none
    ThrowResult GetLastThrowResult() const { return GetLastThrowInfo().Result; }

    /// The first ball that scores more than in the earlier state; an empty slot when none does.
    ThrowInfo CalculateThrowInfoDelta(const FrameInfo& previous) const;
    void CloneStatesFrom(const FrameInfo& other);    // the two flags only

    bool operator==(const FrameInfo&) const = default;
};

}    // namespace Shared::Messages::Models
