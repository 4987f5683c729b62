#include "engine/bundles/bundle_cache.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/platform/files.h"

namespace Engine::BundleCache {
namespace {

std::string FolderOf(const std::string& name) { return PersistentFolder() + "/BundlesCache/" + name; }
std::string FileOf(const std::string& name, const std::string& hash) { return FolderOf(name) + "/" + hash; }

}    // namespace

bool IsVersionCached(const std::string& name, const std::string& hash) {
    std::error_code unreachable;
    return !hash.empty() && hash.find('/') == std::string::npos &&
           std::filesystem::is_regular_file(FileOf(name, hash), unreachable);
}

std::optional<std::string> Read(const std::string& name, const std::string& hash) {
    return IsVersionCached(name, hash) ? Files::Read(FileOf(name, hash)) : std::nullopt;
}

void Keep(const std::string& name, const std::string& hash, const std::string& data) {
    Drop(name);
    try {
        Files::Write(FileOf(name, hash), data);
    } catch (const std::exception& error) {
        LogError("resources", "the bundle ", name, " cannot be kept and is fetched again next time: ", error.what());
    }
}

void Drop(const std::string& name) {
    std::error_code failed;
    std::filesystem::remove_all(FolderOf(name), failed);
    if (failed) LogError("resources", "the cached bundle ", name, " cannot be deleted: ", failed.message());
}

}    // namespace Engine::BundleCache
