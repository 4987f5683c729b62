#include "engine/platform/system.h"

#include <thread>

#include "engine/core/device_facts.h"
#include "engine/core/guid.h"
#include "engine/core/log.h"
#include "engine/platform/key_value_store.h"
#include "engine/platform/process.h"

namespace Engine {
namespace {

std::function<void(const std::string&)>& Opener() {
    static std::function<void(const std::string&)> opener;
    return opener;
}

void OpenInSystemProgram(const std::string& address) {
    std::thread([address] {
        try {
            Command{.Program = "xdg-open", .Arguments = {address}}.Run();
        } catch (const std::exception&) {
            LogWarning("platform", "no program opens addresses here");
        }
    }).detach();
}

}    // namespace

void OpenAddress(const std::string& address) {
    const bool isPage = address.starts_with("https://") || address.starts_with("http://");
    if (!isPage && !address.starts_with("mailto:") && !address.starts_with("market:")) {
        LogWarning("platform", "not opened: neither a web page nor a mail address");
        return;
    }
    Opener() ? Opener()(address) : OpenInSystemProgram(address);
}

void SetAddressOpener(std::function<void(const std::string&)> opener) { Opener() = std::move(opener); }

std::string DeviceIdentifier() {
    if (!Device().UniqueIdentifier.empty()) return Device().UniqueIdentifier;

    static const char* const Key = "deviceIdentifier";
    KeyValueStore& store = ProtectedStore();
    if (!store.Has(Key)) {
        store.SetString(Key, Guid::New().ToText());
        store.Flush();
    }
    return store.GetString(Key);
}

}    // namespace Engine
