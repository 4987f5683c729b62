#include "model/configs/parse.h"

#include <algorithm>
#include <charconv>
#include <regex>

#include "engine/core/error.h"

namespace Shared::Messages::Configs {

std::vector<std::string> FilledParts(std::string_view text, char separator) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(separator), text.size());
        if (end > 0) parts.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

int32_t ParseInt(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n";
    const std::size_t first = std::min(text.find_first_not_of(Blanks), text.size());
    std::string_view number = text.substr(first, text.find_last_not_of(Blanks) + 1 - first);
    if (number.size() > 1 && number[0] == '+' && number[1] != '-') number.remove_prefix(1);

    int32_t value = 0;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
    if (error != std::errc() || end != number.data() + number.size())
        throw Error("'" + std::string(text) + "' is no whole number");
    return value;
}

DateTime ParseDateTime(std::string_view text) {
    static const std::regex Form(
        R"(\s*(?:(\d{4})-(\d{1,2})-(\d{1,2})|(\d{1,2})/(\d{1,2})/(\d{4})))"
        R"((?:[T ]\s*(\d{1,2}):(\d{2})(?::(\d{2})(?:\.(\d{1,7}))?)?)?\s*(?:(Z)|([+-])(\d{2}):?(\d{2})?)?\s*)");
    std::cmatch parts;
    const auto fail = [&] { throw Error("'" + std::string(text) + "' is no date and time"); };
    if (!std::regex_match(text.data(), text.data() + text.size(), parts, Form)) fail();
    const auto number = [&](int part) { return parts[part].matched ? std::stoi(parts[part]) : 0; };

    const bool yearFirst = parts[1].matched;
    const int year = number(yearFirst ? 1 : 6), month = number(yearFirst ? 2 : 4), day = number(yearFirst ? 3 : 5);
    const int hour = number(7), minute = number(8), second = number(9);
    if (year < 1 || month < 1 || month > 12 || day < 1 || hour > 23 || minute > 59 || second > 59) fail();

    DateTime time = DateTime::At(year, month, day, hour, minute, second);
    if (time.Month() != month) fail();    // the 31st of a shorter month
    if (parts[10].matched) {
        const std::string fraction = (parts[10].str() + "000000").substr(0, 7);
        time = time + TimeSpan{std::stoll(fraction)};
    }
    const TimeSpan offset = TimeSpan::FromSeconds((number(13) * 60LL + number(14)) * 60);
    return parts[12] == "-" ? time + offset : time - offset;
}

}    // namespace Shared::Messages::Configs
