#include "engine/platform/hash.h"

#include <openssl/evp.h>

#include "engine/core/error.h"

namespace Engine {
namespace {

std::string Digest(const EVP_MD* kind, std::string_view data) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    if (!EVP_Digest(data.data(), data.size(), digest, &size, kind, nullptr)) throw Error("no digest could be made");

    std::string text;
    for (unsigned int i = 0; i < size; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}

}    // namespace

std::string Md5(std::string_view data) { return Digest(EVP_md5(), data); }
std::string Sha256(std::string_view data) { return Digest(EVP_sha256(), data); }

}    // namespace Engine
