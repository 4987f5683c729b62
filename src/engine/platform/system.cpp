#include "engine/platform/system.h"

#include <spawn.h>
#include <sys/wait.h>

#include <thread>

#include "engine/core/device_facts.h"
#include "engine/core/guid.h"
#include "engine/core/log.h"
#include "engine/platform/key_value_store.h"

extern char** environ;

namespace Engine {
namespace {

std::function<void(const std::string&)>& Opener() {
    static std::function<void(const std::string&)> opener;
    return opener;
}

void OpenInSystemProgram(const std::string& address) {
    std::string program = "xdg-open", argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
        LogWarning("platform", "no program opens addresses here");
        return;
    }
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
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
