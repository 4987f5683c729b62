#pragma once

#include <cstdint>
#include <utility>

#include "engine/core/list.h"

/// The same numbers for the same seed on every device and on the server.
class SeededRandom {
public:
    explicit SeededRandom(std::int32_t seed);

    std::int32_t NextRaw();    // 0 to 2147483646
    double NextSample();       // 0 up to, but not including, 1
    int NextBelow(int limit);

private:
    std::int32_t _table[56] = {};
    int _first = 0;
    int _second = 21;
};

namespace ListExtensions {

/// Shuffles in place; equal lists and seeds give equal orders.
template <class T>
List<T>& Shuffle(List<T>& list, std::int32_t randomSeed) {
    SeededRandom random(randomSeed);
    for (int count = static_cast<int>(list.Count()); count > 1; --count)
        std::swap(list.Items()[random.NextBelow(count)], list.Items()[count - 1]);
    return list;
}

}    // namespace ListExtensions
