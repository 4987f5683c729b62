#pragma once

#include <string>
#include <string_view>

namespace Engine {

// Digests as lower-case hexadecimal digits.
std::string Md5(std::string_view data);
std::string Sha256(std::string_view data);
std::string ToHex(std::string_view bytes);

/// The 32 bytes of a message's code under a key.
std::string HmacSha256(std::string_view key, std::string_view message);

}    // namespace Engine
