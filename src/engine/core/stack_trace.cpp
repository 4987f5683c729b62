#include "engine/core/stack_trace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace Engine {
namespace {

constexpr int MostCalls = 24;

std::string FunctionName(const char* linkerName) {
    int status = 0;
    char* readable = abi::__cxa_demangle(linkerName, nullptr, nullptr, &status);
    std::string name = status == 0 ? readable : linkerName;
    std::free(readable);
    return name;
}

/// Without folders: they would tell where somebody's home is.
std::string PlaceInProgram(const Dl_info& info, const void* address) {
    const char* slash = std::strrchr(info.dli_fname, '/');
    char offset[32];
    std::snprintf(offset, sizeof offset, "+0x%tx",
                  static_cast<const char*>(address) - static_cast<const char*>(info.dli_fbase));
    return std::string(slash ? slash + 1 : info.dli_fname) + offset;
}

}    // namespace

std::string StackTrace(int skipped) {
    void* calls[MostCalls];
    const int count = backtrace(calls, MostCalls);
    std::string text;
    for (int i = 1 + skipped; i < count; ++i) {
        Dl_info info{};
        if (!dladdr(calls[i], &info) || !info.dli_fname) continue;
        text += info.dli_sname ? FunctionName(info.dli_sname) : PlaceInProgram(info, calls[i]);
        text += '\n';
    }
    return text;
}

}    // namespace Engine
