#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// "https://host:443/path?query" in its pieces. The scheme is in lower case; a missing port is the
/// scheme's own, a missing path is "/".
struct Url {
    std::string Scheme;
    std::string Host;    // without the brackets of an IPv6 address
    std::string Port;
    std::string Target;    // path and query

    bool IsSecure() const { return Scheme == "https" || Scheme == "wss"; }
    std::string HostHeader() const;    // with the port when it is not the scheme's own

    static Url Parse(std::string_view text);    // throws Error, without the address in its text
};

/// The address of a file or folder of this device: blanks and the like are written as "%20".
std::string FileUrl(const std::string& path);

}    // namespace Engine

using Engine::Url;
