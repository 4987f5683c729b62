#pragma once

#include "engine/core/describe.h"

namespace Shared::Messages::Models {

/// One turn of a match.
struct PlayerFrameData : Record {
    FIELDS((PlayerID, Text), (Frame, int32_t),    // 1 to 3; 4 once the last player has finished
           (Throw, int32_t),                      // ball within the frame, from 1
           (PinLayout, Text), (Time, int64_t))    // when it was recorded, Unix seconds
};

}    // namespace Shared::Messages::Models
