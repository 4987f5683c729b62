#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <memory>
#include <span>
#include <string_view>
#include <utility>

namespace Kesh::Pylk::Serializer {

static_assert(std::endian::native == std::endian::little);
inline std::uint8_t SwapBytes(std::uint8_t value) { return value; }
inline std::uint16_t SwapBytes(std::uint16_t value) { return __builtin_bswap16(value); }
inline std::uint32_t SwapBytes(std::uint32_t value) { return __builtin_bswap32(value); }
inline std::uint64_t SwapBytes(std::uint64_t value) { return __builtin_bswap64(value); }

/// A block of memory that is not cleared when it grows. Taking one out of the thread's drawer and
/// putting it back saves an allocation per message.
class Buffer {
public:
    Buffer() = default;
    Buffer(Buffer&& other) noexcept : _data(std::move(other._data)), _capacity(std::exchange(other._capacity, 0)) {}
    Buffer& operator=(Buffer&& other) noexcept {
        std::swap(_data, other._data);
        std::swap(_capacity, other._capacity);
        return *this;
    }

    std::uint8_t* Data() const { return _data.get(); }
    std::size_t Capacity() const { return _capacity; }

    /// Keeps the first `used` bytes.
    void Grow(std::size_t used, std::size_t needed) {
        const std::size_t capacity = std::max({needed, _capacity * 2, std::size_t{4096}});
        std::unique_ptr<std::uint8_t[]> bigger(new std::uint8_t[capacity]);
        if (used) std::memcpy(bigger.get(), _data.get(), used);
        _data = std::move(bigger);
        _capacity = capacity;
    }

private:
    std::unique_ptr<std::uint8_t[]> _data;
    std::size_t _capacity = 0;
};

/// A buffer borrowed for one reading or writing, from two that each thread keeps. Hooks of records
/// may read and write in turn, so each borrower has its own.
class BorrowedBuffer : public Buffer {
public:
    BorrowedBuffer() {
        for (Buffer& kept : Drawer())
            if (kept.Capacity() > Capacity()) std::swap<Buffer>(*this, kept);
    }
    ~BorrowedBuffer() {
        if (Capacity() > LargestKept) return;
        for (Buffer& kept : Drawer())
            if (kept.Capacity() < Capacity()) std::swap<Buffer>(*this, kept);
    }

private:
    static constexpr std::size_t LargestKept = 4 << 20;
    static std::array<Buffer, 2>& Drawer() {
        thread_local std::array<Buffer, 2> drawer;
        return drawer;
    }
};

/// Writes MessagePack, every number and header in its shortest form. Plain values do not look whether
/// there is room for them: MakeRoom() or a key comes first.
class Packer {
public:
    std::span<const std::uint8_t> Written() const { return {_buffer.Data(), Size()}; }

    /// For one plain value.
    void MakeRoom() { Reserve(ValueRoom); }

    void PutNil() { Append(0xc0); }
    void PutBool(bool value) { Append(value ? 0xc3 : 0xc2); }

    void PutUnsigned(std::uint64_t value) {
        if (value < 0x80)
            Append(static_cast<std::uint8_t>(value));
        else if (value <= 0xff)
            Append(0xcc, static_cast<std::uint8_t>(value));
        else if (value <= 0xffff)
            Append(0xcd, static_cast<std::uint16_t>(value));
        else if (value <= 0xffffffff)
            Append(0xce, static_cast<std::uint32_t>(value));
        else
            Append(0xcf, value);
    }
    void PutSigned(std::int64_t value) {
        if (value >= 0) return PutUnsigned(static_cast<std::uint64_t>(value));
        if (value >= -32)
            Append(static_cast<std::uint8_t>(value));
        else if (value >= INT8_MIN)
            Append(0xd0, static_cast<std::uint8_t>(value));
        else if (value >= INT16_MIN)
            Append(0xd1, static_cast<std::uint16_t>(value));
        else if (value >= INT32_MIN)
            Append(0xd2, static_cast<std::uint32_t>(value));
        else
            Append(0xd3, static_cast<std::uint64_t>(value));
    }
    /// The long form of a 32-bit number, also when a shorter one would do.
    void PutFixedInt32(std::int32_t value) { Append(0xd2, static_cast<std::uint32_t>(value)); }
    void PutFloat(float value) { Append(0xca, std::bit_cast<std::uint32_t>(value)); }
    void PutDouble(double value) { Append(0xcb, std::bit_cast<std::uint64_t>(value)); }

