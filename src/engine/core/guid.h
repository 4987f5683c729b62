#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// A 128-bit identifier. Its text has 36 characters: groups of 8, 4, 4, 4 and 12 lower-case
/// hexadecimal digits, joined by '-'.
struct Guid {
    std::array<std::uint8_t, 16> Bytes{};    // in the order of the text

    static Guid New();                                          // random
    static std::optional<Guid> Parse(std::string_view text);    // upper case is read too
    std::string ToText() const;

    friend auto operator<=>(const Guid&, const Guid&) = default;
};

}    // namespace Engine

using Engine::Guid;
