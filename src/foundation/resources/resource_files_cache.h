#pragma once

#include <string>

#include "foundation/resources/resource_index.h"

namespace Client {

/// Downloaded things by name, each beside a file with the hash that it was published with. What goes wrong is logged
/// and counts as not cached.
class AbstractCache : public Object {
public:
    explicit AbstractCache(std::string rootPath) : RootPath(std::move(rootPath)) {}

    std::string RootPath;

    void Open();     // makes the folder
    void Clear();    // deletes it with all that it holds

    bool IsVersionCached(const std::string& name, const std::string& hash) const;
    /// False when the data is not what was published, or cannot be kept.
    bool Add(const std::string& name, const std::string& hash, const std::string& data);
    void Delete(const std::string& name);

protected:
    virtual void OnPostInit() {}
    virtual void OnDelete(const std::string& name) = 0;
    virtual bool OnAddData(const std::string& name, const std::string& data) = 0;

private:
    std::string GetHashPath(const std::string& name) const { return RootPath + "/" + name + ".hash"; }
    void DeleteHash(const std::string& name);
    std::string Describe(const char* action, const std::string& name, const std::exception& error) const;
};

/// Unpacks each archive into a folder of its name.
class ArchivesCache final : public AbstractCache {
public:
    static std::string ROOT_PATH();

    ArchivesCache() : AbstractCache(ROOT_PATH()) {}
    std::string GetPathForName(const std::string& name) const { return RootPath + "/" + name; }
    static void CreateDirectory(const std::string& path);    // with those above it

private:
    void OnDelete(const std::string& name) override;
    bool OnAddData(const std::string& name, const std::string& data) override;
};

/// The caches by the type of what they keep. Throws Error for a type that has none.
class ResourceFilesCache final : public Object {
public:
    using ResourceFileType = AssetBundles::ResourceFileType;

    static ResourceFilesCache& Instance();
    static void Init();    // anew
    ResourceFilesCache();

    bool AddItem(const std::string& name, ResourceFileType type, const std::string& hash, const std::string& data);
    bool IsResourceItemCached(const std::string& name, ResourceFileType type, const std::string& hash) const;
    void DeleteItem(const std::string& name, ResourceFileType type);

private:
    ArchivesCache& CacheOf(ResourceFileType type) const;

    Ref<ArchivesCache> _archivesCache = Make<ArchivesCache>();
};

}    // namespace Client
