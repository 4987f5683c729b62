#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/catalogue.h"
#include "engine/scene/delay.h"
#include "foundation/resources/operation.h"

namespace AssetBundles {
class AssetBundlesManager;
}

namespace Client {

struct BundlesLoadingProgress;

/// Through this the game loads its assets. Names that begin with "Assets" come from the asset bundles, all others from
/// what is built in. Until it is ready it gives nothing and says so in the log.
class ResourceSystem final : public Object {
public:
    /// Everything is there at once: for tools and tests, which need no bundles.
    static void Initialize();
    /// From the bundles at this address, or from the game's own package when it is blank. A second call changes
    /// nothing.
    static void Initialize(std::string_view URL);
    /// None, with an error in the log, before Initialize.
    static Ref<ResourceSystem> Instance();

    bool IsReady() const;
    Text Version() const;    // of the content; none while there is none
    BundlesLoadingProgress LoadingProgress() const;

    /// `action` runs in a later frame, once all files are there.
    void LoadBundleBall(const std::string& name, const Callback<>& action);
    void LoadAllBundles(const Callback<>& action);

    /// At once; none when there is no such asset.
    template <class T>
    Ref<T> LoadAsset(std::string_view assetName) const {
        return MayLoad(assetName) ? Catalogue::Load<T>(assetName) : nullptr;
    }
    /// In a later frame.
    template <class T>
    Task<Ref<T>> LoadAssetAsync(std::string assetName) const {
        const Task<> nextFrame = Delay(0);
        co_await nextFrame;
        co_return LoadAsset<T>(assetName);
    }
    /// A file out of an archive: "ARCHIVE/folder/file".
    std::optional<std::string> LoadResourceFile(const std::string& fileName) const;

private:
    bool CheckReady() const;
    bool MayLoad(std::string_view assetName) const;
    void Update() { _operationQueue.Update(); }

    Ref<AssetBundles::AssetBundlesManager> _bundles;    // none: everything is there
    OperationQueue _operationQueue{"ResourceSystem", 1};
};

}    // namespace Client
