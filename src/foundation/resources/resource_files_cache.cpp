/*
 * Keeps downloaded archives unpacked on disk, each beside a ".hash" file that marks it as
 * complete. ResourceFilesCache picks the cache for a type; AbstractCache does the checking and the
 * bookkeeping, and leaves writing and deleting the content to its subclass. The hash file goes
 * before the content is touched and comes back only after the content is in place, so an add that
 * breaks off reads as not cached.
 */
#include "foundation/resources/resource_files_cache.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "engine/scene/runtime.h"
#include "foundation/files/persistent_data_path.h"
#include "foundation/files/zipper.h"
#include "foundation/util/format.h"

namespace Client {

void AbstractCache::Open() {
    std::error_code unreachable;    // then nothing can be kept, which each attempt says
    // The overload with an error code keeps a filesystem error from being thrown out of the
    // ResourceFilesCache constructor, which calls Open.
    std::filesystem::create_directories(RootPath, unreachable);
    OnPostInit();
}
// The root folder goes too. Unlike Add and Delete, this lets filesystem errors out to the caller.
void AbstractCache::Clear() { std::filesystem::remove_all(RootPath); }

bool AbstractCache::IsVersionCached(const std::string& name, const std::string& hash) const {
    try {
        // Only the stored hash is compared; the unpacked content is not read again. A missing hash
        // file gives no value, which equals no string.
        return !hash.empty() && Files::Read(GetHashPath(name)) == hash;
    } catch (const std::exception& error) {
        LogError("resources", "it is not known whether ", name, " is cached: ", error.what());
        return false;
    }
}

bool AbstractCache::Add(const std::string& name, const std::string& hash, const std::string& data) {
    // Checked before anything on disk changes, so a damaged download leaves the older item and its
    // hash usable.
    if (const std::string found = Engine::Md5(data); found != hash) {
        LogError("resources", "Cache: data ", name, " is corrupt. It's hash ", found,
                 ". Hash in RuntimeAssetBundlesInfo ", hash);
        return false;
    }
    try {
        DeleteHash(name);    // half an item must not bear the old one
        if (!OnAddData(name, data)) return false;
        // Must stay last. If unpacking throws midway, neither the old hash nor the new one is on
        // disk, and IsVersionCached is false for both.
        Files::Write(GetHashPath(name), hash);
        return true;
    } catch (const std::exception& error) {
        LogError("resources", Describe("add", name, error));
        return false;
    }
}

void AbstractCache::Delete(const std::string& name) {
    try {
        // The hash goes first: if OnDelete throws, the remains no longer count as cached.
        DeleteHash(name);
        OnDelete(name);
    } catch (const std::exception& error) {
        LogError("resources", Describe("delete", name, error));
    }
}

void AbstractCache::DeleteHash(const std::string& name) {
    if (!std::filesystem::exists(GetHashPath(name))) return;
    LogInfo("resources", ShortTypeName(typeid(*this)), "(", RootPath, "): delete ", name);
    std::filesystem::remove(GetHashPath(name));
}

std::string AbstractCache::Describe(const char* action, const std::string& name, const std::exception& error) const {
    return Format("{0}({1}): exception during {2} {3} - {4}", ShortTypeName(typeid(*this)), RootPath, action, name,
                  error.what());
}

// ---------------------------------------------------------------- archives

std::string ArchivesCache::ROOT_PATH() { return PersistentDataPath::persistentDataPath().OrEmpty() + "/ArchivesCache"; }

void ArchivesCache::CreateDirectory(const std::string& path) { std::filesystem::create_directories(path); }
void ArchivesCache::OnDelete(const std::string& name) { std::filesystem::remove_all(GetPathForName(name)); }
bool ArchivesCache::OnAddData(const std::string& name, const std::string& data) {
    Shared::Utilities::Zipper::Decompress(data, GetPathForName(name));
    return true;
}

// ---------------------------------------------------------------- all of them

namespace {

struct Holder : Object {
    Ref<ResourceFilesCache> Cache = Make<ResourceFilesCache>();
};

}    // namespace

ResourceFilesCache& ResourceFilesCache::Instance() { return *Engine::Runtime::Current().Part<Holder>().Cache; }
// Drops the holder's reference to the old cache, so a reference kept from an earlier Instance()
// may dangle.
void ResourceFilesCache::Init() { Engine::Runtime::Current().Part<Holder>().Cache = Make<ResourceFilesCache>(); }

ResourceFilesCache::ResourceFilesCache() { _archivesCache->Open(); }

ArchivesCache& ResourceFilesCache::CacheOf(ResourceFileType type) const {
    if (type == ResourceFileType::Archive) return *_archivesCache;
    // Thrown before Add, Delete or IsVersionCached is entered, so their handlers do not catch it
    // and it reaches the caller.
    throw Error(Format("{0} type is not supported", EnumName(type)));
}

bool ResourceFilesCache::AddItem(const std::string& name, ResourceFileType type, const std::string& hash,
                                 const std::string& data) {
    return CacheOf(type).Add(name, hash, data);
}
bool ResourceFilesCache::IsResourceItemCached(const std::string& name, ResourceFileType type,
                                              const std::string& hash) const {
    return CacheOf(type).IsVersionCached(name, hash);
}
void ResourceFilesCache::DeleteItem(const std::string& name, ResourceFileType type) { CacheOf(type).Delete(name); }

}    // namespace Client
