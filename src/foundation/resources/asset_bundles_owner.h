#pragma once

#include <string>

#include "engine/bundles/asset_bundle.h"
#include "engine/core/device_facts.h"
#include "foundation/resources/operation.h"
#include "foundation/resources/resource_index.h"

namespace AssetBundles {

/// Where the content lies below the package folder or a server's address.
namespace Paths {

inline constexpr const char* ASSET_BUNDLES_FOLDER_NAME = "AssetBundles";
inline constexpr const char* STARTUP_ASSET_BUNDLES_FOLDER_NAME = "StartupAssetBundles";
inline constexpr const char* ARCHIVES_FOLDER_NAME = "Archives";
inline constexpr const char* RESOURCES_BUILD_PATH = "ResourcesBuild";

// In the installed game.
std::string RootStreamingPath();
std::string AssetBundlesStreamingPath();
std::string ArchivesStreamingPath();

// Where the build puts them, from the folder that it packs into.
std::string AssetBundlesOutputPath();
std::string StartupBundlesOutputPath();
std::string ArchivesOutputPath();

Text GetPlatformName();                                              // of this device
Text GetPlatformForAssetBundles(Engine::DevicePlatform platform);    // none for one that gets no bundles

/// Of a bundle, or of an archive as a whole: below the root of all content.
std::string Of(const std::string& name, ResourceFileType type);
/// The name of a file or folder, and of nothing beyond it.
bool IsPlainName(const std::string& name);

}    // namespace Paths

namespace Operations {
class AssetBundlesManagerOperation;
}

/// What the operations below know of the manager whose work they do.
class IAssetBundlesOwner {
public:
    ENUM_MEMBER(SourceType, std::int32_t, Remote = 100, Cached, Startup, Local)

    virtual const Ref<AssetBundleManifest>& Manifest() const = 0;
    virtual void SetManifestBundle(const Ref<AssetBundle>& bundle) = 0;    // its manifest counts from now on
    virtual bool IsLocal() const = 0;                                      // no server: all comes from the package
    virtual const Ref<AssetBundles::StartupResourceFilesInfo>& StartupResourceFilesInfo() const = 0;
    virtual void SetStartupResourceFilesInfo(const Ref<AssetBundles::StartupResourceFilesInfo>& info) = 0;
    virtual const Ref<RuntimeAssetBundlesInfo>& AssetBundlesInfo() const = 0;
    virtual void SetAssetBundlesInfo(const Ref<RuntimeAssetBundlesInfo>& info) = 0;

    // Addresses. Relative ones are local or remote, wherever the content comes from.
    virtual std::string LocalURL(const std::string& path) const = 0;
    virtual std::string LocalPath(const std::string& path) const = 0;
    virtual std::string RemoteURL(const std::string& path) const = 0;
    std::string LocalItemURL(const std::string& name, ResourceFileType type) const;
    std::string LocalItemPath(const std::string& name, ResourceFileType type) const;
    std::string RemoteItemURL(const std::string& name, ResourceFileType type) const;
    std::string RelativeURL(const std::string& path) const { return IsLocal() ? LocalURL(path) : RemoteURL(path); }
    std::string RelativeItemURL(const std::string& name, ResourceFileType type) const;

    virtual bool IsBundleBallAvailable(const std::string& name) const = 0;
    virtual void SetBundle(const Ref<AssetBundle>& bundle) = 0;

    // How far the work has come.
    virtual void AddItemSizeToLoad(const std::string& itemName, ResourceFileType type) = 0;
    virtual void AddItemSizeToDownload(const std::string& itemName, ResourceFileType type) = 0;
    virtual void ItemLoadStarted(const std::string& itemName, ResourceFileType type, bool isDownload) = 0;
    virtual void ItemLoadFailed(const std::string& itemName, ResourceFileType type, bool isDownload, float endProgress,
                                std::uint64_t bytesDownloaded) = 0;
    virtual void ItemLoadFinished(const std::string& bundleBall, const std::string& itemName, ResourceFileType type,
                                  bool isDownload, std::uint64_t bytesDownloaded) = 0;
    virtual void SetProgress(const std::string& bundleName, SourceType source, float progress,
                             std::uint64_t loadedBytes, const std::string& status) = 0;

    virtual void ScheduleOperation(const Ref<Operations::AssetBundlesManagerOperation>& op) = 0;

protected:
    ~IAssetBundlesOwner() = default;
};

/// What the bundle manager's queue carries on.
namespace Operations {

class AssetBundlesManagerOperation : public Client::Operation {
public:
    using SourceType = IAssetBundlesOwner::SourceType;
    static constexpr double DOWNLOAD_TRY_DELAY = 3;    // seconds from one attempt to the next

    AssetBundlesManagerOperation(IAssetBundlesOwner& owner, std::string name);
    std::string ToString() const override;
    void Update() final {
        if (State() == Client::OperationState::Executing) Step();
    }

protected:
    virtual void Step() { Finish(); }

    IAssetBundlesOwner& Owner;    // it cancels its operations before it goes
};

}    // namespace Operations
}    // namespace AssetBundles
