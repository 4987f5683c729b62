/*
 * Hands addresses to the system's programs, tells whether a network is there and names the
 * installation. An address first passes a check of its scheme, then goes to the opener that was
 * set, or without one to xdg-open on a thread of its own; a failure there is reported back on the
 * main thread. The network questions heed the device facts before they look at the real
 * interfaces.
 */
#include "engine/platform/system.h"

#include <ifaddrs.h>
#include <net/if.h>

#include <memory>
#include <thread>

#include "engine/core/device_facts.h"
#include "engine/core/guid.h"
#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/platform/key_value_store.h"
#include "engine/platform/process.h"

namespace Engine {
namespace {

std::function<void(const std::string&)>& Opener() {
    static std::function<void(const std::string&)> opener;
    return opener;
}

// Read in a function posted to the main thread and not locked, so set it from that thread too.
std::function<void(const std::string&)>& UnopenedHandler() {
    static std::function<void(const std::string&)> handler;
    return handler;
}

/// False when there is no program for it. Else it may last until that program ends, whose own failures don't matter.
bool RunSystemProgram(const std::string& address) {
    constexpr int NoneFound = 3, NotDone = 4;
    try {
        const int code = Command{.Program = "xdg-open", .Arguments = {address}}.Run();
        // Other codes count as opened: 1 or 130 bring no warning.
        return code != NoneFound && code != NotDone;
    } catch (const std::exception&) {
        return false;
    }
}

void OpenInSystemProgram(const std::string& address) {
    // Run blocks until the program ends, hence the thread. The address is copied, as the caller's
    // string may be gone by then.
    std::thread([address] {
        if (RunSystemProgram(address)) return;
        LogWarning("platform", "no program opens addresses here");
        MainThread::Post([address] {
            if (UnopenedHandler()) UnopenedHandler()(address);
        });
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

void SetUnopenedAddressHandler(std::function<void(const std::string&)> handler) {
    UnopenedHandler() = std::move(handler);
}

bool HasNetwork() {
    if (!Device().IsOnline) return false;
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return true;    // nobody knows
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> all(first, freeifaddrs);
    constexpr unsigned Working = IFF_UP | IFF_RUNNING;
    for (const ifaddrs* one = first; one; one = one->ifa_next) {
        // An interface without an address has a null ifa_addr.
        const bool hasAddress =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        // Both flags must be set: an interface that is up but has no link lacks IFF_RUNNING.
        if (hasAddress && (one->ifa_flags & Working) == Working && !(one->ifa_flags & IFF_LOOPBACK)) return true;
    }
    return false;
}

bool CanReach(const Url& address) {
    const bool isHere = address.Host == "localhost" || address.Host == "::1" || address.Host.starts_with("127.");
    return Device().IsOnline && (isHere || HasNetwork());
}

std::string DeviceIdentifier() {
    if (!Device().UniqueIdentifier.empty()) return Device().UniqueIdentifier;

    static const char* const Key = "deviceIdentifier";
    KeyValueStore& store = ProtectedStore();
    // A name is made only while the store has none; later calls read the same one back.
    if (!store.Has(Key)) {
        store.SetString(Key, Guid::New().ToText());
        store.Flush();
    }
    return store.GetString(Key);
}

}    // namespace Engine
