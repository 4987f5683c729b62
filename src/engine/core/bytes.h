#pragma once

#include <cstdint>
#include <utility>

#include "engine/core/list.h"

namespace Engine {

/// Raw bytes that may be absent. Files and messages keep them as one block, where a List of bytes
/// is a row of numbers.
struct Bytes : List<std::uint8_t> {
    using List<std::uint8_t>::List;
    Bytes() = default;
    Bytes(List<std::uint8_t> items) : List<std::uint8_t>(std::move(items)) {}
};

}    // namespace Engine

using Engine::Bytes;
