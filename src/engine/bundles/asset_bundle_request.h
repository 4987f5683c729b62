#pragma once

#include <memory>
#include <string>

#include "engine/bundles/asset_bundle.h"

namespace Engine {

class WebCall;

/// A bundle on its way. Whoever waits for it asks `IsDone` once a frame.
class AssetBundleRequest {
public:
    enum class Cache { No, Yes };    // taken from the cache when it is there, else kept in it

    /// The bundle bears the last name of the address. The hash is the published one.
    AssetBundleRequest(const std::string& url, std::string hash, Cache cache);

    bool IsDone();
    float Progress() const;
    const std::string& Error() const { return _error; }           // empty: none
    const Ref<AssetBundle>& Bundle() const { return _bundle; }    // none until done, or when it is of no use

private:
    void Take(std::string data);

    const std::string _name, _hash;
    const Cache _cache;
    std::shared_ptr<WebCall> _call;    // none: it was in the cache
    std::string _error;
    Ref<AssetBundle> _bundle;
};

}    // namespace Engine

using Engine::AssetBundleRequest;
