/*
 * Runs the score sheet of one player. The list of balls is the record, and the frames are derived
 * from it. In play, the last ball waits to be thrown; SetThrowPinsUpAndProceedGame fills it in,
 * rescores the frames and then either ends the match or appends the next waiting ball. After
 * reading or syncing, RecreateData replays the list to rebuild links and frames. Queries up to a
 * given turn first translate frame and ball number into an index in the list.
 */
#include "match_rules/records/match_data.h"

#include <algorithm>
#include <limits>

#include "engine/math/whole.h"
#include "match_rules/records/constants.h"

namespace Shared::Messages::Models {

void MatchData::AfterRead() {
    constexpr std::size_t MostThrows = 7;    // two, two and three
    if (Throws.Count() > MostThrows) throw Error("a match has no more than seven balls");
    RecreateData();
}

Ref<MatchData> MatchData::Create() {
    auto created = Make<MatchData>();
    // A new match already holds its first waiting ball, which starts on a full rack.
    const auto first = ThrowData::Create(nullptr);
    created->Throws.Add(first);
    created->Frames.emplace_back(first).SetupThrow(*first);
    return created;
}

void MatchData::SetThrowPinsUpAndProceedGame(const List<int32_t>& pinsUp, int32_t throwIndex, bool isPerfectThrow,
                                             const Text& selectedBall, const Text& pinLayout) {
    // Only the last ball can be filled in: with three balls in the list, just index 2 passes, and
    // a call for another ball changes nothing. The sum is done in a wider type so that the largest
    // index can't overflow.
    if (std::ssize(Throws.Items()) != std::ptrdiff_t{throwIndex} + 1) return;

    ThrowData& ball = *GetLastThrow();
    ball.SetEndPinsUp(pinsUp);
    ball.IsPerfect = isPerfectThrow;
    ball.SelectedBall = selectedBall;
    ball.PinLayout = pinLayout;
    // Comes last, since scoring reads the pins and the layout set above.
    ProceedGame();
}

void MatchData::ProceedGame() {
    // Must run before the next ball is linked, or the waiting ball would be scored as well.
    UpdateFrameStates();
    const FrameData& frame = GetLastFrame();
    const bool isLastFrame = std::ssize(Frames) == Constants::FRAME_COUNT;
    // Closed isn't enough in frame 3: a 6 and 4 closes it, but one more ball is due before the
    // match ends.
    if (frame.IsClosed() && isLastFrame && frame.IsCompleted()) {
        IsCompleted = true;
        return;
    }

    const auto next = ThrowData::Create(GetLastThrow());
    if (frame.IsClosed() && !isLastFrame) Frames.emplace_back(next);
    // Fetched again, because adding a frame may move the vector's contents and leave the reference
    // above dangling. In frame 3 no frame is added, so bonus balls are set up by frame 3 itself.
    GetLastFrame().SetupThrow(*next);
    Throws.Add(next);
}

void MatchData::UpdateFrameStates() {
    for (FrameData& frame : Frames) frame.UpdateFrameState();
}

void MatchData::SetThrowFamePoints(int32_t famePoints, int32_t throwIndex) {
    if (throwIndex >= 0 && throwIndex < std::ssize(Throws.Items())) Throws[throwIndex]->FamePoints = famePoints;
}

void MatchData::Sync(const MatchData& syncData) {
    IsCompleted = syncData.IsCompleted;
    // Taken before the loop, which lengthens our list. When ours is the longer one, the extra
    // balls stay, and the frames are rebuilt only if a shared ball has changed.
    bool hasChanged = Throws.Count() <= syncData.Throws.Count();
    for (std::size_t i = 0; i < syncData.Throws.Count(); ++i) {
        const ThrowData& theirs = *syncData.Throws[i];
        if (i == Throws.Count()) Throws.Add(Make<ThrowData>());

        ThrowData& ours = *Throws[i];
        // A late answer still waits for a ball that has been thrown here meanwhile.
        const bool isLate = ours.IsThrowClosed && !theirs.IsThrowClosed;
        if (isLate || ours.IsEqual(theirs)) continue;

        ours.Sync(theirs);
        hasChanged = true;
    }
    if (hasChanged) RecreateData();
}

void MatchData::RecreateData() {
    Frames.clear();
    // Old links would let the replay below score balls it hasn't reached yet.
    for (const auto& ball : Throws) ball->BreakLinks();
    if (Throws.IsBlank()) return;

    Throws[0]->LinkThrow(nullptr);
    Frames.emplace_back(Throws[0]);
    for (std::size_t i = 1; i < Throws.Count(); ++i) {
        // Ball i is linked only after this scoring, so the balls before it decide where it
        // belongs. With 10, 7, 2 the second ball finds frame 1 closed and opens frame 2; the third
        // finds frame 2 still open and stays in it.
        UpdateFrameStates();
        if (GetLastFrame().IsClosed() && std::ssize(Frames) < Constants::FRAME_COUNT) Frames.emplace_back(Throws[i]);
        Throws[i]->LinkThrow(Throws[i - 1]);
    }
    // As in a match that is played: the frames count a ball once it has been thrown.
    if (GetLastThrow()->IsThrowClosed) UpdateFrameStates();
}

// The list must hold at least one ball.
Ref<ThrowData> MatchData::GetLastThrow() const { return Throws[Throws.Count() - 1]; }

const FrameData& MatchData::GetLastFrame() const {
    if (Frames.empty()) Engine::ThrowOutOfRange(0, 0);
    return Frames.back();
}

// The pins that the last ball starts with, not those it leaves.
const List<int32_t>& MatchData::GetLastThrowPinsUp() const { return GetLastThrow()->StartPinsUp; }

const Text& MatchData::GetLastThrowPinLayout() const { return GetLastThrow()->PinLayout; }

List<int32_t> MatchData::GetThrowPinsUp(int32_t throwIndex) const {
    const bool isLast = std::ssize(Throws.Items()) == std::ptrdiff_t{throwIndex} + 1;
    return isLast ? GetLastThrowPinsUp() : List<int32_t>::Empty();
}

List<Text> MatchData::GetPlayedBalls() const {
    auto balls = List<Text>::Empty();
    for (const auto& ball : Throws) balls.Add(ball->SelectedBall);
    return balls;
}

// Frame numbers start at 1. The pointer holds only until the frames are changed or rebuilt.
const FrameData* MatchData::FindFrame(int32_t frameNumber) const {
    return frameNumber >= 1 && frameNumber <= std::ssize(Frames) ? &Frames[frameNumber - 1] : nullptr;
}

int32_t MatchData::GetThrowIndex(int32_t frameNumber, int32_t throwNumber) const {
    const FrameData* frame = FindFrame(frameNumber);
    // A frame that doesn't exist gives 0, which is also the index of the first ball, so callers
    // can't tell the two apart.
    return frame ? frame->GetThrowIndex(throwNumber) : 0;
}

bool MatchData::IsFrameClosedFor(int32_t frameNumber, int32_t throwNumber) const {
    // Frame 3 ends together with the match, as its bonus balls belong to it.
    if (frameNumber == Constants::FRAME_COUNT) return IsMatchCompletedFor(frameNumber, throwNumber);
    const FrameData* frame = FindFrame(frameNumber);
    return frame && frame->IsClosedOnThrow(throwNumber);
}

bool MatchData::IsMatchCompletedFor(int32_t frameNumber, int32_t throwNumber) const {
    const FrameData* frame = frameNumber == Constants::FRAME_COUNT ? FindFrame(frameNumber) : nullptr;
    return frame && frame->IsCompletedOnThrow(throwNumber);
}

int32_t MatchData::GetScore() const {
    int32_t score = 0;
    for (const FrameData& frame : Frames) {
        // A bonus ball counts in more than one frame: 10, 7, 2 gives 19 for frame 1 and 9 for
        // frame 2, 28 in all.
        if (frame.Info().IsValid()) score += frame.Info().FullScore();
    }
    return score;
}

int32_t MatchData::GetFamePoints() const { return GetFamePointsTillThrowIndex(std::numeric_limits<int32_t>::max()); }

int32_t MatchData::GetFamePointsTillThrowIndex(int32_t throwIndex) const {
    // Summed in 64 bits, so that the additions can't overflow before the conversion. A negative
    // index gives 0.
    int64_t points = 0;
    for (std::ptrdiff_t i = 0; i < std::ssize(Throws.Items()) && i <= throwIndex; ++i) points += Throws[i]->FamePoints;
    return ToWhole<int32_t>(static_cast<double>(points));
}

int32_t MatchData::GetFamePointsTill(int32_t frameNumber) const {
    const FrameData* frame = FindFrame(frameNumber);
    if (!frame) return 0;
    // In the earlier frames the sum stops at the frame's own last ball; bonus balls thrown in
    // later frames are left out.
    return frameNumber == Constants::FRAME_COUNT ? GetFamePoints()
                                                 : GetFamePointsTillThrowIndex(frame->GetCloseThrowIndex());
}

int32_t MatchData::GetFamePointsTill(int32_t frameNumber, int32_t throwNumber) const {
    return GetFamePointsTillThrowIndex(GetThrowIndex(frameNumber, throwNumber));
}

// Counts the full racks met so far, the given ball included: after a strike in frame 1, the first
// ball of frame 2 gives 2.
int32_t MatchData::GetThrowCountWithAllStartPinsUpFor(int32_t frameNumber, int32_t throwNumber) const {
    const int32_t last = GetThrowIndex(frameNumber, throwNumber);
    return std::count_if(Throws.begin(), Throws.end(), [&](const Ref<ThrowData>& ball) {
        return ball->ThrowIndex <= last && ball->StartPinsUp.Count() == Constants::PIN_COUNT;
    });
}

std::vector<FrameInfo> MatchData::GetFrameInfo() const {
    std::vector<FrameInfo> infos;
    for (const FrameData& frame : Frames) infos.push_back(frame.Info());
    return infos;
}

std::vector<FrameInfo> MatchData::GetFrameInfoTillThrowIndex(int32_t throwIndex) const {
    std::vector<FrameInfo> infos;
    // Frames begun after the index stay in the result as empty entries, so its length doesn't
    // depend on the index.
    for (const FrameData& frame : Frames) infos.push_back(frame.GetFrameInfoTillThrowIndex(throwIndex));
    return infos;
}

std::vector<FrameInfo> MatchData::GetFrameInfoTill(int32_t frameNumber, int32_t throwNumber) const {
    return GetFrameInfoTillThrowIndex(GetThrowIndex(frameNumber, throwNumber));
}

std::vector<FrameInfo> MatchData::GetFrameInfoTill(int32_t frameNumber) const {
    const FrameData* frame = FindFrame(frameNumber);
    if (!frame) return {};
    if (frameNumber == Constants::FRAME_COUNT) return GetFrameInfo();

    // The number of own balls serves as the number of the closing ball. A strike has one, so the
    // balls of the next frame stay out; a spare or an open frame has two.
    const FrameInfo ownBalls = frame->GetFrameInfoTillClose();
    return GetFrameInfoTill(frameNumber, std::count_if(ownBalls.Throws.begin(), ownBalls.Throws.end(), [](auto& ball) {
                                return ball.Type == ThrowInfo::ThrowScoreType::CurrentFrame;
                            }));
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((MatchData))
