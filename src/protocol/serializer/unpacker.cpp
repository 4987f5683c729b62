#include "protocol/serializer/unpacker.h"

#include <string>

namespace Kesh::Pylk::Serializer {

Unpacker::Integer Unpacker::TakeWideInteger() {
    const auto extended = [](std::int64_t value) { return Integer{static_cast<std::uint64_t>(value), value < 0}; };
    switch (const std::uint8_t code = PeekCode()) {
        case 0xcc:
            return {TakeFixed<std::uint8_t>(), false};
        case 0xcd:
            return {TakeFixed<std::uint16_t>(), false};
        case 0xce:
            return {TakeFixed<std::uint32_t>(), false};
        case 0xcf:
            return {TakeFixed<std::uint64_t>(), false};
        case 0xd0:
            return extended(static_cast<std::int8_t>(TakeFixed<std::uint8_t>()));
        case 0xd1:
            return extended(static_cast<std::int16_t>(TakeFixed<std::uint16_t>()));
        case 0xd2:
            return extended(static_cast<std::int32_t>(TakeFixed<std::uint32_t>()));
        case 0xd3:
            return extended(static_cast<std::int64_t>(TakeFixed<std::uint64_t>()));
        default:
            if (code < 0x80 || code >= 0xe0) {
                ++_at;
                return extended(static_cast<std::int8_t>(code));
            }
            ThrowUnexpected("a number");
    }
}

void Unpacker::Skip() {
    for (std::size_t pending = 1; pending > 0; --pending) {
        const std::uint8_t code = PeekCode();
        if (code < 0x80 || code >= 0xe0 || code == 0xc0 || code == 0xc2 || code == 0xc3)
            ++_at;
        else if ((code & 0xf0) == 0x80 || code == 0xde || code == 0xdf)
            pending += 2 * TakeMapHeader();
        else if (IsArray())
            pending += TakeArrayHeader();
        else if ((code & 0xe0) == 0xa0 || (code >= 0xd9 && code <= 0xdb))
            TakeString();
        else if (code >= 0xc4 && code <= 0xc6)
            TakeBinary();
        else if (IsExtension())
            TakeBytes(TakeExtensionHeader().Size);
        else
            TakeNumber();
    }
}

void Unpacker::ThrowUnexpected(const char* wanted) const {
    static constexpr char digits[] = "0123456789abcdef";
    throw WireError(std::string("Expected ") + wanted + ", found code 0x" + digits[*_at >> 4] + digits[*_at & 15] +
                    " at byte " + std::to_string(Position()) + ".");
}

void Unpacker::ThrowCutShort() { throw WireError("The data ends before the value does."); }
void Unpacker::ThrowOutOfRange() { throw WireError("A number lies outside of its member's range."); }
void Unpacker::ThrowTooLarge() { throw WireError("The value would take too much memory."); }

}    // namespace Kesh::Pylk::Serializer
