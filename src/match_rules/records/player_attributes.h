#pragma once

#include "engine/core/start_empty.h"
#include "match_rules/records/player_shared_component.h"

/// Named values that the server keeps for a player, such as the progress of the tutorial.
namespace Shared::Messages::Models::Attributes {

struct PlayerAbstractAttribute : Record {
    FIELDS((Name, Within<1, 1000, Text>))

protected:
    PlayerAbstractAttribute() = default;
};
struct StringAttribute : PlayerAbstractAttribute {
    FIELDS((Value, AtMost<1000, Text>))
};
struct NumericAttribute : PlayerAbstractAttribute {
    FIELDS((Value, int32_t))
};
struct BooleanAttribute : PlayerAbstractAttribute {
    FIELDS((Value, bool))
};

struct PlayerAttributes : IPlayerSharedComponent {
    FIELDS((Values, AtMost<100, List<Ref<PlayerAbstractAttribute>>>))
    PlayerAttributes() { StartEmpty(Values); }

    void Clear() {
        if (Values.Has()) Values.Items().clear();
    }
};

}    // namespace Shared::Messages::Models::Attributes
