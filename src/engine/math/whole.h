#pragma once

#include <concepts>
#include <limits>

namespace Engine {

/// A real number as a whole one, cut towards zero. What does not fit stops at the nearest limit, and
/// not-a-number gives 0, so a divisor of 0 in a table of settings does no harm.
template <std::integral T>
constexpr T ToWhole(double value) {
    constexpr auto least = std::numeric_limits<T>::min();
    constexpr auto most = std::numeric_limits<T>::max();
    if (value != value) return 0;
    if (value <= static_cast<double>(least)) return least;
    if (value >= static_cast<double>(most)) return most;
    return static_cast<T>(value);
}

}    // namespace Engine

using Engine::ToWhole;
