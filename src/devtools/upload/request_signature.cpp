/*
 * Builds the texts that Signature Version 4 prescribes and signs them with a key made from the
 * secret, the day and the region. Sign stamps the date, describes the request with its headers
 * sorted, hashes that description and adds the Authorization header. Method, host, path, headers
 * and body hash must be final before the call, as a later change would no longer match the
 * signature.
 */
#include "devtools/upload/request_signature.h"

#include <cctype>
#include <map>

#include "engine/platform/hash.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"

namespace RequestSignature {
namespace {

constexpr const char* Algorithm = "AWS4-HMAC-SHA256";
constexpr const char* Service = "s3";
constexpr const char* End = "aws4_request";

std::string Day(DateTime time) { return Format("{0:0000}{1:00}{2:00}", time.Year(), time.Month(), time.Day()); }

std::string Moment(DateTime time) {
    // The seconds since midnight are split up: 3725 gives 01, 02 and 05, so the text ends in
    // "T010205Z". The Z means UTC, so the time passed in has to be UTC.
    const auto seconds = static_cast<int>(time.TimeOfDay().TotalSeconds());
    return Format("{0}T{1:00}{2:00}{3:00}Z", Day(time), seconds / 3600, seconds / 60 % 60, seconds % 60);
}

/// The headers in the order of their names, and the names alone.
std::pair<std::string, std::string> DescribeHeaders(const Request& request) {
    std::map<std::string, std::string> sorted{{"host", request.Host}};
    // Lower-case names make the map's order the one the signature needs. Names that differ only in
    // case fall together, and the last value wins.
    for (const auto& [name, value] : request.Headers) sorted[UIUtils::GetLowerString(name)] = value;
    std::string lines, names;
    for (const auto& [name, value] : sorted) {
        lines += name + ":" + value + "\n";
        names += (names.empty() ? "" : ";") + name;
    }
    return {lines, names};
}

std::string SigningKey(const std::string& secretKey, const std::string& day, const std::string& region) {
    std::string key = "AWS4" + secretKey;
    // Each digest is the key for the next step, so the order day, region, service, end is fixed.
    for (const std::string& step : {day, region, std::string(Service), std::string(End)})
        key = Engine::HmacSha256(key, step);
    return key;
}

}    // namespace

void Sign(Request& request, const std::string& region, const Credentials& credentials, DateTime now) {
    const std::string moment = Moment(now), day = Day(now);
    // Added before the headers are described, so that the date is signed too.
    request.Headers.emplace_back("X-Amz-Date", moment);

    const auto [headers, names] = DescribeHeaders(request);
    // The empty line after the path is the place of the query. The header lines already end in a
    // line break, so one more leaves the blank line required before the names.
    const std::string asked =
        request.Method + "\n" + request.Path + "\n\n" + headers + "\n" + names + "\n" + request.BodyHash;
    const std::string scope = day + "/" + region + "/" + Service + "/" + End;
    const std::string signedText = std::string(Algorithm) + "\n" + moment + "\n" + scope + "\n" + Engine::Sha256(asked);
    const std::string signature =
        Engine::ToHex(Engine::HmacSha256(SigningKey(credentials.SecretKey, day, region), signedText));
    request.Headers.emplace_back("Authorization", std::string(Algorithm) + " Credential=" + credentials.AccessKey +
                                                      "/" + scope + ",SignedHeaders=" + names +
                                                      ",Signature=" + signature);
}

std::string EscapePath(const std::string& path) {
    std::string escaped;
    for (const char letter : path) {
        // Unsigned, because a negative char is not allowed in isalnum and would spoil the digit
        // lookup below. A space becomes "%20", and a two-byte letter becomes two such groups.
        const auto byte = static_cast<unsigned char>(letter);
        const bool isPlain =
            byte < 128 && (std::isalnum(byte) || std::string_view("-._~/").find(letter) != std::string::npos);
        if (isPlain)
            escaped += letter;
        else {
            escaped += '%';
            escaped += "0123456789ABCDEF"[byte >> 4];
            escaped += "0123456789ABCDEF"[byte & 15];
        }
    }
    return escaped;
}

}    // namespace RequestSignature
