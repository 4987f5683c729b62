#pragma once

#include <string>
#include <string_view>

#include "engine/scene/catalogue.h"
#include "engine/scene/delay.h"

namespace Client {

/// Through this the game loads its assets. Names that begin with "Assets" come from the asset bundles,
/// all others from what is built in.
class ResourceSystem : public Object {
public:
    static void Initialize();
    /// None, with an error in the log, before Initialize.
    static Ref<ResourceSystem> Instance();

    /// At once; none when there is no such asset.
    template <class T>
    Ref<T> LoadAsset(std::string_view assetName) const {
        return assetName.empty() ? nullptr : Catalogue::Load<T>(assetName);
    }
    /// In a later frame.
    template <class T>
    Task<Ref<T>> LoadAssetAsync(std::string assetName) const {
        const Task<> nextFrame = Delay(0);
        co_await nextFrame;
        co_return LoadAsset<T>(assetName);
    }
};

}    // namespace Client
