#include "foundation/util/base64.h"

#include <cstdint>

std::string ToBase64(std::string_view data) {
    constexpr const char* Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    text.reserve((data.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < data.size(); i += 3) {
        const std::string_view three = data.substr(i, 3);
        std::uint32_t bits = 0;
        for (std::size_t byte = 0; byte < 3; ++byte)
            bits = bits << 8 | (byte < three.size() ? static_cast<unsigned char>(three[byte]) : 0);
        for (std::size_t letter = 0; letter < 4; ++letter)
            text += letter <= three.size() ? Letters[bits >> (18 - 6 * letter) & 63] : '=';
    }
    return text;
}
