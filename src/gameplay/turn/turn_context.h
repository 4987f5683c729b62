#pragma once

#include <cstdint>

#include "engine/core/object.h"
#include "engine/core/text.h"

namespace Game {

/// What the parts of a match share about the turn in play. One a match.
struct TurnContext : Object {
    bool IsPlayerTurn = true;       // the local player's
    float ThrowPower = 0;           // nothing was thrown yet
    std::int32_t FamePoints = 0;    // of the present throw
    std::int32_t CurrentFrame = 0;
    std::int32_t CurrentThrow = 0;
    std::int32_t PinsDown = 0;            // by the last throw
    std::int32_t PlayerThrowCount = 0;    // of the local player, in the whole match
    Text PinLayout;

    void Reset() {
        ThrowPower = 0;
        FamePoints = 0;
    }
};

}    // namespace Game
