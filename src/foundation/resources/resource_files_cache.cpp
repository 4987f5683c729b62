#include "foundation/resources/resource_files_cache.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "foundation/files/persistent_data_path.h"
#include "foundation/files/zipper.h"

namespace AssetBundles::ResourceFilesCache {

std::string FolderOf(ResourceFileType type) {
    return PersistentDataPath::persistentDataPath().OrEmpty() +
           (type == ResourceFileType::AssetBundle ? "/BundlesCache" : "/ArchivesCache");
}
std::string FolderOf(const std::string& name, ResourceFileType type) { return FolderOf(type) + "/" + name; }

bool IsResourceItemCached(const std::string& name, ResourceFileType type, const std::string& hash) {
    try {
        return !hash.empty() && Files::Read(FolderOf(name, type) + ".hash") == hash;
    } catch (const std::exception& error) {
        LogError("resources", "it is not known whether ", name, " is cached: ", error.what());
        return false;
    }
}

bool AddItem(const std::string& name, ResourceFileType type, const std::string& hash, const std::string& data) {
    if (const std::string found = Engine::Md5(data); found != hash) {
        LogError("resources", "Cache: data ", name, " is corrupt. It's hash ", found,
                 ". Hash in RuntimeAssetBundlesInfo ", hash);
        return false;
    }
    try {
        DeleteItem(name, type);    // half an item must not bear the old hash
        Shared::Utilities::Zipper::Decompress(data, FolderOf(name, type));
        Files::Write(FolderOf(name, type) + ".hash", hash);
        return true;
    } catch (const std::exception& error) {
        LogError("resources", name, " was downloaded and cannot be kept: ", error.what());
        return false;
    }
}

void DeleteItem(const std::string& name, ResourceFileType type) {
    std::error_code failed;
    std::filesystem::remove(FolderOf(name, type) + ".hash", failed);
    if (!failed) std::filesystem::remove_all(FolderOf(name, type), failed);
    if (failed) LogError("resources", "the cached ", name, " cannot be deleted: ", failed.message());
}

}    // namespace AssetBundles::ResourceFilesCache
