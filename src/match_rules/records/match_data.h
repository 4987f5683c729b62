#pragma once

#include <vector>

#include "engine/core/start_empty.h"
#include "match_rules/records/frame_data.h"

namespace Shared::Messages::Models {

/// One player's record of one match. Only the throws travel; the frames follow from them.
/// Frames and balls are numbered from 1, throws indexed from 0 over the whole match. While the match
/// goes on, the last throw is the one that the player makes next.
struct MatchData : Record {
    BY_POSITION FIELDS((Throws, List<Ref<ThrowData>>), (IsCompleted, bool))
    MatchData() { StartEmpty(Throws); }
    void AfterRead();    // refuses more balls than three frames can have

    std::vector<FrameData> Frames;

    static Ref<MatchData> Create();    // before the first throw

    /// Records the outcome of the pending throw and moves on to the next. Any other index changes nothing.
    void SetThrowPinsUpAndProceedGame(const List<int32_t>& pinsUp, int32_t throwIndex, bool isPerfectThrow,
                                      const Text& selectedBall, const Text& pinLayout);
    void SetThrowFamePoints(int32_t famePoints, int32_t throwIndex);
    /// Takes over the server's record. What has been thrown here since then stays.
    void Sync(const MatchData& syncData);
    void RecreateData();    // links and frames, from the throws

    Ref<ThrowData> GetLastThrow() const;
    const FrameData& GetLastFrame() const;
    const List<int32_t>& GetLastThrowPinsUp() const;    // the pins that the player faces now
    const Text& GetLastThrowPinLayout() const;
    List<int32_t> GetThrowPinsUp(int32_t throwIndex) const;    // the same; none for an earlier throw
    List<Text> GetPlayedBalls() const;                         // of all throws, absent for the pending one

    int32_t GetThrowIndex(int32_t frameNumber, int32_t throwNumber) const;    // 0 for an unknown frame
    bool IsFrameClosedFor(int32_t frameNumber, int32_t throwNumber) const;    // the turn passes after that ball
    bool IsMatchCompletedFor(int32_t frameNumber, int32_t throwNumber) const;

    int32_t GetScore() const;
    int32_t GetFamePoints() const;
    int32_t GetFamePointsTillThrowIndex(int32_t throwIndex) const;
    int32_t GetFamePointsTill(int32_t frameNumber) const;    // when that frame closed
    int32_t GetFamePointsTill(int32_t frameNumber, int32_t throwNumber) const;
    int32_t GetThrowCountWithAllStartPinsUpFor(int32_t frameNumber, int32_t throwNumber) const;

    std::vector<FrameInfo> GetFrameInfo() const;
    std::vector<FrameInfo> GetFrameInfoTillThrowIndex(int32_t throwIndex) const;
    std::vector<FrameInfo> GetFrameInfoTill(int32_t frameNumber) const;    // all frames, when that one closed
    std::vector<FrameInfo> GetFrameInfoTill(int32_t frameNumber, int32_t throwNumber) const;

private:
    const FrameData* FindFrame(int32_t frameNumber) const;
    void ProceedGame();
    void UpdateFrameStates();
};

}    // namespace Shared::Messages::Models
