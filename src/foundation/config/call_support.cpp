#include "foundation/config/call_support.h"

#include "engine/core/device_facts.h"
#include "engine/platform/system.h"
#include "foundation/config/project_configuration.h"
#include "foundation/util/ui_utils.h"

void UIUtils::CallSupport(std::string_view playerID) {
    const std::string subject = GetEscapeURL("Ollendar Support Request");
    const std::string body =
        GetEscapeURL(Format("PlayerID: {0}, \nBuildVersion: {1}, \nDevice: {2}, \nDeviceOS: {3}\n\n", playerID,
                            Device().BuildVersion, Device().Model, Device().OperatingSystem));
    Engine::OpenAddress("mailto:" + ProjectConfiguration::Instance().StaticData->SupportMail.OrEmpty() +
                        "?subject=" + subject + "&body=" + body);
}
