/*
 * Hashes raw bytes as they are, but text only after reducing it to ASCII.
 */
#include "foundation/files/md5_helper.h"

#include "engine/platform/hash.h"

std::string MD5Helper::GetMd5Hash(const Bytes& data) {
    return Engine::Md5({reinterpret_cast<const char*>(data.Items().data()), data.Count()});
}
std::string MD5Helper::GetMd5Hash(std::string_view input) { return Engine::Md5(StringToAscii(input)); }

std::string MD5Helper::StringToAscii(std::string_view input) {
    std::string ascii;
    for (const unsigned char byte : input) {
        // UTF-8 continuation bytes, 0x80 to 0xbf, pass neither test, so the two bytes c3 a9 give
        // one '?'.
        if (byte < 0x80) ascii += static_cast<char>(byte);
        if (byte >= 0xc0) ascii += byte >= 0xf0 ? "??" : "?";    // the rarest characters count as two
    }
    return ascii;
}
