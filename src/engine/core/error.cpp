#include "engine/core/error.h"

namespace Engine {

void ThrowAbsent(const char* what) { throw AbsentError(std::string(what) + " is absent"); }

void ThrowOutOfRange(std::size_t index, std::size_t count) {
    throw Error("index " + std::to_string(index) + " is outside a list of " + std::to_string(count));
}

}    // namespace Engine
