/*
 * Finds an event's attribution token by name in the asset's rows and picks the column by the
 * device's platform.
 */
#include "common/adjust_events.h"

#include "engine/core/device_facts.h"
#include "engine/scene/data_asset.h"

namespace Game {
namespace {
const RegisterDataAsset<AdjustEvents> Asset;
}

std::string AdjustEvents::GetEventToken(const std::string& eventName) const {
    // The fallback is read before the search, so Events must hold at least one row.
    Ref<EventData> row = Events[0];
    for (const auto& other : Events)
        if (other->EventName == eventName) row = other;
    return (Device().Platform == DevicePlatform::Android ? row->AndroidToken : row->IosToken).OrEmpty();
}

}    // namespace Game

RECORDS((Game::AdjustEvents::EventData), (Game::AdjustEvents))
