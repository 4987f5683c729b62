/*
 * Keeps the balls of one frame in three slots and sums or searches them. A slot of type None is
 * empty, and since slots fill from the front, the first empty one ends the list. Balls must be
 * added in the order they were thrown.
 */
#include "match_rules/records/frame_info.h"

#include <algorithm>

namespace Shared::Messages::Models {

using ThrowScoreType = ThrowInfo::ThrowScoreType;

bool FrameInfo::IsValid() const {
    const ThrowInfo& first = Throws.front();
    return first.Type != ThrowScoreType::None && first.Score != INVALID_SCORE && first.Result != ThrowResult::None;
}

// Bonus balls count too: a strike followed by 7 and 2 gives 19, where FrameScore gives 10. Empty
// slots hold -1 and must be skipped.
int32_t FrameInfo::FullScore() const {
    int32_t sum = 0;
    for (const ThrowInfo& ball : Throws) {
        if (ball.Score != INVALID_SCORE) sum += ball.Score;
    }
    return sum;
}

int32_t FrameInfo::FrameScore() const {
    int32_t sum = 0;
    for (const ThrowInfo& ball : Throws) {
        if (ball.Type == ThrowScoreType::CurrentFrame) sum += ball.Score;
    }
    return sum;
}

void FrameInfo::AddThrowScore(int32_t score, ThrowScoreType type, ThrowResult result) {
    const auto free = std::find_if(Throws.begin(), Throws.end(),
                                   [](const ThrowInfo& ball) { return ball.Type == ThrowScoreType::None; });
    if (free != Throws.end()) *free = {score, type, result};
}

ThrowResult FrameInfo::GetThrowResult(int32_t throwNumber) const {
    return throwNumber < 1 || throwNumber > MAX_THROW_SCORE_COUNT ? ThrowResult::None : Throws[throwNumber - 1].Result;
}

ThrowInfo FrameInfo::GetLastThrowInfo() const {
    // Starts from a score of 0, not the -1 of an empty slot, so a caller can use it without a
    // check.
    ThrowInfo last{0, ThrowScoreType::None, ThrowResult::None};
    for (const ThrowInfo& ball : Throws) {
        if (ball.Type == ThrowScoreType::None) break;
        last = ball;
    }
    return last;
}

ThrowInfo FrameInfo::CalculateThrowInfoDelta(const FrameInfo& previous) const {
    for (std::size_t i = 0; i < Throws.size(); ++i) {
        // An empty slot holds -1, so even a new ball with 0 pins counts as more.
        if (Throws[i].Score > previous.Throws[i].Score) return Throws[i];
    }
    return {};
}

void FrameInfo::CloneStatesFrom(const FrameInfo& other) {
    IsClosed = other.IsClosed;
    IsCompleted = other.IsCompleted;
}

}    // namespace Shared::Messages::Models
