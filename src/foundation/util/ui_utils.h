#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/text.h"

/// Texts that many screens share.
namespace UIUtils {

/// Short numbers for buttons and cells: 9999, 12.3K, 123K, 1.2M, 12M.
std::string KiloFormatWithoutSpace(float number);
std::string KiloFormat(float number);    // 12.3 K

/// 1 234 567
std::string CurrencyFormat(float number);
std::string CurrencyFormat(std::uint64_t number);

Text GetStringWithUpperLetter(Text text);             // the first letter
std::string GetUpperString(std::string_view text);    // plain letters only, as the next one
std::string GetLowerString(std::string_view text);

/// For a part of an address; a blank becomes %20.
std::string GetEscapeURL(std::string_view text);

}    // namespace UIUtils
