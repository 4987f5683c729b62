/*
 * Looks up the device's location through a web service and tells listeners about it.
 * RequestLocation starts GetLocation as a routine, which sends one request, waits for the answer,
 * logs it and, if the call succeeded, raises the shared event with the parsed data. The answer is
 * not stored here, so a listener has to be attached before it arrives.
 */
#include "foundation/reporting/geo_location_helper.h"

#include <algorithm>

#include "engine/core/json.h"
#include "engine/platform/web_request.h"
#include "engine/scene/runtime.h"
#include "foundation/config/project_configuration.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/ui_utils.h"

namespace GeoLocationHelper {
namespace {

struct LocationEvent : Object {
    Event<const LocationData&> Received;
};

}    // namespace

Ref<LocationData> LocationData::CreateFromJSON(std::string_view jsonString) {
    return FromJson<LocationData>(jsonString, Engine::UnknownKeys::Skip);
}

Ref<LocationData> LocationData::CreateFromString(std::string_view text) {
    Ref<LocationData> data = Make<LocationData>();
    // The order here is that of the text, in which regionName comes before region.
    // "Canada|CA|Ontario" sets country, countryCode and regionName and leaves the other three
    // untouched; in "Canada||Ontario" countryCode becomes an empty text. What follows a sixth
    // separator is dropped.
    for (Text* part :
         {&data->country, &data->countryCode, &data->regionName, &data->region, &data->city, &data->district}) {
        // Without a further separator find gives npos, which min cuts to the length, so the last
        // part takes all the rest.
        const std::size_t end = std::min(text.find('|'), text.size());
        *part = text.substr(0, end);
        // Must come before remove_prefix, which may not remove more than the text holds.
        if (end == text.size()) break;
        text.remove_prefix(end + 1);
    }
    return data;
}

std::string LocationData::ToString() const {
    return Engine::Join(country, "|", countryCode, "|", regionName, "|", region, "|", city, "|", district);
}

Event<const LocationData&>& OnLocationReceived() { return Runtime::Current().Part<LocationEvent>().Received; }

void RequestLocation() { Director::Instance().StartRoutine(GetLocation()); }

Routine GetLocation() {
    const ConfigurationData& settings = *ProjectConfiguration::Instance().StaticData;
    const auto call = Engine::Send(WebRequest::Get(settings.GeolocationAddress.OrEmpty() + "/json/?key=" +
                                                   UIUtils::GetEscapeURL(settings.GeolocationKey.OrEmpty())));
    const auto isDone = [call] { return call->IsDone(); };
    co_await Until(isDone);

    Logger::Global().LogInfo("{0}:{1}:{2}", Engine::NameOf(call->Result()), call->Error(), call->Body());
    if (call->IsSuccess()) OnLocationReceived().Raise(*LocationData::CreateFromJSON(call->Body()));
}

bool IsCCPAOrVDPL(const LocationData& data) {
    const std::string region = UIUtils::GetLowerString(data.regionName.OrEmpty());
    return UIUtils::GetLowerString(data.countryCode.OrEmpty()) == "us" &&
           (region == "california" || region == "virginia");
}

}    // namespace GeoLocationHelper

RECORDS((GeoLocationHelper::LocationData))
