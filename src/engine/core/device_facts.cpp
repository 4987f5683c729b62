#include "engine/core/device_facts.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <thread>

namespace Engine {
namespace {

std::string FirstLine(const char* path) {
    std::string line;
    std::getline(std::ifstream(path) >> std::ws, line);
    return line;
}

int ReadProcessorMegahertz() {
    const std::string kilohertz = FirstLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
    if (!kilohertz.empty()) return std::atoi(kilohertz.c_str()) / 1000;
    std::ifstream processors("/proc/cpuinfo");
    for (std::string line; std::getline(processors, line);)
        if (line.starts_with("cpu MHz")) return std::atoi(line.c_str() + line.find(':') + 1);
    return 0;
}

}    // namespace

DeviceFacts& ChangeDevice() {
    static DeviceFacts facts = ReadDevice();
    return facts;
}
const DeviceFacts& Device() { return ChangeDevice(); }

DeviceFacts ReadDevice() {
    DeviceFacts facts;
    facts.ProcessorCount = static_cast<int>(std::thread::hardware_concurrency());
    facts.SystemMemoryMegabytes = static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGE_SIZE) / 1024);

    facts.ProcessorMegahertz = ReadProcessorMegahertz();

    utsname system{};
    if (uname(&system) == 0) {
        facts.Model = system.machine;
        facts.OperatingSystem = std::string(system.sysname) + " " + system.release;
    }
    const std::string product = FirstLine("/sys/class/dmi/id/product_name");
    if (!product.empty()) facts.Model = product;
    return facts;
}

}    // namespace Engine
