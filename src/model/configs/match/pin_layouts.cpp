#include "model/configs/match/pin_layouts.h"

#include "model/configs/find.h"

namespace Shared::Messages::Configs {

Ref<PinLayout> PinLayoutConfig::GetLayout(const Text& id) const { return FindRow(Layouts, &PinLayout::Id, id); }

void PinLayoutConfig::BuildDeletedLayoutsSet() {
    DeletedLayouts.clear();
    for (const auto& layout : Layouts) {
        if (layout->Deleted) DeletedLayouts.insert(layout->Id.OrEmpty());
    }
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((PinLayout), (PinLayoutConfig, BaseConfig), (PinLayoutSequence), (RoomPinLayout), (PinTypeLayout),
        (PinDescription), (PinTypeConfig))
