#pragma once

#include "protocol/messages/profile.h"

namespace Shared::Messages::Entities {
struct ArsenalPreset;
struct BaseEntity;
struct RackspotPreset;
}    // namespace Shared::Messages::Entities
namespace Shared::Messages::Models {
struct PlayerSharedInventory;
}

/// The player's gear presets, ball rack and items. The server owns them; the client asks for changes.
namespace Shared::Messages::Inventory {

struct GetArsenalRequest : BaseRequest {};
struct GetArsenalResponse : BaseResponse {
    FIELDS((PlayerInventory, Ref<Models::PlayerSharedInventory>))
};

/// Replaces all gear presets and the index of the active one.
struct ArsenalPresetRequest : BaseRequest {
    FIELDS((Command, Operation), (Presets, AtMost<10, List<Ref<Entities::ArsenalPreset>>>), (ActivePreset, int32_t))
};
struct ArsenalPresetResponse : DeltaResponse {
    FIELDS((Preset, List<Ref<Entities::ArsenalPreset>>), (ActivePreset, int32_t), (EquipRate, uint64_t))
    ArsenalPresetResponse() { RequestId = Constants::DEFAULT_REQUEST_ID; }

    std::string ToString() const override;
};

/// Raises one owned item by one level.
struct UpgradeEntityRequest : BaseRequest {
    FIELDS((EntityId, Text))
};
struct UpgradeEntityResponse : DeltaResponse {
    FIELDS((Gold, uint64_t), (Silver, uint64_t), (Entity, Ref<Entities::BaseEntity>))    // new balances
};

/// Replaces the ball rack.
struct RackspotPresetRequest : BaseRequest {
    FIELDS((Command, Operation), (Preset, Ref<Entities::RackspotPreset>))
};
struct RackspotPresetResponse : DeltaResponse {
    FIELDS((Preset, Ref<Entities::RackspotPreset>), (EquipRate, uint64_t))
    RackspotPresetResponse() { RequestId = Constants::DEFAULT_REQUEST_ID; }
};

/// Buys one shop item for silver or gold.
struct PurchaseItemRequest : BaseRequest {
    FIELDS((ShopItemId, Text), (Count, Within<1, 1000, uint32_t>))
    PurchaseItemRequest() { Count = 1; }
};
struct PurchaseItemResponse : DeltaResponse {
    FIELDS((Entity, Ref<Entities::BaseEntity>))    // what the player received
};

}    // namespace Shared::Messages::Inventory
