#pragma once

#include "engine/core/describe.h"

namespace Shared::Messages {

/// What one ball did. First balls of a rack are Strike, Split, Miss or AnyPin, second balls the others;
/// None has not been thrown.
ENUM(ThrowResult, int32_t, None, Strike, Spare, SpareAfterSplit, Split, Open, OpenMiss, Miss, AnyPin)

}    // namespace Shared::Messages
