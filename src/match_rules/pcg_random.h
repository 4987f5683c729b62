#pragma once

#include <cstdint>

namespace Kesh::Pylk::Common::Misc {

/// A permuted congruential generator: 64 bits of state, 32 of output. It gives the output of the new
/// state, where the published one gives that of the state before the step.
class PcgRandom {
public:
    PcgRandom();    // a state and a stream of its own, from the system's secure source
    explicit PcgRandom(std::uint64_t state);
    PcgRandom(std::uint64_t state, std::uint64_t stream) : _state(state), _stream(stream | 1) {}

    std::uint32_t GetUInt32();
    std::uint32_t GetUInt32(std::uint32_t exclusiveHigh);
    std::int32_t GetInt32() { return static_cast<std::int32_t>(GetUInt32()); }

    // From the smaller to the larger of the two, both included.
    std::uint32_t GetUInt32(std::uint32_t x, std::uint32_t y);
    std::int32_t GetInt32(std::int32_t x, std::int32_t y);

    double GetDouble();    // between 0 and 1, never either

private:
    std::uint64_t _state;
    std::uint64_t _stream;
};

}    // namespace Kesh::Pylk::Common::Misc
