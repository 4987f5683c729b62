#pragma once

#include <set>
#include <vector>

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::Models {
struct MatchPinLayout;
}

namespace Shared::Messages::Configs {

// A pattern places the pins: cells separated by commas, tens the row (4 in front, nearest the bowler),
// units the column (4 is the middle, neighbours of a row are two apart). Pin i stands at the i-th cell.
// An empty pattern is the standard triangle.

struct PinLayout : Record {
    FIELDS((Id, Text), (Name, Text), (Pattern, Text), (Deleted, bool))
};

struct PinLayoutConfig : BaseConfig {
    FIELDS((Layouts, List<Ref<PinLayout>>))
    PinLayoutConfig() { StartEmpty(Layouts); }

    Ref<PinLayout> GetLayout(const Text& id) const;    // withdrawn ones too, or none
    void BuildDeletedLayoutsSet();

    std::set<std::string> DeletedLayouts;    // ids; empty until built
};

/// The racks of a match in order, by layout id.
struct PinLayoutSequence : Record {
    FIELDS((Id, Text), (Layouts, List<Ref<OrderredValue<Text>>>))
    PinLayoutSequence() { StartEmpty(Layouts); }
};

/// A layout that a room may draw, with its weight in the draw.
struct RoomPinLayout : Record {
    FIELDS((LayoutID, Text), (Weight, float))
};

ENUM(PinType, int32_t, StandartPin, SmallPin, BigPin, StandartFlashPin, SmallFlashPin, BigFlashPin)

/// The cells of all pins of one kind in a tower's frame.
struct PinTypeLayout : Record {
    FIELDS((PinType, Configs::PinType), (Positions, Text))
};

struct PinDescription : Record {
    FIELDS((PinType, Configs::PinType), (Size, float), (Weight, float), (FlashingDuration, float))
};

struct PinTypeConfig : Record {
    FIELDS((Frames, List<Ref<PinDescription>>))
    PinTypeConfig() { StartEmpty(Frames); }
};

struct RandomPinLayoutGenerator {
    /// The racks of a sequence as a match header carries them. Throws for a layout that the config lacks.
    static std::vector<Ref<Models::MatchPinLayout>> GeneratePinLayouts(const PinLayoutSequence& sequence,
                                                                       const PinLayoutConfig& layoutConfig);
};

}    // namespace Shared::Messages::Configs