    void PutString(std::string_view text) {
        Reserve(text.size() + 5);
        if (text.size() < 32)
            Append(static_cast<std::uint8_t>(0xa0 | text.size()));
        else
            AppendHeader(0xd9, text.size());
        AppendBytes(text.data(), text.size());
    }
    void PutBinary(std::span<const std::uint8_t> bytes) {
        Reserve(bytes.size() + 5);
        AppendHeader(0xc4, bytes.size());
        AppendBytes(bytes.data(), bytes.size());
    }
    void PutArrayHeader(std::size_t count) { PutCount(count, 0x90, 0xdc); }
    void PutMapHeader(std::size_t count) { PutCount(count, 0x80, 0xde); }

    void PutExtensionHeader(std::int8_t type, std::size_t size) {
        Reserve(6);
        if (std::has_single_bit(size) && size <= 16)
            Append(static_cast<std::uint8_t>(0xd4 + std::countr_zero(size)));
        else
            AppendHeader(0xc7, size);
        Append(static_cast<std::uint8_t>(type));
    }
    void PutBytes(std::span<const std::uint8_t> bytes) {
        Reserve(bytes.size());
        AppendBytes(bytes.data(), bytes.size());
    }

    /// A binary that is written in place: `write` gets room for `most` bytes and returns how many it used.
    template <class Write>
    void PutBinary32(std::size_t most, Write write) {
        Reserve(most + 5);
        const std::size_t size = write(_at + 5);
        Append(0xc6, static_cast<std::uint32_t>(size));
        _at += size;
    }

    /// A key that is ready to be written, with room for its value. A block of fixed size is copied
    /// faster than the key's true length.
    template <std::size_t Block>
    void PutPrepared(const std::array<std::uint8_t, Block>& block, std::size_t size) {
        constexpr std::size_t usual = 32;
        Reserve(Block + ValueRoom);
        std::memcpy(_at, block.data(), usual);
        if (size > usual) std::memcpy(_at + usual, block.data() + usual, Block - usual);
        _at += size;
    }

private:
    static constexpr std::size_t ValueRoom = 16;

    void PutCount(std::size_t count, std::uint8_t small, std::uint8_t wide) {
        Reserve(5);
        if (count < 16)
            Append(static_cast<std::uint8_t>(small | count));
        else if (count <= 0xffff)
            Append(wide, static_cast<std::uint16_t>(count));
        else
            Append(wide + 1, static_cast<std::uint32_t>(count));
    }

    std::size_t Size() const { return static_cast<std::size_t>(_at - _buffer.Data()); }
    void Reserve(std::size_t bytes) {
        if (static_cast<std::size_t>(_end - _at) < bytes) Grow(bytes);
    }
    [[gnu::noinline]] void Grow(std::size_t bytes) {
        const std::size_t size = Size();
        _buffer.Grow(size, size + bytes);
        _at = _buffer.Data() + size;
        _end = _buffer.Data() + _buffer.Capacity();
    }
    void Append(std::uint8_t byte) { *_at++ = byte; }
    template <class N>
    void Append(std::uint8_t code, N number) {
        std::uint8_t* const at = _at;    // bytes might overwrite the member, for all the compiler knows
        number = SwapBytes(number);
        *at = code;
        std::memcpy(at + 1, &number, sizeof number);
        _at = at + 1 + sizeof number;
    }
    /// Strings, binaries and extensions have their 8, 16 and 32 bit headers behind one another.
    void AppendHeader(std::uint8_t first, std::size_t size) {
        if (size <= 0xff)
            Append(first, static_cast<std::uint8_t>(size));
        else if (size <= 0xffff)
            Append(first + 1, static_cast<std::uint16_t>(size));
        else
            Append(first + 2, static_cast<std::uint32_t>(size));
    }
    void AppendBytes(const void* bytes, std::size_t size) {
        if (size) std::memcpy(_at, bytes, size);
        _at += size;
    }

    BorrowedBuffer _buffer;
    std::uint8_t* _at = _buffer.Data();
    std::uint8_t* _end = _buffer.Data() + _buffer.Capacity();
};

}    // namespace Kesh::Pylk::Serializer
