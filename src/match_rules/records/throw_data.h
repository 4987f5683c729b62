#pragma once

#include "engine/core/describe.h"

namespace Shared::Messages::Models {

/// One ball of a player. The throws of a match form one chain across its frames, so that a strike
/// finds the balls that it still earns.
struct ThrowData : Record {
    BY_POSITION FIELDS((StartPinsUp, List<int32_t>), (EndPinsUp, List<int32_t>),    // no end pins: not thrown yet
                       (IsThrowClosed, bool), (ThrowIndex, int32_t), (FamePoints, int32_t), (IsPerfect, bool),
                       (SelectedBall, Text), (PinLayout, Text))

    Handle<ThrowData> Next;
    Handle<ThrowData> Previous;

    /// A throw that is still to be made, behind the previous one (which may be absent).
    static Ref<ThrowData> Create(const Ref<ThrowData>& previous);
    void LinkThrow(const Ref<ThrowData>& previous);    // also gives the throw the next index
    void BreakLinks();

    int32_t GetScore() const;    // pins knocked down; -1 before the throw
    void SetEndPinsUp(const List<int32_t>& pins);

    /// Compares what the rules look at; a throw that has not been made equals none.
    bool IsEqual(const ThrowData& other) const;
    void Sync(const ThrowData& from);    // takes over everything but the links
};

}    // namespace Shared::Messages::Models
