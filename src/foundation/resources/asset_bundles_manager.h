#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "foundation/resources/asset_bundles_owner.h"
#include "foundation/resources/object_load_operation.h"

namespace Client {

struct BundlesLoadingProgress {
    std::int32_t LoadedBundlesCount = 0, TotalBundlesCount = 0;    // archives count too
    std::uint64_t TotalLoadedBytes = 0, LoadedBytes = 0;
    std::uint64_t DownloadedBytes = 0, TotalDownloadedBytes = 0;
    std::string Status;    // what is wrong, or "Done"

    std::string CurrentBundleName;
    float CurrentBundleProgress = 0;    // 0…1
    AssetBundles::IAssetBundlesOwner::SourceType CurrentBundleSource =
        AssetBundles::IAssetBundlesOwner::SourceType::Local;
};

}    // namespace Client

namespace AssetBundlesRuntime {

/// A ball that somebody has asked for. It is ready once all its files are there.
class LoadedBundleBall {
public:
    explicit LoadedBundleBall(AssetBundles::BundleBall ball) : _ball(std::move(ball)) { Settle(); }

    bool Ready() const { return _ready; }
    void SetLoaded(const std::string& fileName, AssetBundles::ResourceFileType type);

    void Retain() { ++_refCount; }
    bool Release() { return _refCount-- == 1; }    // true: nobody needs it any more

private:
    void Settle() { _ready = _loadedResources.size() >= _ball.AssetBundles.size() + _ball.Archives.size(); }

    AssetBundles::BundleBall _ball;
    std::set<std::pair<std::string, AssetBundles::ResourceFileType>> _loadedResources;
    std::int32_t _refCount = 1;
    bool _ready = false;
};

}    // namespace AssetBundlesRuntime

namespace AssetBundles {

/// Knows which bundle holds which asset, and brings balls of bundles and archives into place: out of the game's package
/// or, given a server's address, from there.
class AssetBundlesManager final : public Object, public IAssetBundlesOwner, public AssetsOfBundles {
public:
    static constexpr const char* UnknownBundlesError = "Unknown error!";
    static std::string DownloadErrorDescription(const std::string& wwwError);

    AssetBundlesManager();
    ~AssetBundlesManager() override { LetGo(); }

    void SetURL(std::string_view URL);    // of the server; blank: there is none
    void Initialize();                    // reads what there is
    void Destroy();                       // stops all work and lets go of all bundles

    bool IsReady() const;
    const Client::BundlesLoadingProgress& LoadingProgress() const { return _loadingProgress; }

    /// With all that it depends on. None when it is there already, or when there is no such ball.
    Ref<Operations::AssetBundlesManagerOperation> LoadBundleBall(const std::string& bundleBallName);
    bool IsBundleBallAvailable(const std::string& bundleBallName) const override;
    const std::vector<std::string>& MissingFiles() const { return _missingFiles; }    // of which nothing can be used

    bool AssetExists(const std::string& assetName) const;
    Ref<AssetBundle> BundleOf(const std::string& assetName) const override;

    // What its operations ask and tell.
    const Ref<AssetBundleManifest>& Manifest() const override { return _assetBundleManifest; }
    void SetManifestBundle(const Ref<AssetBundle>& bundle) override;
    bool IsLocal() const override { return _baseRemoteURL.empty(); }
    const Ref<AssetBundles::StartupResourceFilesInfo>& StartupResourceFilesInfo() const override {
        return _startupResourceFilesInfo;
    }
    void SetStartupResourceFilesInfo(const Ref<AssetBundles::StartupResourceFilesInfo>& info) override {
        _startupResourceFilesInfo = info;
    }
    const Ref<RuntimeAssetBundlesInfo>& AssetBundlesInfo() const override { return _assetBundlesInfo; }
    void SetAssetBundlesInfo(const Ref<RuntimeAssetBundlesInfo>& info) override { _assetBundlesInfo = info; }

    std::string LocalURL(const std::string& path) const override { return _baseLocalURL + "/" + path; }
    std::string LocalPath(const std::string& path) const override { return _baseLocalPath + "/" + path; }
    std::string RemoteURL(const std::string& path) const override { return _baseRemoteURL + "/" + path; }

    void SetBundle(const Ref<AssetBundle>& bundle) override;
    void AddItemSizeToLoad(const std::string& itemName, ResourceFileType type) override;
    void AddItemSizeToDownload(const std::string& itemName, ResourceFileType type) override;
    void ItemLoadStarted(const std::string&, ResourceFileType, bool) override {}
    void ItemLoadFailed(const std::string&, ResourceFileType, bool, float, std::uint64_t) override {}
    void ItemLoadFinished(const std::string& bundleBall, const std::string& itemName, ResourceFileType type,
                          bool isDownload, std::uint64_t bytesDownloaded) override;
    void SetProgress(const std::string& bundleName, SourceType source, float progress, std::uint64_t loadedBytes,
                     const std::string& status) override;
    void ScheduleOperation(const Ref<Operations::AssetBundlesManagerOperation>& op) override;

private:
    using ManagerOperation = Operations::AssetBundlesManagerOperation;

    void LetGo();
    void SetManifest(Ref<AssetBundleManifest> manifest);
    Ref<ManagerOperation> LoadBundleBallInternal(const std::string& name);
    std::uint64_t SizeOf(const std::string& itemName, ResourceFileType type) const;

    void OnOperationComplete(Client::Operation& operation);
    void GoOnWithout(ManagerOperation& operation);
    void Update();
    void PublishProgress();
    void SetProgressDone();
    void ClearProgressStats();

    std::string _baseRemoteURL, _baseLocalURL, _baseLocalPath;
    Ref<AssetBundleManifest> _assetBundleManifest;
    Ref<AssetBundle> _manifestBundle;
    Ref<AssetBundles::StartupResourceFilesInfo> _startupResourceFilesInfo;
    Ref<RuntimeAssetBundlesInfo> _assetBundlesInfo;
    bool _hasNoIndex = false;    // it is made from the bundles as they come

    Client::OperationQueue _operationQueue{"AssetBundlesManager", true};
    std::map<std::string, Ref<ManagerOperation>> _inProgressOperations;    // by name
    std::map<std::string, AssetBundlesRuntime::LoadedBundleBall> _bundleBalls;
    std::vector<std::string> _missingFiles;
    std::map<std::string, Ref<AssetBundle>> _assetBundles;    // in memory

    Client::BundlesLoadingProgress _loadingProgress;
    std::uint64_t _loadedItemsSize = 0, _downloadedItemsSize = 0;    // of whole files
    std::uint64_t _currentProgressLoadedBytes = 0, _currentProgressDownloadedBytes = 0;
};

}    // namespace AssetBundles
