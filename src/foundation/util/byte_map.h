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

/// Writes and reads a buffer value by value, as raw bytes, lowest first, bit for bit: the index moves on by itself.
/// What would go beyond the end throws and writes nothing. One thread at a time.
namespace ByteMapConverter {

inline void CheckRoom(std::size_t size, std::size_t startIndex, std::size_t needed) {
    if (startIndex > size || size - startIndex < needed) Engine::ThrowOutOfRange(startIndex + needed - 1, size);
}

template <class T>
T From(std::span<const std::uint8_t> data, std::size_t startIndex) {
    CheckRoom(data.size(), startIndex, sizeof(T));
    std::array<std::uint8_t, sizeof(T)> bytes;
    std::memcpy(bytes.data(), data.data() + startIndex, sizeof(T));
    return std::bit_cast<T>(bytes);
}
/// Any byte but 0 is true.
template <>
inline bool From<bool>(std::span<const std::uint8_t> data, std::size_t startIndex) {
    return From<std::uint8_t>(data, startIndex) != 0;
}
template <class T>
T Unpack(std::span<const std::uint8_t> data, std::size_t& index) {
    const T value = From<T>(data, index);
    index += sizeof(T);
    return value;
}
template <class T>
void Pack(const T& value, std::span<std::uint8_t> data, std::size_t& index) {
    CheckRoom(data.size(), index, sizeof(T));
    std::memcpy(data.data() + index, &value, sizeof(T));
    index += sizeof(T);
}

template <std::size_t Size>
inline std::array<std::uint8_t, Size> SharedBytes;
/// All values of a size share a buffer: the next call overwrites it.
template <class T>
const std::array<std::uint8_t, sizeof(T)>& ToBytes(const T& value) {
    return SharedBytes<sizeof(T)> = std::bit_cast<std::array<std::uint8_t, sizeof(T)>>(value);
}

inline constexpr auto& ShortToByte = ToBytes<std::int16_t>;
inline constexpr auto& IntToByte = ToBytes<std::int32_t>;
inline constexpr auto& FloatToByte = ToBytes<float>;
inline constexpr auto& Vector3ToByte = ToBytes<Vector3>;
inline constexpr auto& Vector4ToByte = ToBytes<Quaternion>;

inline constexpr auto& PackBoolToByte = Pack<bool>;
inline constexpr auto& PackByteToByte = Pack<std::uint8_t>;
inline constexpr auto& PackShortToByte = Pack<std::int16_t>;
inline constexpr auto& PackIntToByte = Pack<std::int32_t>;
inline constexpr auto& PackFloatToByte = Pack<float>;
inline constexpr auto& PackVector3ToByte = Pack<Vector3>;
inline constexpr auto& PackVector4ToByte = Pack<Quaternion>;

inline constexpr auto& UnpackBoolFromByte = Unpack<bool>;
inline constexpr auto& UnpackByteFromByte = Unpack<std::uint8_t>;
inline constexpr auto& UnpackShortFromByte = Unpack<std::int16_t>;
inline constexpr auto& UnpackIntFromByte = Unpack<std::int32_t>;
inline constexpr auto& UnpackFloatFromByte = Unpack<float>;
inline constexpr auto& UnpackVector3FromByte = Unpack<Vector3>;
inline constexpr auto& UnpackVector4FromByte = Unpack<Quaternion>;

// From a place, without an index that moves.
inline constexpr auto& ShortFromByte = From<std::int16_t>;
inline constexpr auto& IntFromByte = From<std::int32_t>;
inline constexpr auto& FloatFromByte = From<float>;
inline constexpr auto& Vector3FromByte = From<Vector3>;
inline constexpr auto& Vector4FromByte = From<Quaternion>;

}    // namespace ByteMapConverter

struct BytesOfTwo {
    std::uint8_t V1, V2;
};
struct BytesOfFour {
    std::uint8_t V1, V2, V3, V4;
};
struct BytesOfVector3 {
    std::uint8_t VX1, VX2, VX3, VX4, VY1, VY2, VY3, VY4, VZ1, VZ2, VZ3, VZ4;
};
struct BytesOfVector4 {
    std::uint8_t VX1, VX2, VX3, VX4, VY1, VY2, VY3, VY4, VZ1, VZ2, VZ3, VZ4, VW1, VW2, VW3, VW4;
};

/// A value whose bytes have names.
template <class T, class Names>
struct ByteMap : Names {
    using Bytes = std::array<std::uint8_t, sizeof(T)>;

    static ByteMap Create(const T& value) { return {std::bit_cast<Names>(value)}; }
    T Value() const { return std::bit_cast<T>(GetBytes()); }
    Bytes GetBytes() const { return std::bit_cast<Bytes>(static_cast<const Names&>(*this)); }
    void PackToByte(const T& value, std::span<std::uint8_t> data, std::size_t startIndex) {
        ByteMapConverter::Pack(value, data, startIndex);
        *this = Create(value);
    }
    T UnpackFromByte(std::span<const std::uint8_t> data, std::size_t startIndex) {
        *this = Create(FromByte(data, startIndex));
        return Value();
    }

    static Bytes ToByte(const T& value) { return std::bit_cast<Bytes>(value); }
    static T FromByte(std::span<const std::uint8_t> data, std::size_t startIndex = 0) {
        return ByteMapConverter::From<T>(data, startIndex);
    }
    static T ToValue(std::span<const std::uint8_t> data, std::size_t& index) {
        return ByteMapConverter::Unpack<T>(data, index);
    }
};

using ShortByteMap = ByteMap<std::int16_t, BytesOfTwo>;
using IntByteMap = ByteMap<std::int32_t, BytesOfFour>;
using FloatByteMap = ByteMap<float, BytesOfFour>;
using Vector3ByteMap = ByteMap<Vector3, BytesOfVector3>;
using Vector4ByteMap = ByteMap<Quaternion, BytesOfVector4>;    // any four floats
