#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <limits>
#include <span>
#include <string_view>

#include "protocol/serializer/packer.h"
#include "protocol/serializer/wire_error.h"

namespace Kesh::Pylk::Serializer {

/// What the records of a received message may take in memory; honest ones stay far below. Without a
/// limit, records that arrive as a byte each and are compressed would take 100 KB for each byte received.
constexpr std::size_t MemoryFor(std::size_t received) { return (std::size_t{16} << 20) + 64 * received; }

/// Reads MessagePack that nobody has checked. Whatever does not fit throws WireError; no announced
/// length is believed beyond the bytes that are there.
class Unpacker {
public:
    explicit Unpacker(std::span<const std::uint8_t> bytes) : Unpacker(bytes, MemoryFor(bytes.size())) {}
    Unpacker(std::span<const std::uint8_t> bytes, std::size_t memory)
        : _start(bytes.data()),
          _at(bytes.data()),
          _end(bytes.data() + bytes.size()),
          _items(bytes.size()),
          _memory(memory) {}

    std::size_t Position() const { return static_cast<std::size_t>(_at - _start); }
    std::size_t Left() const { return static_cast<std::size_t>(_end - _at); }
    const std::uint8_t* Next() const { return _at; }
    void Advance(std::size_t bytes) { _at += bytes; }    // only over bytes that were looked at

    std::uint8_t PeekCode() const {
        if (_at == _end) ThrowCutShort();
        return *_at;
    }
    bool TakeNil() {
        if (PeekCode() != 0xc0) return false;
        ++_at;
        return true;
    }

    bool TakeBool() {
        const std::uint8_t code = PeekCode();
        if (code != 0xc2 && code != 0xc3) ThrowUnexpected("a boolean");
        ++_at;
        return code == 0xc3;
    }
    /// Any encoding of a whole number that lies between the limits of N.
    template <class N>
    N TakeInteger() {
        const std::uint8_t code = PeekCode();
        if (code < 0x80) {
            ++_at;
            return static_cast<N>(code);
        }
        const Integer number = TakeWideInteger();
        const bool fits = number.IsNegative
                              ? std::is_signed_v<N> && static_cast<std::int64_t>(number.Bits) >=
                                                           static_cast<std::int64_t>(std::numeric_limits<N>::min())
                              : number.Bits <= static_cast<std::uint64_t>(std::numeric_limits<N>::max());
        if (!fits) ThrowOutOfRange();
        return static_cast<N>(number.Bits);
    }
    /// A floating-point number; whole numbers are welcome too.
    double TakeNumber() {
        const std::uint8_t code = PeekCode();
        if (code == 0xca) return std::bit_cast<float>(TakeFixed<std::uint32_t>());
        if (code == 0xcb) return std::bit_cast<double>(TakeFixed<std::uint64_t>());
        if (code < 0x80) {
            ++_at;
            return code;
        }
        const Integer number = TakeWideInteger();
        return number.IsNegative ? static_cast<double>(static_cast<std::int64_t>(number.Bits))
                                 : static_cast<double>(number.Bits);
    }

    std::string_view TakeString() {
        const std::uint8_t code = PeekCode();
        std::size_t size;
        if ((code & 0xe0) == 0xa0) {
            ++_at;
            size = code & 0x1f;
        } else if (code >= 0xd9 && code <= 0xdb) {
            size = TakeSize(code - 0xd9);
        } else {
            ThrowUnexpected("a string");
        }
        const std::span<const std::uint8_t> bytes = TakeBytes(size);
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }
    std::span<const std::uint8_t> TakeBinary() {
        const std::uint8_t code = PeekCode();
        if (code < 0xc4 || code > 0xc6) ThrowUnexpected("binary data");
        return TakeBytes(TakeSize(code - 0xc4));
    }
    bool IsArray() const {
        const std::uint8_t code = PeekCode();
        return (code & 0xf0) == 0x90 || code == 0xdc || code == 0xdd;
    }
    std::size_t TakeArrayHeader() {
        const std::uint8_t code = PeekCode();
        if ((code & 0xf0) == 0x90) {
            ++_at;
            return Counted(code & 0x0f, 1);
        }
        if (code != 0xdc && code != 0xdd) ThrowUnexpected("an array");
        return Counted(TakeSize(code - 0xdc + 1), 1);
    }
    std::size_t TakeMapHeader() {
        const std::uint8_t code = PeekCode();
        if ((code & 0xf0) == 0x80) {
            ++_at;
            return Counted(code & 0x0f, 2);
        }
        if (code != 0xde && code != 0xdf) ThrowUnexpected("a map");
        return Counted(TakeSize(code - 0xde + 1), 2);
    }

    struct Extension {
        std::int8_t Type;
        std::size_t Size;
    };
    bool IsExtension() const {
        const std::uint8_t code = PeekCode();
        return (code >= 0xc7 && code <= 0xc9) || (code >= 0xd4 && code <= 0xd8);
    }
    Extension TakeExtensionHeader() {
        const std::uint8_t code = PeekCode();
        if (!IsExtension()) ThrowUnexpected("an extension");
        std::size_t size;
        if (code >= 0xd4) {
            ++_at;
            size = std::size_t{1} << (code - 0xd4);
        } else {
            size = TakeSize(code - 0xc7);
        }
        if (_at == _end) ThrowCutShort();
        return {static_cast<std::int8_t>(*_at++), size};
    }
    std::span<const std::uint8_t> TakeBytes(std::size_t size) {
        if (size > Left()) ThrowCutShort();
        _at += size;
        return {_at - size, size};
    }

    /// Comes before memory is taken for records and lists.
    void ClaimMemory(std::size_t bytes) {
        if (bytes > _memory) ThrowTooLarge();
        _memory -= bytes;
    }

    /// One whole value with everything nested in it, however deep.
    void Skip();

    [[noreturn]] void ThrowUnexpected(const char* wanted) const;

private:
    struct Integer {
        std::uint64_t Bits;
        bool IsNegative;
    };
    Integer TakeWideInteger();

    template <class N>
    N TakeFixed() {
        if (Left() < 1 + sizeof(N)) ThrowCutShort();
        N number;
        std::memcpy(&number, _at + 1, sizeof number);
        _at += 1 + sizeof number;
        return SwapBytes(number);
    }
    /// The size behind a header byte, in 1, 2 or 4 bytes for width 0, 1 or 2.
    std::size_t TakeSize(int width) {
        return width == 0   ? TakeFixed<std::uint8_t>()
               : width == 1 ? TakeFixed<std::uint16_t>()
                            : TakeFixed<std::uint32_t>();
    }
    /// Every announced value costs at least a byte somewhere, so all headers of a message together
    /// cannot announce more than its length.
    std::size_t Counted(std::size_t count, std::size_t valuesEach) {
        if (count > _items / valuesEach) ThrowCutShort();
        _items -= count * valuesEach;
        return count;
    }
    [[noreturn]] static void ThrowCutShort();
    [[noreturn]] static void ThrowOutOfRange();
    [[noreturn]] static void ThrowTooLarge();

    const std::uint8_t* _start;
    const std::uint8_t* _at;
    const std::uint8_t* _end;
    std::size_t _items;     // values that headers may still announce
    std::size_t _memory;    // bytes that may still be claimed
};

}    // namespace Kesh::Pylk::Serializer
