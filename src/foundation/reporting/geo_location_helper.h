#pragma once

#include <string>
#include <string_view>

#include "engine/core/describe.h"
#include "engine/core/event.h"
#include "engine/scene/routine.h"

/// Where the device is, by its network address. Some places ask for a privacy button.
namespace GeoLocationHelper {

/// Members are named as the service names them.
struct LocationData : Record {
    FIELDS((country, Text), (countryCode, Text), (region, Text), (regionName, Text), (city, Text), (district, Text))

    static Ref<LocationData> CreateFromJSON(std::string_view jsonString);
    /// "country|countryCode|regionName|region|city|district"; missing parts stay absent.
    static Ref<LocationData> CreateFromString(std::string_view text);
    std::string ToString() const;
};

Event<const LocationData&>& OnLocationReceived();
void RequestLocation();    // a failed look-up is only logged
Routine GetLocation();

bool IsCCPAOrVDPL(const LocationData& data);    // California or Virginia

}    // namespace GeoLocationHelper
