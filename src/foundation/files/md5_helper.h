#pragma once

#include <string>
#include <string_view>

#include "engine/core/bytes.h"

/// Digests that downloaded data is checked against: 32 lower-case hexadecimal digits.
namespace MD5Helper {

std::string GetMd5Hash(const Bytes& data);
std::string GetMd5Hash(std::string_view input);       // a text: of StringToAscii(input)
std::string StringToAscii(std::string_view input);    // '?' for each character that is none of ASCII

}    // namespace MD5Helper
