#pragma once

#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Models {
struct MainMenuChest;
struct WinChest;
}    // namespace Shared::Messages::Models

/// Win chests are earned in matches and wait in the main menu behind a timer that the player starts.
namespace Shared::Messages::RewardLine {

struct GetWinChestsRequest : BaseRequest {};
struct GetWinChestsResponse : BaseResponse {
    FIELDS((Chests, List<Ref<Models::WinChest>>))
};

struct StartWinChestUnlockRequest : BaseRequest {
    FIELDS((WinChestId, Text))
};
struct StartWinChestUnlockResponse : DeltaResponse {
    FIELDS((UnlockDate, DateTime), (UnlockTimestamp, int32_t))    // the date is obsolete
};

/// Opens a chest before its time, for gold.
struct UnlockChestWithHardRequest : BaseRequest {
    FIELDS((WinChestId, Text))
};
struct UnlockChestWithHardResponse : DeltaResponse {
    FIELDS((Reward, Ref<Entities::BaseEntity>))
};

/// Opens a chest whose time has come.
struct ClaimWinChestRewardRequest : BaseRequest {
    FIELDS((WinChestId, Text))
};
struct ClaimWinChestRewardResponse : DeltaResponse {
    FIELDS((Reward, Ref<Entities::BaseEntity>))
};

struct GiveTutorialWinChestRequest : BaseRequest {};
struct GiveTutorialWinChestResponse : DeltaResponse {
    FIELDS((WinChest, Ref<Models::WinChest>))
};

}    // namespace Shared::Messages::RewardLine

/// The one free chest of the main menu. It refills by itself.
namespace Shared::Messages::MainMenuChests {

struct GetMainMenuChestRequest : BaseRequest {};
struct GetMainMenuChestResponse : BaseResponse {
    FIELDS((Chest, Ref<Models::MainMenuChest>))
};

struct ClaimMainMenuChestRewardRequest : BaseRequest {};
struct ClaimMainMenuChestRewardResponse : DeltaResponse {
    FIELDS((Reward, Ref<Entities::BaseEntity>))
};

}    // namespace Shared::Messages::MainMenuChests
