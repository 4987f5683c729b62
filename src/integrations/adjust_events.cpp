/*
 * Turns an event name into the attribution token for the running platform, from a table that is
 * loaded once.
 */
#include "integrations/adjust_events.h"

#include "engine/core/device_facts.h"
#include "engine/scene/data_asset.h"

namespace Game {
namespace {
const RegisterDataAsset<AdjustEvents> Asset;
}

// The first row is the fallback for an unknown name, so the table needs at least one. Among rows
// of the same name the last wins, as the loop runs to the end.
std::string AdjustEvents::GetEventToken(const std::string& eventName) const {
    Ref<EventData> row = Events[0];
    for (const auto& other : Events)
        if (other->EventName == eventName) row = other;
    return (Device().Platform == DevicePlatform::Android ? row->AndroidToken : row->IosToken).OrEmpty();
}

const Ref<AdjustEvents>& AdjustEvents::Default() {
    static const Ref<AdjustEvents> events = Engine::Catalogue::Load<AdjustEvents>(DATA_PATH);
    if (!events) throw Error("the table of attribution events is missing");
    return events;
}

}    // namespace Game

RECORDS((Game::AdjustEvents::EventData), (Game::AdjustEvents))
