/*
 * Turns the text values of configs into lists, whole numbers and moments in UTC. The number and
 * date parsers accept a text only as a whole and throw an Error that quotes it, so a typing
 * mistake does not become a half-read value. Dates pass through two patterns, one for the date and
 * one for the rest, then through range checks, and the offset is applied last.
 */
#include "model/configs/parse.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <regex>

#include "engine/core/error.h"
#include "foundation/util/ui_utils.h"

namespace Shared::Messages::Configs {

std::vector<std::string> FilledParts(std::string_view text, char separator) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        // Without a further separator find gives npos, which min cuts to the end of the text, so
        // the last part needs no special case. "a,,b" gives "a", then end 0 and no part, then "b".
        const std::size_t end = std::min(text.find(separator), text.size());
        if (end > 0) parts.emplace_back(text.substr(0, end));
        // The separator goes with the part, but the last part has none behind it; min keeps
        // remove_prefix within the text, where a larger count would be undefined.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

int32_t ParseInt(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n";
    const std::size_t first = std::min(text.find_first_not_of(Blanks), text.size());
    // For "  42 " first is 2 and the last digit stands at 3, so the length is 2. In a text of
    // blanks alone the npos + 1 becomes 0 and the length wraps to a huge value, which substr cuts
    // to an empty view at the end; from_chars then reports an error.
    std::string_view number = text.substr(first, text.find_last_not_of(Blanks) + 1 - first);
    // from_chars takes a minus but no plus, so "+7" loses its sign first. "+-7" keeps the plus and
    // is therefore refused instead of being read as -7.
    if (number.size() > 1 && number[0] == '+' && number[1] != '-') number.remove_prefix(1);

    int32_t value = 0;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
    // The error code covers a text without digits and a value out of range, such as 2147483648.
    // The end pointer catches what is left over, as in "12a".
    if (error != std::errc() || end != number.data() + number.size())
        throw Error("'" + std::string(text) + "' is no whole number");
    return value;
}

namespace {

/// From three letters on; 0 for what is no month.
int MonthNamed(const std::string& text) {
    constexpr std::string_view Names[] = {"january", "february", "march",     "april",   "may",      "june",
                                          "july",    "august",   "september", "october", "november", "december"};
    const std::string name = UIUtils::GetLowerString(text);
    // The given text has to be the beginning of a full name, so "sep", "sept" and "september" all
    // fit, but "septem." does not.
    const auto found = std::ranges::find_if(Names, [&](std::string_view month) { return month.starts_with(name); });
    // Short texts are dropped here because "ma" would already find March, and an empty text, which
    // an unmatched group gives, would find January. "sept" stands at index 8 and returns 9.
    return name.size() < 3 || found == std::end(Names) ? 0 : static_cast<int>(found - Names) + 1;
}

}    // namespace

DateTime ParseDateTime(std::string_view text) {
    // Each of the four spellings has its own three groups, numbered 1 to 12 from left to right,
    // and the sums below rely on these numbers. A new spelling belongs at the end, or the numbers
    // must be adapted.
    static const std::regex Date(
        R"(\s*(?:(\d{4})[-/](\d{1,2})[-/](\d{1,2})|(\d{1,2})/(\d{1,2})/(\d{4}))"    // year first, or month first
        R"(|(\d{1,2}) ([A-Za-z]+),? (\d{4})|([A-Za-z]+) (\d{1,2}),? (\d{4})))");    // 1 January 2024, January 1, 2024
    // Every part is optional, so a date alone means midnight UTC. Groups 1 to 4 are hour, minute,
    // second and fraction, 5 is the letter of AM or PM, 6 is Z, and 7 to 9 are the sign, hours and
    // minutes of the offset.
    static const std::regex Time(
        R"((?:[T ]\s*(\d{1,2}):(\d{2})(?::(\d{2})(?:\.(\d{1,7}))?)?(?: ?([AaPp])[Mm])?)?\s*(?:(Z)|([+-])(\d{2}):?(\d{2})?)?\s*)");
    std::cmatch date, time;
    const char* end = text.data() + text.size();
    const auto fail = [&] { throw Error("'" + std::string(text) + "' is no date and time"); };
    // match_continuous ties the date to the start of the text. The time pattern then has to match
    // from the end of the date to the end of the text, so anything left over fails. The order
    // matters: date[0].second is usable only after the first match.
    if (!std::regex_search(text.data(), end, date, Date, std::regex_constants::match_continuous) ||
        !std::regex_match(date[0].second, end, time, Time))
        fail();
    // An absent part counts as 0, which lets the sums below pick the one spelling that matched.
    // The patterns allow at most four digits for these parts, so stoi cannot overflow.
    const auto number = [](const auto& part) { return part.matched ? std::stoi(part) : 0; };

    const int year = number(date[1]) + number(date[6]) + number(date[9]) + number(date[12]);    // only one is there
    const int day = number(date[3]) + number(date[5]) + number(date[7]) + number(date[11]);
    // A word that is no month adds 0, so the range check below rejects it.
    const int month = number(date[2]) + number(date[4]) + MonthNamed(date[8]) + MonthNamed(date[10]);
    int hour = number(time[1]);
    const int minute = number(time[2]), second = number(time[3]);
    if (time[5].matched) {
        if (hour < 1 || hour > 12) fail();
        // The remainder makes 12 count as 0 before the half day is added: 12 AM becomes 0, 12 PM
        // becomes 12 and 6 PM becomes 18. Hours such as 0 or 13 are refused beforehand, since the
        // remainder would hide them.
        hour = hour % 12 + (std::tolower(*time[5].first) == 'p' ? 12 : 0);
    }
    // The day has no upper limit here because it depends on the month; the comparison after At
    // deals with it.
    if (year < 1 || month < 1 || month > 12 || day < 1 || hour > 23 || minute > 59 || second > 59) fail();

    DateTime moment = DateTime::At(year, month, day, hour, minute, second);
    if (moment.Month() != month) fail();    // the 31st of a shorter month
    if (time[4].matched) {
        // Filled up to seven digits, the fraction counts units of 100 nanoseconds: ".5" becomes
        // 5000000, half a second. Without the zeros it would be read as 5 units.
        const std::string fraction = (time[4].str() + "000000").substr(0, 7);
        moment = moment + TimeSpan{std::stoll(fraction)};
    }
    const TimeSpan offset = TimeSpan::FromSeconds((number(time[8]) * 60LL + number(time[9])) * 60);
    // Local time ahead of UTC has to go back: 20:00 with +02:00 gives an offset of 7200 seconds
    // and 18:00 UTC, while 10:00 with -05:30 gives 15:30. With Z or no offset the span is zero.
    return time[7] == "-" ? moment + offset : moment - offset;
}

}    // namespace Shared::Messages::Configs
