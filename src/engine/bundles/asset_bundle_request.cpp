#include "engine/bundles/asset_bundle_request.h"

#include "engine/bundles/bundle_cache.h"
#include "engine/core/log.h"
#include "engine/platform/hash.h"
#include "engine/platform/web_request.h"

namespace Engine {

AssetBundleRequest::AssetBundleRequest(const std::string& url, std::string hash, Cache cache)
    : _name(url.substr(url.find_last_of('/') + 1)), _hash(std::move(hash)), _cache(cache) {
    if (cache == Cache::Yes)
        if (auto cached = BundleCache::Read(_name, _hash)) Take(std::move(*cached));
    if (!_bundle) _call = Send(WebRequest::Get(url));
}

bool AssetBundleRequest::IsDone() {
    if (!_call) return true;
    if (!_call->IsDone()) return false;
    const auto call = std::exchange(_call, nullptr);
    if (!call->IsSuccess()) {
        _error = call->Error();
        return true;
    }
    Take(call->Body());
    if (_bundle && _cache == Cache::Yes) BundleCache::Keep(_name, _hash, call->Body());
    return true;
}

float AssetBundleRequest::Progress() const { return _call ? _call->Progress() : 1; }

/// Of the package, what is whole is used; a server is asked again.
void AssetBundleRequest::Take(std::string data) {
    if (_cache == Cache::Yes && Md5(data) != _hash) {
        BundleCache::Drop(_name);
        _error = "it is damaged";
        return;
    }
    try {
        _bundle = Make<AssetBundle>(_name, std::move(data), _hash);
    } catch (const std::exception& error) {
        _error = error.what();
    }
}

}    // namespace Engine
