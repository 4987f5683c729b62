#include "engine/core/device_facts.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <thread>

namespace Engine {

DeviceFacts& ChangeDevice() {
    static DeviceFacts facts = ReadDevice();
    return facts;
}
const DeviceFacts& Device() { return ChangeDevice(); }

DeviceFacts ReadDevice() {
    DeviceFacts facts;
    facts.ProcessorCount = static_cast<int>(std::thread::hardware_concurrency());
    facts.SystemMemoryMegabytes = static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGE_SIZE) / 1024);

    utsname system{};
    if (uname(&system) == 0) {
        facts.Model = system.machine;
        facts.OperatingSystem = std::string(system.sysname) + " " + system.release;
    }
    return facts;
}

}    // namespace Engine
