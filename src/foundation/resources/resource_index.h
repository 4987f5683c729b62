#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "foundation/collections/list_with_index.h"

/// The documents that the build writes about the game's packaged content.
namespace AssetBundles {

ENUM(ResourceFileType, std::int32_t, AssetBundle, Archive)

// ---------------------------------------------------------------- what there is

/// All bundles of a platform, each with the MD5 of its file. The only asset of a bundle of its own.
struct AssetBundleManifest : Record {
    static constexpr const char* ASSET_NAME = "AssetBundleManifest";

    struct Bundle {
        FIELDS((Name, std::string), (Hash, std::string))
        const std::string& Key() const { return Name; }
    };
    using BundleIndex = ListWithIndex<std::string, Bundle>;

    FIELDS((Bundles, Ref<BundleIndex>))
    AssetBundleManifest() { Bundles = Make<BundleIndex>(); }

    std::string GetAssetBundleHash(const std::string& name) const { return (*Bundles)[name].Hash; }
};

/// The bundles' sizes.
struct BundleInfo {
    static constexpr const char* FILE_NAME = "BundleInfoIndex.json";    // of their index

    FIELDS((Name, std::string), (Size, std::uint64_t))
    const std::string& Key() const { return Name; }
};
using BundleInfoIndex = ListWithIndex<std::string, BundleInfo>;

/// An archive. The hash is the MD5 of its file.
struct ResourceFileInfo {
    FIELDS((Name, std::string), (Hash, std::string), (Size, std::uint64_t))
    const std::string& Key() const { return Name; }
};
using ResourceFileInfoIndex = ListWithIndex<std::string, ResourceFileInfo>;

struct ArchivesInfo : Record {
    static constexpr const char* ARCHIVES_FILE_NAME = "ArchivesFileInfoIndex.json";

    FIELDS((ArchivesIndex, Ref<ResourceFileInfoIndex>),
           (AllFiles, std::vector<std::string>))    // what the archives hold: "ARCHIVE/folder/file"
    ArchivesInfo() { ArchivesIndex = Make<ResourceFileInfoIndex>(); }
};

/// Nobody publishes this one yet: sounds are content like all other.
struct SoundsInfoIndices : Record {
    static constexpr const char* SOUNDS_FILE_NAME = "SoundsFileInfoIndex.json";

    FIELDS((SoundBanksIndex, Ref<ResourceFileInfoIndex>), (StreamedSoundsIndex, Ref<ResourceFileInfoIndex>))
    std::string ToString() const;
};

/// The sizes and hashes of all files, from the documents above.
class ResourceFilesInfo {
public:
    void SetBundles(Ref<BundleInfoIndex> bundles) { _bundles = std::move(bundles); }
    void SetResourceFileInfoIndex(Ref<ResourceFileInfoIndex> index, ResourceFileType type);

    // What is not known is empty.
    BundleInfo GetBundleInfo(const std::string& bundleName) const;
    ResourceFileInfo GetResourceFileInfo(const std::string& key, ResourceFileType type) const;
    std::string GetFileHash(const std::string& key, ResourceFileType type) const;
    std::uint64_t GetFileSize(const std::string& key, ResourceFileType type) const;

private:
    Ref<BundleInfoIndex> _bundles;
    std::map<ResourceFileType, Ref<ResourceFileInfoIndex>> _resourceIndices;
};

// ---------------------------------------------------------------- what belongs together

/// What is loaded together, after the balls that it depends on.
struct BundleBall {
    FIELDS((Name, std::string), (Dependencies, std::vector<std::string>), (AssetBundles, std::vector<std::string>),
           (Archives, std::vector<std::string>))
};

struct BundleBallIndex {
    static constexpr const char* FULL_GAME_BALL_NAME = "FULLGAME";
    static constexpr const char* TUTORIAL_BALL_NAME = "TUTORIAL";
    static constexpr const char* LOCALIZATION_BALL_TEMPLATE = "LOCALIZATION_{0}";

    FIELDS((Balls, std::vector<BundleBall>))
    BundleBall BallByName(const std::string& name) const;    // the last of that name; without a name there is none
};

struct AssetBundleMapping {
    FIELDS((AssetPath, std::string), (BundleName, std::string))
    const std::string& Key() const { return AssetPath; }
};
using AssetBundleIndex = ListWithIndex<std::string, AssetBundleMapping>;

struct AssetsIndex {
    FIELDS((assetToAssetBundleIndex, Ref<AssetBundleIndex>))

    std::string AssetBundleContainingAsset(const std::string& asset) const;    // empty: none does
    List<AssetBundleMapping> AllAssets() const;
    void Fill(const List<AssetBundleMapping>& mapping);
};

struct RuntimeAssetBundlesInfo : Record {
    static constexpr const char* FILE_NAME = "RuntimeAssetBundlesInfo.json";

    FIELDS((Version, std::string), (BallsIndex, BundleBallIndex), (Index, AssetsIndex))
    static Ref<RuntimeAssetBundlesInfo> Parse(const std::string& json);

    // Of documents of their own.
    std::vector<std::string> AllResourceFiles;
    ResourceFilesInfo FilesInfo;
};

/// Which files are shipped with the game: those need not be downloaded.
struct StartupResourceFilesInfo : Record {
    static constexpr const char* FILE_NAME = "StartupResourceFilesInfo.json";

    struct ResourceFile {
        FIELDS((Name, std::string), (Hash, std::string))
        const std::string& Key() const { return Name; }
    };
    using ResourceFileIndex = ListWithIndex<std::string, ResourceFile>;

    FIELDS((bundles, Ref<ResourceFileIndex>), (archives, Ref<ResourceFileIndex>))
    StartupResourceFilesInfo();

    static Ref<StartupResourceFilesInfo> Parse(const std::string& content);
    void Save(const std::string& path) const;

    ResourceFileIndex& GetCollectionByType(ResourceFileType type) const;
    bool IsResourceFileAvailable(const std::string& name, ResourceFileType type, const std::string& hash) const;
};

}    // namespace AssetBundles
