#pragma once

#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "foundation/collections/list_with_index.h"

/// The documents that the build writes about the game's packaged content.
namespace AssetBundles {

ENUM(ResourceFileType, std::int32_t, AssetBundle, Archive)

/// A bundle or an archive. The hash is the MD5 of the file.
struct ResourceFileInfo {
    FIELDS((Name, std::string), (Hash, std::string), (Size, std::uint64_t))
    const std::string& Key() const { return Name; }
};
using ResourceFileInfoIndex = ListWithIndex<std::string, ResourceFileInfo>;

/// All bundles of a platform.
struct AssetBundleManifest : Record {
    FIELDS((Bundles, Ref<ResourceFileInfoIndex>))
    AssetBundleManifest() { Bundles = Make<ResourceFileInfoIndex>(); }
};

struct BundleInfo {
    FIELDS((Name, std::string), (Size, std::uint64_t))
    const std::string& Key() const { return Name; }
};
using BundleInfoIndex = ListWithIndex<std::string, BundleInfo>;

struct ArchivesInfo : Record {
    FIELDS((ArchivesIndex, Ref<ResourceFileInfoIndex>),
           (AllFiles, std::vector<std::string>))    // what the archives hold: "ARCHIVE/folder/file"
    ArchivesInfo() { ArchivesIndex = Make<ResourceFileInfoIndex>(); }
};

/// Which of them are shipped with the game: those need not be downloaded.
struct StartupResourceFilesInfo : Record {
    FIELDS((bundles, Ref<ResourceFileInfoIndex>), (archives, Ref<ResourceFileInfoIndex>))
};

/// What is loaded together.
struct BundleBall {
    FIELDS((Name, std::string), (Dependencies, std::vector<std::string>), (AssetBundles, std::vector<std::string>),
           (Archives, std::vector<std::string>))
};

struct BundleBallIndex {
    static constexpr const char* FULL_GAME_BALL_NAME = "FULLGAME";

    FIELDS((Balls, std::vector<BundleBall>))
    const BundleBall* BallByName(const std::string& name) const;    // the last of that name, or null
};

struct AssetBundleMapping {
    FIELDS((AssetPath, std::string), (BundleName, std::string))
    const std::string& Key() const { return AssetPath; }
};
using AssetBundleIndex = ListWithIndex<std::string, AssetBundleMapping>;

struct AssetsIndex {
    FIELDS((assetToAssetBundleIndex, Ref<AssetBundleIndex>))
};

struct RuntimeAssetBundlesInfo : Record {
    FIELDS((Version, std::string), (BallsIndex, BundleBallIndex), (Index, AssetsIndex))

    // Of documents of their own.
    Ref<BundleInfoIndex> Bundles;
    Ref<ArchivesInfo> Archives;

    std::uint64_t SizeOf(const std::string& name, ResourceFileType type) const;    // 0: unknown
};

/// Where all of this lies below the package folder or the server's address.
namespace Paths {

inline constexpr const char* RESOURCES_BUILD_PATH = "ResourcesBuild";
inline constexpr const char* RUNTIME_INFO_FILE_NAME = "RuntimeAssetBundlesInfo.json";
inline constexpr const char* BUNDLES_FILE_NAME = "BundleInfoIndex.json";
inline constexpr const char* ARCHIVES_FILE_NAME = "ArchivesFileInfoIndex.json";
inline constexpr const char* STARTUP_FILE_NAME = "StartupResourceFilesInfo.json";

Text GetPlatformName();    // none for a platform that gets no bundles
std::string InBundles(const std::string& file);
std::string InArchives(const std::string& file);
std::string Of(const std::string& name, ResourceFileType type);    // of a bundle, or of an archive as a whole

/// The name of a file or folder, and of nothing beyond it.
bool IsPlainName(const std::string& name);

}    // namespace Paths

}    // namespace AssetBundles
