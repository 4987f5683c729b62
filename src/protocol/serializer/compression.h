#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "protocol/serializer/packer.h"

namespace Kesh::Pylk::Serializer {

/// A packed value as it is sent and stored: below 64 bytes as it is, otherwise an array of the
/// lengths (extension 98) and an LZ4 block for each.
std::vector<std::uint8_t> CompressValue(std::span<const std::uint8_t> packed);

/// The reverse, for whatever arrives: such an array, a single block (extension 99) or plain bytes.
class PlainValue {
public:
    /// Refuses lengths that no LZ4 block of the received size can reach before it takes memory.
    explicit PlainValue(std::span<const std::uint8_t> received);

    std::span<const std::uint8_t> Bytes() const { return _bytes; }
    bool WasCompressed() const { return _compressedSize > 0; }
    std::size_t CompressedSize() const { return _compressedSize; }    // bytes of `received` that it took

private:
    BorrowedBuffer _buffer;
    std::span<const std::uint8_t> _bytes;
    std::size_t _compressedSize = 0;
};

}    // namespace Kesh::Pylk::Serializer
