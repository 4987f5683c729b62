/*
 * Turns one 64-bit state into random numbers of several shapes. The GetUInt32 without parameters
 * is the only place that advances the state; ranges and doubles reshape its output, so each draw
 * changes what later calls return.
 */
#include "match_rules/pcg_random.h"

#include <algorithm>
#include <bit>
#include <random>

namespace Kesh::Pylk::Common::Misc {

namespace {

constexpr std::uint32_t WidestRange = 0xFFFF'FFFE;

std::uint64_t GetSeed() {
    std::random_device source;
    return std::uint64_t{source()} << 32 | source();
}

}    // namespace

PcgRandom::PcgRandom() : PcgRandom(GetSeed()) {}
PcgRandom::PcgRandom(std::uint64_t state) : PcgRandom(state, GetSeed()) {}

std::uint32_t PcgRandom::GetUInt32() {
    _state = _state * 0x5851F42D4C957F2D + _stream;
    // The top five bits of the state choose a rotation of 0 to 31.
    const auto mixed = static_cast<std::uint32_t>(((_state >> 18) ^ _state) >> 27);
    return std::rotr(mixed, static_cast<int>(_state >> 59));
}

// The bound must not be 0, as it divides. For 10 the threshold is 2^32 mod 10 = 6: outputs 0 to 5
// are drawn again, and the rest split evenly among ten answers.
std::uint32_t PcgRandom::GetUInt32(std::uint32_t exclusiveHigh) {
    // Outputs below the threshold would make the low answers more likely.
    const auto threshold = static_cast<std::uint32_t>(((std::uint64_t{1} << 32) - exclusiveHigh) % exclusiveHigh);
    std::uint32_t output = GetUInt32();
    while (output < threshold) output = GetUInt32();
    return output % exclusiveHigh;
}

// A range of nearly all numbers takes any output.
std::uint32_t PcgRandom::GetUInt32(std::uint32_t x, std::uint32_t y) {
    const auto [low, high] = std::minmax(x, y);
    const std::uint64_t range = std::uint64_t{high} - low + 1;
    return range <= WidestRange ? low + GetUInt32(static_cast<std::uint32_t>(range)) : GetUInt32();
}

std::int32_t PcgRandom::GetInt32(std::int32_t x, std::int32_t y) {
    const auto [low, high] = std::minmax(x, y);
    // In 64 bits, since the full int32 range holds 2^32 numbers.
    const std::int64_t range = std::int64_t{high} - low + 1;
    return range <= WidestRange
               ? static_cast<std::int32_t>(low + std::int64_t{GetUInt32(static_cast<std::uint32_t>(range))})
               : GetInt32();
}

double PcgRandom::GetDouble() {
    const double high = GetInt32();
    // Twenty more bits fill the gaps between the steps of 2^-32. The offset of 2^-53 keeps the
    // smallest result above 0, and the largest is 1 - 2^-53.
    const double low = GetUInt32() & 0xFFFFF;
    return high * 0x1p-32 + (0.5 + 0x1p-53) + low * 0x1p-52;
}

}    // namespace Kesh::Pylk::Common::Misc
