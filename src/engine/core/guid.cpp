/*
 * Makes random identifiers and turns them into text and back. Parse and ToText share IsDashPlace
 * and take the bytes in array order, high digit first, so a parsed text comes back the same but in
 * lower case.
 */
#include "engine/core/guid.h"

#include <cstring>
#include <random>

namespace Engine {
namespace {

constexpr std::size_t TextLength = 36;

bool IsDashPlace(std::size_t place) { return place == 8 || place == 13 || place == 18 || place == 23; }

int DigitValue(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
    if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
    return -1;
}

}    // namespace

Guid Guid::New() {
    thread_local std::random_device device;
    Guid guid;
    for (std::size_t i = 0; i < guid.Bytes.size(); i += 4) {
        const std::uint32_t random = device();
        std::memcpy(&guid.Bytes[i], &random, 4);
    }
    // The high half becomes 4 and the low half stays random: 0xab turns into 0x4b. Below, the top
    // two bits become 10, so 0xff turns into 0xbf.
    guid.Bytes[6] = (guid.Bytes[6] & 0x0f) | 0x40;    // marks a random one
    guid.Bytes[8] = (guid.Bytes[8] & 0x3f) | 0x80;
    return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text) {
    if (text.size() != TextLength) return std::nullopt;

    Guid guid;
    std::size_t digits = 0;
    for (std::size_t place = 0; place < TextLength; ++place) {
        if (IsDashPlace(place)) {
            if (text[place] != '-') return std::nullopt;
            continue;
        }
        const int value = DigitValue(text[place]);
        if (value < 0) return std::nullopt;
        // Two digits go into one byte: for "a7" it is 0x0a first, then 0x0a << 4 | 7 = 0xa7.
        guid.Bytes[digits / 2] = static_cast<std::uint8_t>(guid.Bytes[digits / 2] << 4 | value);
        ++digits;
    }
    return guid;
}

std::string Guid::ToText() const {
    std::string text;
    text.reserve(TextLength);
    for (const std::uint8_t byte : Bytes) {
        // The size is the place of the next character; after four bytes it is 8, so a dash comes
        // first.
        if (IsDashPlace(text.size())) text += '-';
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

}    // namespace Engine
