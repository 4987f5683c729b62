#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <span>

#include "engine/core/error.h"
#include "engine/math/quaternion.h"
#include "engine/math/vector.h"

static_assert(std::endian::native == std::endian::little, "buffers hold the lowest byte first");

/// A value as its raw bytes, lowest first, bit for bit.
template <class T>
struct ByteMap {
    using Bytes = std::array<std::uint8_t, sizeof(T)>;

    static Bytes ToByte(const T& value) { return std::bit_cast<Bytes>(value); }
    /// Both throw beyond the end and write nothing there.
    static T FromByte(std::span<const std::uint8_t> data, std::size_t startIndex = 0) {
        CheckRoom(data.size(), startIndex);
        Bytes bytes;
        std::memcpy(bytes.data(), data.data() + startIndex, bytes.size());
        return std::bit_cast<T>(bytes);
    }
    static void PackToByte(const T& value, std::span<std::uint8_t> data, std::size_t startIndex) {
        CheckRoom(data.size(), startIndex);
        std::memcpy(data.data() + startIndex, &value, sizeof(T));
    }

private:
    static void CheckRoom(std::size_t size, std::size_t startIndex) {
        if (startIndex > size || size - startIndex < sizeof(T))
            Engine::ThrowOutOfRange(startIndex + sizeof(T) - 1, size);
    }
};

using ShortByteMap = ByteMap<std::int16_t>;
using IntByteMap = ByteMap<std::int32_t>;
using FloatByteMap = ByteMap<float>;
using Vector3ByteMap = ByteMap<Vector3>;
using Vector4ByteMap = ByteMap<Quaternion>;    // any four floats

/// Writes and reads a buffer value by value: the index moves on by itself. The type of the value says
/// how many bytes it takes.
namespace ByteMapConverter {

template <class T>
void Pack(const T& value, std::span<std::uint8_t> data, std::size_t& index) {
    ByteMap<T>::PackToByte(value, data, index);
    index += sizeof(T);
}
template <class T>
T Unpack(std::span<const std::uint8_t> data, std::size_t& index) {
    const T value = ByteMap<T>::FromByte(data, index);
    index += sizeof(T);
    return value;
}
/// Any byte but 0 is true.
template <>
inline bool Unpack<bool>(std::span<const std::uint8_t> data, std::size_t& index) {
    return Unpack<std::uint8_t>(data, index) != 0;
}

}    // namespace ByteMapConverter
