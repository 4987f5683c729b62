#include "engine/platform/hash.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "engine/core/error.h"

namespace Engine {
namespace {

std::string Digest(const EVP_MD* kind, std::string_view data) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    if (!EVP_Digest(data.data(), data.size(), digest, &size, kind, nullptr)) throw Error("no digest could be made");
    return ToHex({reinterpret_cast<const char*>(digest), size});
}

}    // namespace

std::string Md5(std::string_view data) { return Digest(EVP_md5(), data); }
std::string Sha256(std::string_view data) { return Digest(EVP_sha256(), data); }

std::string ToHex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string HmacSha256(std::string_view key, std::string_view message) {
    unsigned char code[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    if (!HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
              reinterpret_cast<const unsigned char*>(message.data()), message.size(), code, &size))
        throw Error("no message code could be made");
    return {reinterpret_cast<const char*>(code), size};
}

}    // namespace Engine
