#pragma once

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

namespace Shared::Messages::WinChests::Template {

ENUM(WinChestGrade, int32_t, Nooby, Common, Rare)
ENUM(WinChestState, int32_t, Locked, UnlockStarted)

/// A kind of chest that a match may give.
struct WinChestTemplate : Record {
    FIELDS((Grade, WinChestGrade), (Weight, int32_t), (ChestGroupId, Text), (UnlockTimeInSeconds, int32_t),
           (OpenPrice, int32_t))    // gold for opening it at once
    WinChestTemplate() { StartEmpty(ChestGroupId); }
};

}    // namespace Shared::Messages::WinChests::Template

namespace Shared::Messages::NoobyChestPool::Template {

/// The chests that newcomers get, one after the other.
struct NoobyChestStage : Record {
    FIELDS((ChestId, Text), (Order, int32_t))
    NoobyChestStage() { StartEmpty(ChestId); }
};

}    // namespace Shared::Messages::NoobyChestPool::Template
