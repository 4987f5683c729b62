/*
 * Turns the text of a warp request into a time span. Parse trims it, takes off the sign and lets
 * Split part the digits from the signs between them; it then pads the shorter forms to five
 * numbers and checks their ranges. Failure travels up as an empty optional until ParseTimeSpan
 * makes zero of it.
 */
#include "protocol/messages/warp_time.h"

#include <string_view>
#include <vector>

namespace Shared::Messages::Testing {
namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::string_view Trimmed(std::string_view text) {
    const auto isBlank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    return text;
}

/// Numbers and the signs between them: "1.02:30" gives 1, 2, 30 and ".:".
struct Parts {
    std::vector<std::int64_t> Numbers;
    std::string Signs;
    std::size_t LastDigits = 0;    // of the last number
};

std::optional<Parts> Split(std::string_view text) {
    constexpr std::size_t mostDigits = 8;    // keeps every sum below within 64 bits
    Parts parts;
    while (true) {
        std::int64_t number = 0;
        std::size_t digits = 0;
        for (; digits < text.size() && IsDigit(text[digits]); ++digits) {
            // A ninth digit refuses the whole text, even when the leading ones are zeros.
            if (digits == mostDigits) return std::nullopt;
            number = number * 10 + (text[digits] - '0');
        }
        // Refuses empty text, a sign at the end and two signs in a row, so there is always one
        // number more than there are signs.
        if (digits == 0) return std::nullopt;
        parts.Numbers.push_back(number);
        parts.LastDigits = digits;
        if (digits == text.size()) return parts;
        parts.Signs += text[digits];
        text.remove_prefix(digits + 1);
    }
}

std::optional<TimeSpan> Parse(std::string_view text) {
    text = Trimmed(text);
    // The minus counts for the whole span: "-1.12:00" is minus 36 hours. A plus or a blank behind
    // the minus fails in Split.
    const bool isNegative = text.starts_with('-');
    if (isNegative) text.remove_prefix(1);
    std::optional<Parts> parts = Split(text);
    if (!parts) return std::nullopt;

    // All forms become days, hours, minutes, seconds and ticks.
    std::vector<std::int64_t>& numbers = parts->Numbers;
    std::string& signs = parts->Signs;
    if (signs.ends_with("::.")) {
        if (parts->LastDigits > 7) return std::nullopt;
        // A tick is a seventh decimal of a second, so ".5" becomes 5,000,000 ticks.
        for (std::size_t digits = parts->LastDigits; digits < 7; ++digits) numbers.back() *= 10;
        signs.pop_back();
    } else {
        numbers.push_back(0);
    }
    if (signs == ":" || signs == ".:") {    // no seconds
        // The last number is already the ticks, so the seconds go in before it: "1.02:30" turns
        // from 1, 2, 30, 0 into 1, 2, 30, 0, 0.
        numbers.insert(numbers.end() - 1, 0);
        signs += ':';
    }
    if (signs == "::") {    // no days
        numbers.insert(numbers.begin(), 0);
        signs = ".::";
    }
    if (signs.empty()) {    // nothing but days
        numbers = {numbers[0], 0, 0, 0, 0};
        signs = ".::";
    }
    // Either pattern guarantees the five numbers that are indexed below; a text such as "1.2" ends
    // here.
    if (signs != ".::" && signs != ":::") return std::nullopt;

    const auto [days, hours, minutes, seconds, ticks] =
        std::tuple(numbers[0], numbers[1], numbers[2], numbers[3], numbers[4]);
    // One day below the last that fits, so that a time of day up to 23:59:59.9999999 can still be
    // added.
    constexpr std::int64_t mostDays = 10'675'198;    // in 64 bits of ticks
    if (days > mostDays || hours > 23 || minutes > 59 || seconds > 59) return std::nullopt;

    const TimeSpan span = TimeSpan::FromSeconds(((days * 24 + hours) * 60 + minutes) * 60 + seconds) + TimeSpan{ticks};
    return isNegative ? TimeSpan{} - span : span;
}

}    // namespace

std::optional<TimeSpan> WarpTimeRequest::ParseTimeSpan() const {
    return Parse(TimeSpanString.OrEmpty()).value_or(TimeSpan{});
}

}    // namespace Shared::Messages::Testing

using namespace Shared::Messages;
using namespace Shared::Messages::Testing;
RECORDS((WarpTimeRequest, BaseRequest), (WarpTimeResponse, BaseResponse), (ResetWarpTimeRequest, BaseRequest),
        (ResetWarpTimeResponse, BaseResponse))
