#include "foundation/util/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>

namespace {

/// 0.Digits × 10^Point: the decimal digits that a number is written with.
struct Decimal {
    bool IsNegative = false;
    std::string Digits;
    int Point = 0;

    /// Keeps so many decimals.
    void Round(int decimals) {
        const int kept = Point + decimals;
        if (kept >= static_cast<int>(Digits.size())) return;
        if (kept < 0) return Digits.clear();

        const bool isUp = Digits[kept] >= '5';
        Digits.resize(kept);
        if (!isUp) return;
        int place = kept - 1;
        for (; place >= 0 && Digits[place] == '9'; --place) Digits[place] = '0';
        if (place >= 0) {
            ++Digits[place];
        } else {
            Digits.insert(Digits.begin(), '1');
            ++Point;
        }
    }
    bool IsZero() const { return Digits.find_first_not_of('0') == std::string::npos; }
    char DigitAt(int place) const {    // 0 is the first behind the point, -1 the one before it
        const int index = Point + place;
        return index >= 0 && index < static_cast<int>(Digits.size()) ? Digits[index] : '0';
    }
};

template <class T>
Decimal ToDecimal(T value) {
    char text[64] = {};
    const char* end;
    if constexpr (std::is_floating_point_v<T>)
        end = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific).ptr;    // 1.234e+05
    else
        end = std::to_chars(text, text + sizeof text, value).ptr;

    Decimal decimal;
    std::string_view rest(text, end - text);
    if (rest.starts_with('-')) {
        decimal.IsNegative = true;
        rest.remove_prefix(1);
    }
    const std::size_t exponent = std::min(rest.find('e'), rest.size());
    for (const char letter : rest.substr(0, exponent))
        if (letter != '.') decimal.Digits += letter;
    decimal.Point = std::is_floating_point_v<T> ? 1 + std::atoi(rest.data() + exponent + 1)
                                                : static_cast<int>(decimal.Digits.size());
    return decimal;
}

/// The part of a pattern that stands for the digits, and what it asks for.
struct NumberPattern {
    std::string_view Before, After;
    int LeastDigits = 0;    // before the point
    int LeastDecimals = 0, MostDecimals = 0;
    bool HasGroups = false;
    bool IsPercent = false;

    explicit NumberPattern(std::string_view pattern) {
        const std::size_t first = std::min(pattern.find_first_of("0#"), pattern.size());
        const std::size_t last = std::min(pattern.find_last_of("0#"), pattern.size() - 1) + 1;
        Before = pattern.substr(0, first);
        After = pattern.substr(std::max(first, last));
        IsPercent = pattern.find('%') != std::string_view::npos;

        const std::string_view digits = pattern.substr(first, last - first);
        const std::size_t point = std::min(digits.find('.'), digits.size());
        const std::string_view whole = digits.substr(0, point), decimals = digits.substr(point);
        HasGroups = whole.find(',') != std::string_view::npos;
        if (const std::size_t zero = whole.find('0'); zero != std::string_view::npos)
            LeastDigits = static_cast<int>(whole.size() - zero - std::count(whole.begin() + zero, whole.end(), ','));
        MostDecimals = std::max(0, static_cast<int>(decimals.size()) - 1);
        if (const std::size_t zero = decimals.rfind('0'); zero != std::string_view::npos)
            LeastDecimals = static_cast<int>(zero);
    }
};

std::string Write(Decimal number, const NumberPattern& pattern) {
    if (pattern.IsPercent) number.Point += 2;
    number.Round(pattern.MostDecimals);

    std::string text = number.IsNegative && !number.IsZero() ? "-" : "";
    text += pattern.Before;
    int wholeDigits = number.IsZero() ? 0 : std::max(number.Point, 0);
    while (wholeDigits > 0 && number.DigitAt(-wholeDigits) == '0') --wholeDigits;
    wholeDigits = std::max(wholeDigits, pattern.LeastDigits);
    for (int place = -wholeDigits; place < 0; ++place) {
        text += number.DigitAt(place);
        if (pattern.HasGroups && place < -1 && (place + 1) % 3 == 0) text += ',';
    }

    int decimals = pattern.MostDecimals;
    while (decimals > pattern.LeastDecimals && number.DigitAt(decimals - 1) == '0') --decimals;
    if (decimals > 0) text += '.';
    for (int place = 0; place < decimals; ++place) text += number.DigitAt(place);
    return text += pattern.After;
}

template <class T>
std::string WriteNumber(T value, std::string_view pattern) {
    if constexpr (std::is_floating_point_v<T>) {
        if (std::isnan(value)) return "NaN";
        if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
        // Beyond this the shortest form has an exponent.
        if (pattern.empty() && value != 0 && (std::abs(value) >= 1e15 || std::abs(value) < 1e-5)) {
            char text[32];
            return {text, std::to_chars(text, text + sizeof text, value, std::chars_format::scientific).ptr};
        }
    }
    return Write(ToDecimal(value), NumberPattern(pattern.empty() ? "0.####################" : pattern));
}

}    // namespace

std::string FormatNumber(double value, std::string_view pattern) { return WriteNumber(value, pattern); }
std::string FormatNumber(float value, std::string_view pattern) { return WriteNumber(value, pattern); }
std::string FormatNumber(std::int64_t value, std::string_view pattern) { return WriteNumber(value, pattern); }
std::string FormatNumber(std::uint64_t value, std::string_view pattern) { return WriteNumber(value, pattern); }

std::string FormatValue::ToText(std::string_view pattern) const {
    switch (_kind) {
        case Kind::Whole:
            return FormatNumber(_whole, pattern);
        case Kind::Natural:
            return FormatNumber(_natural, pattern);
        case Kind::Float:
            return FormatNumber(_float, pattern);
        case Kind::Double:
            return FormatNumber(_double, pattern);
        default:
            return _text;
    }
}

std::string FormatValues(std::string_view text, std::initializer_list<FormatValue> values) {
    std::string result;
    result.reserve(text.size() + 16 * values.size());
    while (!text.empty()) {
        const std::size_t brace = std::min(text.find_first_of("{}"), text.size());
        result += text.substr(0, brace);
        text.remove_prefix(brace);
        if (text.size() > 1 && text[0] == text[1]) {    // a doubled brace
            result += text[0];
            text.remove_prefix(2);
            continue;
        }

        const std::size_t end = text.find('}');
        if (text.empty() || text[0] != '{' || end == std::string_view::npos) {
            result += text.substr(0, 1);
            text.remove_prefix(std::min<std::size_t>(1, text.size()));
            continue;
        }
        const std::string_view placeholder = text.substr(1, end - 1);
        std::size_t number = values.size();
        const char* numberEnd =
            std::from_chars(placeholder.data(), placeholder.data() + placeholder.size(), number).ptr;
        std::string_view pattern(numberEnd, placeholder.data() + placeholder.size() - numberEnd);
        const bool isPlaceholder = numberEnd != placeholder.data() && (pattern.empty() || pattern[0] == ':');
        if (isPlaceholder && number < values.size()) {
            if (!pattern.empty()) pattern.remove_prefix(1);
            result += values.begin()[number].ToText(pattern);
        } else {
            result += text.substr(0, end + 1);
        }
        text.remove_prefix(end + 1);
    }
    return result;
}
