#include "foundation/scheduling/async_loader.h"

#include <algorithm>

#include "engine/scene/delay.h"
#include "foundation/resources/game_objects_pool.h"
#include "foundation/resources/resource_system.h"

using Client::GameObjectsPool;
using Client::ResourceSystem;

namespace {

template <class Requests>
auto FindEqual(const Requests& requests, const std::string& path, const Object& holder, bool active) {
    const auto found = std::ranges::find_if(requests, [&](const auto& request) {
        return request->IsHolder(holder) && request->Path == path && request->IsToBeActive == active;
    });
    return found == requests.end() ? nullptr : *found;
}

template <class Requests>
bool HasAnyFor(const Requests& requests, const Object& holder) {
    return std::ranges::any_of(requests, [&](const auto& request) { return request->IsHolder(holder); });
}

template <class Requests>
void Stop(Requests& requests, const Object* holder) {
    std::erase_if(requests, [&](const auto& request) {
        const bool isTheirs = !holder || request->IsHolder(*holder);
        if (isTheirs) request->Cancel();
        return isTheirs;
    });
}

/// Takes a request off its list, however its work ends.
template <class Requests>
struct OffTheList {
    Requests& List;
    const typename Requests::value_type& Request;
    ~OffTheList() { std::erase(List, Request); }
};

}    // namespace

Ref<AsyncLoader::SpawnRequest> AsyncLoader::SpawnObjectAsync(const std::string& path, const Object& holder,
                                                             bool active) {
    if (const Ref<SpawnRequest> equal = FindEqual(_spawnRequests, path, holder, active)) return equal;
    const Ref<SpawnRequest> request = Make<SpawnRequest>(path, holder, active);
    _spawnRequests.push_back(request);
    request->_work = Spawn(request);
    return request;
}

Ref<AsyncLoader::LoadRequest> AsyncLoader::LoadSpriteAsync(const std::string& path, const Object& holder) {
    if (const Ref<LoadRequest> equal = FindEqual(_loadRequests, path, holder, true)) return equal;
    const Ref<LoadRequest> request = Make<LoadRequest>(path, holder, true);
    _loadRequests.push_back(request);
    request->_work = Load(request);
    return request;
}

Task<> AsyncLoader::Spawn(Ref<SpawnRequest> request) {
    const OffTheList<std::vector<Ref<SpawnRequest>>> atEnd{_spawnRequests, request};
    const Task<> nextFrame = Delay(0);    // whoever asked adds a handler first
    co_await nextFrame;

    if (!_pool) _pool = &GameObjectsPool::InstanceForCurrentScene();
    const auto spawning = _pool->SpawnAsync(request->Path, request->IsToBeActive);
    const Ref<SceneObject> object = co_await spawning;
    if (object) _spawned.push_back({request->_holder, object});
    request->CompleteHandler.Raise(request->Path, object);
}

Task<> AsyncLoader::Load(Ref<LoadRequest> request) {
    const OffTheList<std::vector<Ref<LoadRequest>>> atEnd{_loadRequests, request};
    const Task<> nextFrame = Delay(0);
    co_await nextFrame;

    const Ref<ResourceSystem> resources = ResourceSystem::Instance();
    if (!resources) co_return;
    const auto loading = resources->LoadAssetAsync<Sprite>(request->Path);
    const Ref<Sprite> sprite = co_await loading;
    request->CompleteHandler.Raise(request->Path, sprite);
}

bool AsyncLoader::HasLoadOperationsForHolder(const Object& holder) const { return HasAnyFor(_loadRequests, holder); }
bool AsyncLoader::HasSpawnOperationsForHolder(const Object& holder) const { return HasAnyFor(_spawnRequests, holder); }
bool AsyncLoader::HasAnyOperationsForHolder(const Object& holder) const {
    return HasLoadOperationsForHolder(holder) || HasSpawnOperationsForHolder(holder);
}

void AsyncLoader::StopLoadForHolder(const Object& holder) {
    Stop(_spawnRequests, &holder);
    Stop(_loadRequests, &holder);
}

void AsyncLoader::UnloadForHolder(const Object& holder) {
    std::vector<Spawned> theirs;    // taken out first: a hook of an object may come back here
    std::erase_if(_spawned, [&](const Spawned& spawned) {
        const bool isTheirs = spawned.Holder == &holder;
        if (isTheirs) theirs.push_back(spawned);
        return isTheirs;
    });
    for (const Spawned& spawned : theirs)
        if (const Ref<SceneObject> object = spawned.Copy.Lock()) GameObjectsPool::SafeDespawn(object);
}

void AsyncLoader::Reset() {
    Stop(_spawnRequests, nullptr);
    Stop(_loadRequests, nullptr);
    for (const Spawned& spawned : std::exchange(_spawned, {}))
        if (const Ref<SceneObject> object = spawned.Copy.Lock()) GameObjectsPool::SafeDespawn(object);
    _pool = nullptr;
}
