#pragma once

#include "engine/core/start_empty.h"
#include "match_rules/records/player_shared_component.h"
#include "model/configs/base_config.h"
#include "model/entities/kinds.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

/// A free and a paid spinner. The server decides which one the player faces, what it offers and
/// what it gives.
namespace Shared::Messages::WheelOfFortune {

ENUM(SpinnerType, int32_t, None, Free, Paid)

/// The player's tickets of one kind.
struct SpinTicket : Record {
    FIELDS((Type, SpinnerType), (Count, int32_t), (LastGivenTimestamp, std::optional<int32_t>))
    explicit SpinTicket(SpinnerType type = SpinnerType::None) { Type = type; }
};

struct PlayerSharedWheelOfFortuneTickets : Models::IPlayerSharedComponent {
    FIELDS((FreeTicket, Ref<SpinTicket>), (PaidTicket, Ref<SpinTicket>))
};

/// One spinner: the gold price of a ticket and what can be won in each room.
struct SpinnerTemplate : Record {
    struct SpinnerDropTable : Record {
        FIELDS((Rarity, Entities::EntityRarity), (EntityId, Text), (Weight, uint32_t))
        SpinnerDropTable() { StartEmpty(EntityId); }
    };
    struct RoomSpinnerDropTable : Record {
        FIELDS((Room, int32_t), (ItemsDropTable, List<Ref<SpinnerDropTable>>))
        RoomSpinnerDropTable() { StartEmpty(ItemsDropTable); }
    };

    FIELDS((GoldPrice, uint64_t), (ItemsDropTable, List<Ref<RoomSpinnerDropTable>>))
    SpinnerTemplate() { StartEmpty(ItemsDropTable); }

    /// Throws when the room has no table.
    const List<Ref<SpinnerDropTable>>& GetDropTableByRoom(int32_t room) const;
};

namespace Config {

struct WheelOfFortuneConfig : Configs::BaseConfig {
    FIELDS((MaxFreeTickets, uint32_t), (FreeSpinner, Ref<SpinnerTemplate>), (PaidSpinner, Ref<SpinnerTemplate>))
    WheelOfFortuneConfig() {
        MaxFreeTickets = 1;
        FreeSpinner = Make<SpinnerTemplate>();
        PaidSpinner = Make<SpinnerTemplate>();
    }
};

}    // namespace Config

namespace Requests {

struct GetSpinnerItemsRequest : BaseRequest {};
struct GetSpinnerItemsResponse : BaseResponse {
    FIELDS((SpinnerType, WheelOfFortune::SpinnerType), (Items, List<Text>))    // template ids in segment order
};

struct BuySpinnerTicketRequest : BaseRequest {
    FIELDS((Type, SpinnerType))
};
struct BuySpinnerTicketResponse : DeltaResponse {};

struct SpinSpinnerRequest : BaseRequest {};
struct SpinSpinnerResponse : DeltaResponse {
    FIELDS((Reward, Ref<Entities::BaseEntity>))
};

}    // namespace Requests

}    // namespace Shared::Messages::WheelOfFortune
