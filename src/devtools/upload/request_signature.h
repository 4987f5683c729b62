#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/date_time.h"

/// Signs requests to an object store with AWS Signature Version 4, in their headers.
namespace RequestSignature {

struct Credentials {
    std::string AccessKey, SecretKey;    // never to the log
};

struct Request {
    std::string Method;
    std::string Host;
    std::string Path;    // escaped
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string BodyHash;    // SHA-256 in lower-case digits
};

/// Adds the date and, last, what authorises the request.
void Sign(Request& request, const std::string& region, const Credentials& credentials, DateTime now);

std::string EscapePath(const std::string& path);    // all but letters, digits, "-._~" and "/"

}    // namespace RequestSignature
