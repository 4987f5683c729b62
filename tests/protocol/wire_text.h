/*
 * Turns records into hexadecimal text for comparison, and such text back into bytes. Packed finds
 * the table by the static type T, Pack runs the packer and copies its output before the packer is
 * gone, and ToHex spells it out.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "protocol/serializer/record_codec.h"

/// Bytes as hexadecimal digits, without blanks.
inline std::string ToHex(std::span<const std::uint8_t> bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (const std::uint8_t byte : bytes) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}
inline std::vector<std::uint8_t> FromHex(std::string_view text) {
    // Understands lower-case digits, as ToHex writes them; an odd digit at the end is dropped.
    const auto digit = [](char c) { return c <= '9' ? c - '0' : c - 'a' + 10; };
    std::vector<std::uint8_t> bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += 2)
        bytes.push_back(static_cast<std::uint8_t>(digit(text[i]) << 4 | digit(text[i + 1])));
    return bytes;
}

/// What a reference to the record becomes, before compression.
inline std::vector<std::uint8_t> Pack(const Engine::RecordTable& table, const Object* record) {
    Kesh::Pylk::Serializer::Packer out;
    Kesh::Pylk::Serializer::WriteReferred(out, table, record);
    return {out.Written().begin(), out.Written().end()};
}
template <class T>
std::string Packed(const Ref<T>& record) {
    return ToHex(Pack(Engine::TableOf<T>(), record.Raw()));
}
