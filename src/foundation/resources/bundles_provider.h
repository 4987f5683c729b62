/*
 * Defines the one interface through which the game asks for its content, and its two sources.
 * Callers follow version, readiness and loading progress, fetch bundle balls, and then ask for
 * assets and resource files by name. The bundle source hands this on to a manager that it creates
 * and owns until Destroy. The open folder source has nothing to load, so it is ready from the
 * start and gives fixed answers to whatever concerns bundles.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene.h"
#include "foundation/resources/asset_bundles_manager.h"
#include "foundation/resources/resource_file.h"

namespace Client {

/// Where the game's content comes from.
class IBundlesProvider : public Object, public AssetBundles::AssetsOfBundles {
public:
    // Can be null: the bundle source has no version before its info is there, and the open folder
    // has none at all.
    virtual Text Version() const = 0;
    virtual bool IsReady() const = 0;
    virtual BundlesLoadingProgress LoadingProgress() const = 0;
    // The operation can be null, as it is for the open folder. Ask IsBundleBallAvailable first, or
    // check the result before waiting on it.
    virtual Ref<Operation> LoadBundleBall(const std::string& bundleBallName) = 0;
    virtual bool IsBundleBallAvailable(const std::string& bundleBallName) const = 0;
    virtual std::vector<std::string> MissingFiles() const { return {}; }    // bundles and archives of no use

    // Scenes come with the program.
    virtual void LoadLevel(std::string_view levelName, bool additive);
    // LoadLevel is built on this one and throws the operation away; keep the result to follow the
    // loading.
    virtual Ref<SceneLoad> LoadLevelAsync(std::string_view levelName, bool additive);
    virtual void UnloadLevel(std::string_view name);

    virtual bool IsOpen() const { return false; }    // nothing is in bundles
    virtual bool AssetExists(const std::string& assetName) const = 0;
    virtual std::vector<std::string> AssetsBelow(const std::string& dirPath) const = 0;

    virtual Ref<IResourceFile> LoadResourceFile(const std::string& filename) const = 0;    // none: no such name
    virtual std::vector<Ref<IResourceFile>> LoadAllResourceFiles(const std::string& folderPath) const = 0;

    virtual void Destroy() = 0;
};

/// From asset bundles, of the package or of a server.
class AssetBundlesResourceProvider final : public IBundlesProvider {
public:
    // The manager is already made when the constructor's body runs, since member initialisers come
    // first; the body then sets the URL before it initialises.
    explicit AssetBundlesResourceProvider(std::string_view URL);

    std::vector<std::string> AllBundleNames() const;

    Text Version() const override;
    bool IsReady() const override { return _assetBundlesManager->IsReady(); }
    BundlesLoadingProgress LoadingProgress() const override { return _assetBundlesManager->LoadingProgress(); }
    Ref<Operation> LoadBundleBall(const std::string& bundleBallName) override;
    bool IsBundleBallAvailable(const std::string& bundleBallName) const override;
    std::vector<std::string> MissingFiles() const override { return _assetBundlesManager->MissingFiles(); }
    bool AssetExists(const std::string& assetName) const override;
    std::vector<std::string> AssetsBelow(const std::string& dirPath) const override;
    Ref<AssetBundle> BundleOf(const std::string& assetName) const override;
    Ref<IResourceFile> LoadResourceFile(const std::string& filename) const override;
    std::vector<Ref<IResourceFile>> LoadAllResourceFiles(const std::string& folderPath) const override;
    void Destroy() override;

private:
    // Set to null by Destroy, after which the provider can no longer be used.
    Ref<AssetBundles::AssetBundlesManager> _assetBundlesManager = Make<AssetBundles::AssetBundlesManager>();
};

/// From the open content folder: for tools and tests, which need no package.
class OpenContentProvider final : public IBundlesProvider {
public:
    Text Version() const override { return nullptr; }
    bool IsReady() const override { return true; }
    // A default progress, as nothing is ever on its way here. Go by IsReady, not by this, to learn
    // whether content can be used.
    BundlesLoadingProgress LoadingProgress() const override { return {}; }
    Ref<Operation> LoadBundleBall(const std::string&) override { return nullptr; }
    // True for every name, so a caller that asks first has no reason to reach LoadBundleBall and
    // its null.
    bool IsBundleBallAvailable(const std::string&) const override { return true; }
    bool IsOpen() const override { return true; }
    // False for every name, even for one that AssetsBelow lists: it does not tell that a file is
    // absent from the folder.
    bool AssetExists(const std::string&) const override { return false; }
    std::vector<std::string> AssetsBelow(const std::string& dirPath) const override;
    Ref<AssetBundle> BundleOf(const std::string&) const override { return nullptr; }
    Ref<IResourceFile> LoadResourceFile(const std::string& filename) const override;
    std::vector<Ref<IResourceFile>> LoadAllResourceFiles(const std::string&) const override { return {}; }
    void Destroy() override {}
};

}    // namespace Client
