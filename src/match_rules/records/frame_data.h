#pragma once

#include "match_rules/records/frame_info.h"
#include "match_rules/records/throw_data.h"

namespace Shared::Messages::Models {

/// One frame of a player. It knows only its first throw and finds the others through the links: the
/// bonus balls of a strike or spare lie in later frames, or behind frame 3.
class FrameData {
public:
    explicit FrameData(Ref<ThrowData> startThrow) : StartThrow(std::move(startThrow)) {}

    Ref<ThrowData> StartThrow;

    const FrameInfo& Info() const { return _info; }    // as of the last UpdateFrameState
    bool IsClosed() const { return _info.IsClosed; }
    bool IsCompleted() const { return _info.IsCompleted; }

    /// Gives a throw of this frame the pins that it starts with: a full rack, or what still stands.
    void SetupThrow(ThrowData& ball) const;

    /// In the player's match, of the frame's ball 1, 2 or 3; that of ball 1 when there is no such ball.
    int32_t GetThrowIndex(int32_t throwNumber) const;
    int32_t GetCloseThrowIndex() const;    // of the last of the frame's own balls

    bool IsClosedOnThrow(int32_t throwNumber) const;
    bool IsCompletedOnThrow(int32_t throwNumber) const;    // asked for frame 3, where all balls are the frame's

    void UpdateFrameState();
    FrameInfo GetFrameInfoTillThrowIndex(int32_t throwIndex) const;    // as if nothing had been thrown after it
    FrameInfo GetFrameInfoTillClose() const;                           // without bonus balls

private:
    bool IsStrike() const;

    FrameInfo _info;
};

}    // namespace Shared::Messages::Models
