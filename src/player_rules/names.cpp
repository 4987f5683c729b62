#include "player_rules/names.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include <algorithm>
#include <memory>

#include "engine/core/log.h"
#include "model/configs/meta/player_start.h"

using Shared::Messages::ErrorType;

namespace PlayerRules {
namespace {

/// Patterns are those of Perl; letters of all languages count as such. An empty one fits everything, a faulty one too.
bool Fits(const std::string& text, const std::string& pattern) {
    if (pattern.empty()) return true;
    int error = 0;
    PCRE2_SIZE place = 0;
    const std::unique_ptr<pcre2_code, decltype(&pcre2_code_free)> code(
        pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(),
                      PCRE2_UTF | PCRE2_UCP | PCRE2_DOLLAR_ENDONLY, &error, &place, nullptr),
        &pcre2_code_free);
    if (!code) {
        LogError("rules", "the pattern for names cannot be read from place ", place, " on: every name fits");
        return true;
    }
    const std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> match(
        pcre2_match_data_create_from_pattern(code.get(), nullptr), &pcre2_match_data_free);
    return pcre2_match(code.get(), reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), 0, 0, match.get(), nullptr) >
           0;    // text that is no UTF-8 is an error
}

}    // namespace

ErrorType WhyNotName(const std::string& name, const Shared::Messages::Configs::PlayerNameSettings& rules) {
    const auto letters = std::ranges::count_if(name, [](char c) { return (c & 0xC0) != 0x80; });    // UTF-8
    if (letters < rules.MinLength) return ErrorType::PlayerNameTooShort;
    if (letters > rules.MaxLength) return ErrorType::PlayerNameTooLong;
    return Fits(name, rules.PatternString.OrEmpty()) ? ErrorType::Ok : ErrorType::PlayerNameInvalidSymbols;
}

}    // namespace PlayerRules
