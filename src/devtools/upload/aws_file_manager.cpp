/*
 * Sends one text to an S3-style store with a signed PUT. UploadToS3 takes bucket, region and
 * domain from the project's configuration, describes the request, has RequestSignature sign it and
 * waits for the answer, which only goes to the log. It does not ask IsSetUp itself, so callers do
 * that first.
 */
#include "devtools/upload/aws_file_manager.h"

#include <cstdlib>

#include "devtools/upload/request_signature.h"
#include "engine/core/log.h"
#include "engine/platform/hash.h"
#include "engine/platform/url.h"
#include "engine/platform/web_request.h"
#include "foundation/config/project_configuration.h"
#include "foundation/util/ui_utils.h"

namespace AWSFileManager {
namespace {

constexpr const char* DefaultRegion = "us-east-2";
constexpr const char* HomeRegion = "us-east-1";    // its addresses do not name it

std::string Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

RequestSignature::Credentials ReadCredentials() {
    return {Variable("REPLAY_STORAGE_ACCESS_KEY"), Variable("REPLAY_STORAGE_SECRET_KEY")};
}

void LogOutcome(const WebCall& call) {
    if (call.IsSuccess())
        LogInfo("upload", "\n-- HTTP call succeeded\n-- Response body:", call.Body());
    else if (call.Status() != 0)
        LogError("upload", "\n-- HTTP call failed, status code: ", call.Status());
}

}    // namespace

bool IsSetUp() {
    const ConfigurationData& data = *ProjectConfiguration::Instance().StaticData;
    const RequestSignature::Credentials credentials = ReadCredentials();
    const bool isSetUp = !data.ReplayBucket.IsBlank() && !data.ReplayStorageDomain.IsBlank() &&
                         !credentials.AccessKey.empty() && !credentials.SecretKey.empty();
    static bool isSaid = false;
    // The exchange runs only when something is missing, so the first such call logs and later ones
    // stay silent.
    if (!isSetUp && !std::exchange(isSaid, true)) LogWarning("upload", "nothing is uploaded: no store is set up");
    return isSetUp;
}

std::string EndpointOf(const std::string& bucket, const std::string& region, const std::string& domain) {
    // Bucket "b" in "us-east-2" gives a host that begins "b.s3-us-east-2."; with no region, or
    // "US-EAST-1" in whatever case, it begins "b.s3.".
    const bool isNamed = !region.empty() && UIUtils::GetLowerString(region) != HomeRegion;
    return "https://" + bucket + ".s3" + (isNamed ? "-" + region : "") + "." + domain;
}

Task<> UploadToS3(std::string remoteFilePath, std::string data) {
    const ConfigurationData& settings = *ProjectConfiguration::Instance().StaticData;
    const std::string region = settings.ReplayRegion.IsBlank() ? DefaultRegion : *settings.ReplayRegion;
    const std::string& domain = settings.ReplayStorageDomain.OrEmpty();
    // A whole address is a store of one's own.
    const std::string endpoint =
        domain.find("://") == std::string::npos ? EndpointOf(settings.ReplayBucket.OrEmpty(), region, domain) : domain;

    // The path is escaped once and serves both the signature and the address below, since the two
    // must agree to the letter.
    RequestSignature::Request request{"PUT", Url::Parse(endpoint).HostHeader(),
                                      RequestSignature::EscapePath("/" + remoteFilePath)};
    // Hash and length are taken here because data is moved into the request further down.
    request.BodyHash = Engine::Sha256(data);
    // Sign covers each header in this list, so one added after signing would not be part of the
    // signature.
    request.Headers = {{"X-Amz-Content-SHA256", request.BodyHash},
                       {"content-length", std::to_string(data.size())},
                       {"content-type", "text/plain"}};
    RequestSignature::Sign(request, region, ReadCredentials(), DateTime::UtcNow());

    WebRequest sent{endpoint + request.Path, request.Method, request.Headers, std::move(data)};
    const auto asked = Engine::Ask(std::move(sent));
    const std::shared_ptr<WebCall> call = co_await asked;
    LogOutcome(*call);
}

}    // namespace AWSFileManager
