/*
 * Turns numbers and texts into strings for the screens, keeping no state between calls. The two
 * kilo formats share one helper and differ in the blank before the suffix, while both currency
 * formats regroup the digits with blanks. Case changes and escaping work byte by byte.
 */
#include "foundation/util/ui_utils.h"

#include <algorithm>
#include <cctype>

#include "foundation/util/format.h"

namespace {

std::string ShortNumber(float number, const char* blank) {
    if (number < 10'000) return FormatNumber(number);

    const bool isMillions = number >= 1'000'000;
    const float shown = number / (isMillions ? 1'000'000.0f : 1'000.0f);
    // One decimal is asked for while few digits stand before the point: 12345 is shown as 12.3K,
    // but 123456 as 123K; 1.2M has one, 12M none.
    const bool hasDecimal = isMillions ? number < 10'000'000 : number < 100'000;
    return FormatNumber(shown, hasDecimal ? "0.#" : "#,0") + blank + (isMillions ? "M" : "K");
}

std::string WithBlanksBetweenGroups(std::string number) {
    std::replace(number.begin(), number.end(), ',', ' ');
    return number;
}

}    // namespace

std::string UIUtils::KiloFormatWithoutSpace(float number) { return ShortNumber(number, ""); }
std::string UIUtils::KiloFormat(float number) { return ShortNumber(number, " "); }

std::string UIUtils::CurrencyFormat(float number) { return WithBlanksBetweenGroups(FormatNumber(number, "#,0")); }
std::string UIUtils::CurrencyFormat(std::uint64_t number) {
    return WithBlanksBetweenGroups(FormatNumber(number, "#,0"));
}

Text UIUtils::GetStringWithUpperLetter(Text text) {
    // The blank check comes first, as index 0 needs a letter there. toupper is undefined for
    // negative values, hence the cast to unsigned char.
    if (!text.IsBlank()) text.Edit()[0] = static_cast<char>(std::toupper(static_cast<unsigned char>((*text)[0])));
    return text;
}

std::string UIUtils::GetUpperString(std::string_view text) {
    std::string upper(text);
    for (char& letter : upper) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return upper;
}

std::string UIUtils::GetLowerString(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return lower;
}

std::string UIUtils::GetEscapeURL(std::string_view text) {
    std::string escaped;
    for (const unsigned char letter : text) {
        // Letters, digits and these four marks pass unchanged.
        if (std::isalnum(letter) || std::string_view("-_.~").find(letter) != std::string_view::npos) {
            escaped += static_cast<char>(letter);
        } else {
            escaped += '%';
            // The upper four bits give the first digit, the lower four the second: '/' is 47, so 2
            // and 15, "%2F".
            escaped += "0123456789ABCDEF"[letter >> 4];
            escaped += "0123456789ABCDEF"[letter & 15];
        }
    }
    return escaped;
}
