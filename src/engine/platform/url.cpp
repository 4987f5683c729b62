/*
 * Cuts addresses into pieces and puts them together again. Parse works from the left, taking piece
 * after piece off the text, and throws at the first thing it cannot use. File addresses leave it
 * early with their escapes undone, which makes FileUrl its counterpart; the others need a host and
 * a port.
 */
#include "engine/platform/url.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "engine/core/error.h"
#include "engine/platform/hash.h"

namespace Engine {
namespace {

std::string OwnPort(const std::string& scheme) { return scheme == "https" || scheme == "wss" ? "443" : "80"; }

bool IsPort(std::string_view text) {
    return !text.empty() && text.size() <= 5 &&
           std::all_of(text.begin(), text.end(), [](unsigned char c) { return std::isdigit(c); });
}

// Turns "a%20b" into "a b". A % without two hex digits after it stays as it is, and so does a +.
std::string Decoded(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        const char* const digits = text.data() + i + 1;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
            plain += static_cast<char>(code);
            i += 2;
        } else {
            plain += text[i];
        }
    }
    return plain;
}

}    // namespace

Url Url::Parse(std::string_view text) {
    // A blank or a line break would become part of the request's own lines.
    if (std::any_of(text.begin(), text.end(), [](unsigned char c) { return c <= ' ' || c == 127; }))
        throw Error("the address holds a blank or a control character");

    const std::size_t schemeEnd = text.find("://");
    if (schemeEnd == std::string_view::npos || schemeEnd == 0) throw Error("the address has no scheme");

    Url url;
    for (const unsigned char letter : text.substr(0, schemeEnd)) url.Scheme += static_cast<char>(std::tolower(letter));
    text.remove_prefix(schemeEnd + 3);
    text = text.substr(0, text.find('#'));

    const std::size_t hostEnd = std::min(text.find_first_of("/?"), text.size());
    std::string_view authority = text.substr(0, hostEnd);
    url.Target = text.substr(hostEnd);
    if (!url.Target.starts_with('/')) url.Target.insert(0, "/");
    if (url.Scheme == "file") {
        url.Target = Decoded(url.Target);
        return url;
    }

    authority.remove_prefix(authority.rfind('@') + 1);    // a user name is not used; npos + 1 is 0
    // For "[::1]:80" the bracket is at 4, so the colon is looked for from there and found at 5;
    // Host becomes "::1" and Port "80". Without a bracket the search starts at 0.
    const std::size_t bracket = authority.starts_with('[') ? authority.find(']') : 0;
    if (bracket == std::string_view::npos) throw Error("the address has a broken host");
    const std::size_t colon = authority.find(':', bracket);
    url.Port = colon == std::string_view::npos ? OwnPort(url.Scheme) : std::string(authority.substr(colon + 1));
    url.Host = authority.substr(0, colon);
    if (bracket) url.Host = url.Host.substr(1, bracket - 1);
    if (url.Host.empty() || !IsPort(url.Port)) throw Error("the address has no valid host and port");
    return url;
}

std::string FileUrl(const std::string& path) {
    // A bare % could be decoded by Parse, and a # would cut the path off there.
    constexpr std::string_view Special = "%#?";
    std::string url = "file://";
    for (const char letter : path) {
        // Where char is signed, bytes above 127 would be negative and count as control characters.
        const auto code = static_cast<unsigned char>(letter);
        if (code > ' ' && code != 127 && Special.find(letter) == Special.npos)
            url += letter;
        else
            url += "%" + ToHex(std::string_view(&letter, 1));
    }
    return url;
}

std::string Url::HostHeader() const {
    // Host "::1" with port 8080 gives "[::1]:8080".
    const std::string host = Host.find(':') == std::string::npos ? Host : "[" + Host + "]";
    return Port == OwnPort(Scheme) ? host : host + ":" + Port;
}

}    // namespace Engine
