/*
 * Reads whole files from disk or by a web request that blocks the calling thread, and folds a list
 * of files into one MD5.
 */
#include "foundation/resources/resource_file.h"

#include <chrono>
#include <thread>

#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "engine/platform/web_request.h"
#include "foundation/logging/logger.h"

namespace Client {

// A file that cannot be read looks the same as an empty one.
std::string ResourceFile::ReadAllBytes() const { return Files::Read(_path).value_or(""); }

ResourceWebRequest::ResourceWebRequest(std::string url) : _url(std::move(url)) {
    Logger::Global().LogWarning("ResourceWebRequest {0}", _url);
}

std::string ResourceWebRequest::ReadAllBytes() const {
    const auto call = Engine::Send(WebRequest::Get(_url));
    while (!call->IsDone()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return call->Body();
}

}    // namespace Client

bool ResourceChecker::RefreshHash() {
    ResourceHash = CalculateHash();
    return !ResourceHash.IsBlank();
}

Text ResourceChecker::CalculateHash() const {
    std::string hashes;
    // The MD5s are joined in list order and hashed again, so reordering ControlFiles changes the
    // result. One file without bytes voids the whole hash.
    for (const std::string& file : ControlFiles) {
        const std::optional<std::string> bytes = _provider->GetResourceBytes(file);
        if (!bytes) return nullptr;
        hashes += Engine::Md5(*bytes);
    }
    return hashes.empty() ? Text() : Text(Engine::Md5(hashes));
}
