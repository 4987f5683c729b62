#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/resources/loading_operations.h"

namespace Client {

struct BundlesLoadingProgress {
    std::size_t LoadedBundlesCount = 0, TotalBundlesCount = 0;    // archives count too
    std::uint64_t LoadedBytes = 0, TotalLoadedBytes = 0;
};

}    // namespace Client

namespace AssetBundles {

/// Knows which bundle holds which asset, and brings balls of bundles and archives within reach: out of the game's
/// package or, given a server's address, from there.
class AssetBundlesManager final : public Object {
public:
    explicit AssetBundlesManager(std::string_view URL);
    ~AssetBundlesManager() override;

    void Initialize();    // reads the documents
    bool IsReady() const { return _info && _hasStartupList; }
    const std::string& Version() const { return _info->Version; }

    void LoadBundleBall(const std::string& name);    // with all that it depends on; a second time does nothing
    bool IsBundleBallAvailable(const std::string& name) const;
    Client::BundlesLoadingProgress LoadingProgress() const;

    bool IsInMemory(std::string_view assetName) const;    // if not, the log says why

    /// A file out of an archive: "ARCHIVE/folder/file". A downloaded one counts before the package's.
    std::optional<std::string> LoadResourceFile(const std::string& name) const;

private:
    using FileLoad = Operations::ResourceFileLoadOperation;

    template <class T>
    Ref<Operations::AssetFromJSONLoadOperation<T>> Load(const std::string& path, const std::string& copyName = {});
    void OnManifestLoaded(Client::Operation& operation);
    void OnIndexesLoaded(Client::Operation& operation);
    void OnStartupListLoaded(Client::Operation& operation);
    void OnFileLoaded(Client::Operation& operation);

    Ref<FileLoad> MakeFileLoad(const std::string& name, ResourceFileType type) const;
    std::string HashOf(const std::string& name, ResourceFileType type) const;
    std::string BundleOf(std::string_view assetName) const;    // empty: in none

    void Schedule(const Ref<Client::Operation>& operation);
    void Update();

    const std::string _localPath, _remoteUrl;    // of the folder with all content
    Client::OperationQueue _queue;

    Ref<Operations::AssetFromJSONLoadOperation<AssetBundleManifest>> _manifest;
    Ref<Operations::AssetFromJSONLoadOperation<StartupResourceFilesInfo>> _startupList;
    Ref<Operations::AssetFromJSONLoadOperation<RuntimeAssetBundlesInfo>> _runtimeInfo;
    Ref<Operations::AssetFromJSONLoadOperation<BundleInfoIndex>> _bundleSizes;
    Ref<Operations::AssetFromJSONLoadOperation<ArchivesInfo>> _archives;
    Ref<RuntimeAssetBundlesInfo> _info;
    bool _hasStartupList;    // or needs none

    std::map<std::string, std::vector<Ref<FileLoad>>> _balls;    // each with the files of those it depends on
    std::set<std::string> _bundlesInMemory;
};

}    // namespace AssetBundles
