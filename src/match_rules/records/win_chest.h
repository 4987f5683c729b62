#pragma once

#include <optional>

#include "engine/core/describe.h"
#include "model/economy/win_chest_templates.h"

namespace Shared::Messages::Models {

/// A chest earned by a win. It opens some time after the player starts its unlocking, or at once for gold.
struct WinChest : Record {
    FIELDS((Id, Text), (Order, int32_t), (RoomId, int32_t), (RewardTemplateId, Text),
           (StartTime, std::optional<DateTime>),        // carried, without use
           (StartTimestamp, std::optional<int32_t>),    // when the unlocking started, Unix seconds
           (UnlockTimeInSeconds, int32_t),              // what this chest still takes …
           (ChestUnlockTimeInSeconds, int32_t),         // … of the time of its kind
           (OpenPrice, int32_t), (Grade, WinChests::Template::WinChestGrade),
           (State, WinChests::Template::WinChestState))

    std::optional<int32_t> OpenDate() const;
    bool Opened(int32_t currentTime) const;
    /// Gold for opening it now. It falls evenly to 0 over the unlocking.
    uint64_t GetUnlockPrice(int32_t currentTime) const;
};

struct ExtraWinChest : Record {
    FIELDS((WinChest, Ref<Models::WinChest>), (ForGameOrder, uint64_t))    // given with the match of that number
};

/// The free chest of the main menu.
struct MainMenuChest : Record {
    FIELDS((RewardTemplateId, Text), (StartTime, DateTime), (UnlockTimeInSeconds, int32_t))

    DateTime OpenDate() const { return StartTime + TimeSpan::FromSeconds(UnlockTimeInSeconds); }
    bool Opened(DateTime currentTime) const { return currentTime >= OpenDate(); }
};

}    // namespace Shared::Messages::Models
