/*
 * Scores a frame by following the links from its first ball. Score works from up to three balls
 * and keeps nothing; UpdateFrameState stores its result, while the other queries compute theirs
 * afresh and leave the stored state alone. SetupThrow reads that stored state, so the frame must
 * be updated after one ball before the next is set up.
 */
#include "match_rules/records/frame_data.h"

#include <limits>

#include "match_rules/records/constants.h"
#include "match_rules/records/match_module_helper.h"

namespace Shared::Messages::Models {

namespace {

using ThrowScoreType = ThrowInfo::ThrowScoreType;

ThrowResult FirstBallResult(const ThrowData& ball) {
    return Kesh::Match::MatchModuleHelper::GetResultForFirstThrowInFrame(ball.EndPinsUp, ball.PinLayout);
}
ThrowResult SecondBallResult(const ThrowData& ball, ThrowResult previous) {
    return Kesh::Match::MatchModuleHelper::GetResultForSecondThrowInFrame(ball.StartPinsUp, ball.EndPinsUp, previous);
}

/// The score of a frame whose balls are these, bonus balls included; later ones may be missing.
FrameInfo Score(const ThrowData& first, const ThrowData* second, const ThrowData* third) {
    FrameInfo frame;
    const ThrowResult firstResult = FirstBallResult(first);
    frame.AddThrowScore(first.GetScore(), ThrowScoreType::CurrentFrame, firstResult);

    // A strike closes the frame at once, but its score stays open until two more balls are known.
    if (firstResult == ThrowResult::Strike) {
        frame.IsClosed = true;
        if (!second) return frame;
        const ThrowResult secondResult = FirstBallResult(*second);
        frame.AddThrowScore(second->GetScore(), ThrowScoreType::ExtraFromNextOneFrame, secondResult);

        // After a second strike the third ball meets a new rack and is judged as a first ball.
        // Otherwise it plays on what the second left: 10, 7, 2 judges the 2 against three standing
        // pins, and the frame counts 19.
        if (!third) return frame;
        if (secondResult == ThrowResult::Strike)
            frame.AddThrowScore(third->GetScore(), ThrowScoreType::ExtraFromNextSecondFrame, FirstBallResult(*third));
        else
            frame.AddThrowScore(third->GetScore(), ThrowScoreType::ExtraFromNextOneFrame,
                                SecondBallResult(*third, secondResult));
        frame.IsCompleted = true;
        return frame;
    }

    if (!second) return frame;
    const ThrowResult secondResult = SecondBallResult(*second, firstResult);
    frame.AddThrowScore(second->GetScore(), ThrowScoreType::CurrentFrame, secondResult);
    frame.IsClosed = true;

    const bool isSpare = secondResult == ThrowResult::Spare || secondResult == ThrowResult::SpareAfterSplit;
    if (isSpare && third)
        frame.AddThrowScore(third->GetScore(), ThrowScoreType::ExtraFromNextOneFrame, FirstBallResult(*third));
    // An open frame such as 6 and 3 is final at once, and a third ball passed in is ignored. A
    // spare of 6 and 4 waits for it: a 5 makes 15.
    frame.IsCompleted = !isSpare || third;
    return frame;
}

}    // namespace

void FrameData::SetupThrow(ThrowData& ball) const {
    if (StartThrow == &ball) {
        ball.StartPinsUp = Constants::AllPinsUpIndices;
        return;
    }
    // Any ball but the frame's first needs its link to the previous one here.
    const List<int32_t>& standing = ball.Previous->EndPinsUp;
    const bool isCleared = standing.Has() && standing.IsBlank();
    // Bonus balls in frame 3 get a new rack only when the last one was cleared. After a strike and
    // a 7, the next ball starts with the three pins left.
    ball.StartPinsUp = IsClosed() && isCleared ? Constants::AllPinsUpIndices : standing;
}

bool FrameData::IsStrike() const { return StartThrow->GetScore() == Constants::PIN_COUNT; }

int32_t FrameData::GetThrowIndex(int32_t throwNumber) const {
    // The links run across frames: after a strike in frame 1, ball 2 is the first ball of frame 2.
    const ThrowData* second = StartThrow->Next.Get();
    const ThrowData* third = second ? second->Next.Get() : nullptr;
    if (throwNumber == 2 && second) return second->ThrowIndex;
    if (throwNumber == 3 && third) return third->ThrowIndex;
    return StartThrow->ThrowIndex;
}

int32_t FrameData::GetCloseThrowIndex() const { return GetThrowIndex(IsStrike() ? 1 : 2); }

bool FrameData::IsClosedOnThrow(int32_t throwNumber) const {
    if (throwNumber == 1) return IsStrike();
    return throwNumber == 2 && StartThrow->Next;
}

bool FrameData::IsCompletedOnThrow(int32_t throwNumber) const {
    if (throwNumber == 3) return true;
    if (throwNumber != 2 || IsStrike() || !StartThrow->Next) return false;
    // Two balls end the frame only without a spare: 6 and 3 make 9 and end it, 6 and 4 make 10 and
    // earn a bonus ball.
    return StartThrow->GetScore() + StartThrow->Next->GetScore() < Constants::PIN_COUNT;
}

// With the highest limit all linked balls count, thrown or not, so update before linking a ball
// that still waits.
void FrameData::UpdateFrameState() { _info = GetFrameInfoTillThrowIndex(std::numeric_limits<int32_t>::max()); }

FrameInfo FrameData::GetFrameInfoTillThrowIndex(int32_t throwIndex) const {
    const auto seen = [&](const ThrowData* ball) { return ball && ball->ThrowIndex <= throwIndex ? ball : nullptr; };
    if (!seen(StartThrow.Get())) return {};

    const ThrowData* second = seen(StartThrow->Next.Get());
    return Score(*StartThrow, second, second ? seen(second->Next.Get()) : nullptr);
}

// Leaving out the later balls keeps the bonus away: a spare of 6 and 4 comes back as 10, closed
// but not completed.
FrameInfo FrameData::GetFrameInfoTillClose() const {
    const bool isStrike = FirstBallResult(*StartThrow) == ThrowResult::Strike;
    return Score(*StartThrow, isStrike ? nullptr : StartThrow->Next.Get(), nullptr);
}

}    // namespace Shared::Messages::Models
