#pragma once

#include <cstdint>
#include <stdexcept>

#include "engine/core/describe.h"

namespace Engine {

/// Calls `use` with a zero of the C++ type behind a kind of whole number.
template <class Use>
auto WithInteger(ValueKind kind, Use use) {
    switch (kind) {
        case ValueKind::Int8:
            return use(std::int8_t{});
        case ValueKind::Int16:
            return use(std::int16_t{});
        case ValueKind::Int32:
            return use(std::int32_t{});
        case ValueKind::Int64:
            return use(std::int64_t{});
        case ValueKind::UInt8:
            return use(std::uint8_t{});
        case ValueKind::UInt16:
            return use(std::uint16_t{});
        case ValueKind::UInt32:
            return use(std::uint32_t{});
        case ValueKind::UInt64:
            return use(std::uint64_t{});
        default:
            throw std::logic_error("a whole number was expected");
    }
}

}    // namespace Engine
