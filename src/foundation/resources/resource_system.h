#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/resources/bundles_provider.h"
#include "foundation/resources/sprite_atlas_late_loader.h"

namespace Utils {

/// An engine's operation that a queue waits for.
class AsyncOperationWrapper final : public Client::Operation {
public:
    explicit AsyncOperationWrapper(Ref<SceneLoad> asyncOperation) : _asyncOperation(std::move(asyncOperation)) {}
    void Update() override {
        if (_asyncOperation->IsDone()) Finish();
    }

private:
    const Ref<SceneLoad> _asyncOperation;
};

}    // namespace Utils

namespace Client {

/// Through this the game loads its assets, scenes and files. Names that begin with "Assets" come from the asset
/// bundles, all others from what is built in. Until it is ready it gives nothing and says so in the log.
class ResourceSystem final : public Object {
public:
    using Action = Callback<>;

    /// All content lies open: for tools and tests, which need no bundles.
    static void Initialize();
    /// From the bundles at this address, or from the game's own package when it is blank. A second call changes nothing
    /// unless it is to begin anew.
    static void Initialize(std::string_view URL, bool reinit = false);
    /// None, with an error in the log, before Initialize.
    static Ref<ResourceSystem> Instance();
    static bool Exists();
    static void RefreshImportantResourceHash();

    bool IsReady() const { return _resourceProvider->IsReady(); }
    Text Version() const { return _resourceProvider->Version(); }    // of the content; none while there is none
    BundlesLoadingProgress LoadingProgress() const { return _resourceProvider->LoadingProgress(); }
    Text ImportantResourceHash() const { return _importantResourceHash->ResourceHash; }

    // `action` runs in a later frame, once all files are there.
    Ref<Operation> LoadAllBundles(const Action& action);
    Ref<Operation> LoadBundleBall(const std::string& bundleBallName, const Action& action);
    Ref<Operation> LoadBundleBalls(const std::vector<std::string>& bundleBallNames, const Action& action);
    Ref<Operation> LoadBundleBalls(const std::string& bundleBall1, const std::string& bundleBall2,
                                   const Action& action) {
        return LoadBundleBalls(std::vector{bundleBall1, bundleBall2}, action);
    }
    bool AreAllBundlesAvailable() const;
    bool IsBundleBallAvailable(const std::string& bundleName) const;
    /// Bundles and archives that are missing or damaged as a whole, though their balls have come.
    std::vector<std::string> MissingFiles() const { return _resourceProvider->MissingFiles(); }

    // Scenes, by names that may come with folder and extension.
    void LoadLevel(std::string_view levelName, bool additive);
    Ref<SceneLoad> LoadLevelAsync(std::string_view levelName, bool additive);
    void UnloadLevel(std::string_view levelName);

    // Assets; none when there is no such one.
    bool AssetExists(const std::string& assetName) const;
    template <class T>
    Ref<T> LoadAsset(const std::string& assetName) const {
        if (!CheckReady() || assetName.empty()) return nullptr;
        return IsInBundles(assetName) ? _resourceProvider->LoadAsset<T>(assetName) : Catalogue::Load<T>(assetName);
    }
    /// In a later frame.
    template <class T>
    Ref<ObjectLoadOperation<T>> LoadAssetAsync(const std::string& assetName) const {
        if (!CheckReady()) return nullptr;
        if (IsInBundles(assetName)) return _resourceProvider->LoadAssetAsync<T>(assetName);
        return Make<LoadAssetFromResourcesOperation<T>>(assetName);
    }
    template <class T>
    std::vector<Ref<T>> LoadAllAssets(const std::string& folderPath) const {
        std::vector<Ref<T>> assets;
        if (!CheckReady()) return assets;
        for (const std::string& name : _resourceProvider->AssetsBelow(folderPath))
            if (const Ref<T> asset = LoadAsset<T>(name)) assets.push_back(asset);
        return assets;
    }

    /// A file out of an archive: "ARCHIVE/folder/file".
    Ref<IResourceFile> LoadResourceFile(const std::string& fileName) const;

    void Update() { _operationQueue.Update(); }
    void Destroy();

private:
    void Begin();
    bool CheckReady() const;
    bool IsInBundles(const std::string& assetName) const;

    Ref<ResourceChecker> _importantResourceHash;
    Ref<SpriteAtlasLateLoader> _spriteAtlasLateLoader;
    Ref<IBundlesProvider> _resourceProvider;
    OperationQueue _operationQueue;
};

}    // namespace Client
