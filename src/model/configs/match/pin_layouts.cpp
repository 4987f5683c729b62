/*
 * Finds pin layouts by id and turns a sequence of them into the racks of a match. DeletedLayouts
 * is a separate index that GetLayout does not consult.
 */
#include "model/configs/match/pin_layouts.h"

#include "match_rules/records/match_meta_data.h"
#include "model/configs/find.h"

namespace Shared::Messages::Configs {

Ref<PinLayout> PinLayoutConfig::GetLayout(const Text& id) const { return FindRow(Layouts, &PinLayout::Id, id); }

void PinLayoutConfig::BuildDeletedLayoutsSet() {
    // Starts over, so that a repeated call drops ids no longer marked.
    DeletedLayouts.clear();
    for (const auto& layout : Layouts) {
        if (layout->Deleted) DeletedLayouts.insert(layout->Id.OrEmpty());
    }
}

std::vector<Ref<Models::MatchPinLayout>> RandomPinLayoutGenerator::GeneratePinLayouts(
    const PinLayoutSequence& sequence, const PinLayoutConfig& layoutConfig) {
    std::vector<Ref<Models::MatchPinLayout>> racks;
    // Sorts a copy by Order, leaving the sequence as delivered. Rows with Order 2 and 1 give the
    // second row's rack first.
    for (const auto& entry : SortedBy(sequence.Layouts, &OrderredValue<Text>::Order)) {
        auto rack = Make<Models::MatchPinLayout>();
        rack->Id = entry->Value;
        rack->Layout = layoutConfig.GetLayout(entry->Value)->Pattern;
        racks.push_back(rack);
    }
    return racks;
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((PinLayout), (PinLayoutConfig, BaseConfig), (PinLayoutSequence), (RoomPinLayout), (PinTypeLayout),
        (PinDescription), (PinTypeConfig))
