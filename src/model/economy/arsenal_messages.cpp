/*
 * Registers the messages for gear presets, the ball rack, item upgrades and purchases, and gives
 * the preset response a short text form.
 */
#include "model/economy/arsenal_messages.h"

#include "engine/core/log.h"

namespace Shared::Messages::Inventory {

// Adds the number of presets to the base text instead of their contents. OrEmpty makes an absent
// list count as 0.
std::string ArsenalPresetResponse::ToString() const {
    return Engine::Join(DeltaResponse::ToString(), "[", Preset.OrEmpty().size(), " items]");
}

}    // namespace Shared::Messages::Inventory

using namespace Shared::Messages;
using namespace Shared::Messages::Inventory;
// The base named beside each record matches the one in its declaration; change both together.
RECORDS((GetArsenalRequest, BaseRequest), (GetArsenalResponse, BaseResponse), (ArsenalPresetRequest, BaseRequest),
        (ArsenalPresetResponse, DeltaResponse), (UpgradeEntityRequest, BaseRequest),
        (UpgradeEntityResponse, DeltaResponse), (RackspotPresetRequest, BaseRequest),
        (RackspotPresetResponse, DeltaResponse), (PurchaseItemRequest, BaseRequest),
        (PurchaseItemResponse, DeltaResponse))
