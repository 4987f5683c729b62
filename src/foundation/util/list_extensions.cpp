#include "foundation/util/list_extensions.h"

#include <cmath>
#include <limits>

namespace {

constexpr std::int32_t Largest = std::numeric_limits<std::int32_t>::max();

/// a - b brought back into 0 … Largest; it may run over 32 bits on the way.
std::int32_t Subtract(std::int32_t a, std::int32_t b) {
    const auto difference = static_cast<std::int32_t>(static_cast<std::uint32_t>(a) - static_cast<std::uint32_t>(b));
    return difference < 0 ? difference + Largest : difference;
}

}    // namespace

SeededRandom::SeededRandom(std::int32_t seed) {
    const std::int32_t size = seed == std::numeric_limits<std::int32_t>::min() ? Largest : std::abs(seed);
    std::int32_t previous = 161803398 - size, next = 1;
    _table[55] = previous;
    for (int i = 1; i < 55; ++i) {
        const int place = 21 * i % 55;
        _table[place] = next;
        next = Subtract(previous, next);
        previous = _table[place];
    }
    for (int round = 0; round < 4; ++round)
        for (int i = 1; i < 56; ++i) _table[i] = Subtract(_table[i], _table[1 + (i + 30) % 55]);
}

std::int32_t SeededRandom::NextRaw() {
    if (++_first >= 56) _first = 1;
    if (++_second >= 56) _second = 1;
    std::int32_t value = _table[_first] - _table[_second];
    if (value == Largest) --value;
    if (value < 0) value += Largest;
    return _table[_first] = value;
}

double SeededRandom::NextSample() { return NextRaw() * (1.0 / Largest); }
int SeededRandom::NextBelow(int limit) { return static_cast<int>(NextSample() * limit); }
