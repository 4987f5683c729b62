/*
 * Registers the messages of the win chests and of the main menu chest, which live in two
 * namespaces but share one list.
 */
#include "model/economy/chests.h"

using namespace Shared::Messages;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::RewardLine;
// The two plain reads answer with BaseResponse; starting, opening, giving or claiming a chest
// answers with DeltaResponse.
RECORDS((GetWinChestsRequest, BaseRequest), (GetWinChestsResponse, BaseResponse),
        (StartWinChestUnlockRequest, BaseRequest), (StartWinChestUnlockResponse, DeltaResponse),
        (UnlockChestWithHardRequest, BaseRequest), (UnlockChestWithHardResponse, DeltaResponse),
        (ClaimWinChestRewardRequest, BaseRequest), (ClaimWinChestRewardResponse, DeltaResponse),
        (GiveTutorialWinChestRequest, BaseRequest), (GiveTutorialWinChestResponse, DeltaResponse),
        (GetMainMenuChestRequest, BaseRequest), (GetMainMenuChestResponse, BaseResponse),
        (ClaimMainMenuChestRewardRequest, BaseRequest), (ClaimMainMenuChestRewardResponse, DeltaResponse))
