#pragma once

#include <string>
#include <string_view>

namespace Engine {

// Digests as lower-case hexadecimal digits.
std::string Md5(std::string_view data);
std::string Sha256(std::string_view data);

}    // namespace Engine
