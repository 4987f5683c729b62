/*
 * Hands out copies of templates and takes them back for later use, with the free ones listed by
 * template path. Spawn takes a free copy or loads the template and makes one; Despawn and
 * SafeDespawn both end in Park, which hides the copy and lists it again. The asynchronous forms
 * wait for the template and then use the same steps. InitByScene has to come before the first
 * parking, since it creates the root that parked copies hang on.
 */
#include "foundation/resources/game_objects_pool.h"

#include "engine/core/log.h"
#include "foundation/resources/resource_system.h"
#include "foundation/util/format.h"

namespace Client {
namespace {

constexpr Vector3 FarOff{-1000, -1000, -1000};

// Null when there is no resource system, which callers treat like a missing template.
Ref<Template> LoadTemplate(const std::string& path) {
    const Ref<ResourceSystem> resources = ResourceSystem::Instance();
    return resources ? resources->LoadAsset<Template>(path) : nullptr;
}
Ref<ObjectLoadOperation<Template>> LoadTemplateAsync(const std::string& path) {
    const Ref<ResourceSystem> resources = ResourceSystem::Instance();
    return resources ? resources->LoadAssetAsync<Template>(path) : nullptr;
}

}    // namespace

void GameObjectsPool::InitByScene(const Ref<Engine::Scene>& scene) {
    const Ref<SceneObject> root = SceneObject::Create("GameObjectsPool_" + scene->Name());
    root->SetPosition(FarOff);
    root->MoveToScene(*scene);
    _root = root;
}

Ref<SceneObject> GameObjectsPool::Spawn(const std::string& path, bool active) {
    Ref<SceneObject> object;
    // Also null when the listed copy has been destroyed meanwhile; a new one is then made, even if
    // others are still free.
    if (const Ref<BelongsToPool> free = TakeFree(path)) {
        object = &free->Host();
        // Reset runs before the copy is made active, so nothing of its last use shows. The copy
        // stays below the far-off root, and the caller has to place it.
        if (auto* resetable = object->Find<IGameObjectPoolResetable>()) resetable->Reset();
        free->Despawned = false;
    } else {
        const Ref<Template> prefab = LoadTemplate(path);
        if (!prefab) return nullptr;
        object = MakeCopy(*prefab, path);
    }
    object->SetActive(active);
    return object;
}

// The base is initialised before the field, so the path is copied into the task first and only
// then moved.
GameObjectsPool::SpawnAsyncOperation::SpawnAsyncOperation(GameObjectsPool& pool, std::string path, bool isObjectActive)
    : AsyncOperation(pool.SpawnLater(path, isObjectActive)), _path(std::move(path)) {}

std::string GameObjectsPool::SpawnAsyncOperation::ToString() const {
    return Format("SpawnAsyncOperation(\"{0}\") Object={1} isDone={2} isCancelled={3}", _path,
                  Object() ? Object()->Name() : "", isDone(), isCancelled());
}

GameObjectsPool::PreloadAsyncOperation::PreloadAsyncOperation(GameObjectsPool& pool, std::string path, int quantity)
    : AsyncOperation(pool.PreloadLater(std::move(path), quantity)) {}

Ref<GameObjectsPool::SpawnAsyncOperation> GameObjectsPool::SpawnAsync(const std::string& path, bool active) {
    return Make<SpawnAsyncOperation>(*this, path, active);
}
Ref<GameObjectsPool::PreloadAsyncOperation> GameObjectsPool::PreloadAsync(const std::string& path, int quantity) {
    return Make<PreloadAsyncOperation>(*this, path, quantity);
}

// The path is taken by value because the coroutine can outlive the caller's string.
Task<Ref<SceneObject>> GameObjectsPool::SpawnLater(std::string path, bool active) {
    const auto free = _freeObjects.find(path);
    if (free == _freeObjects.end() || free->second.empty()) {
        const auto loading = LoadTemplateAsync(path);
        co_await loading;    // it stays loaded, so that Spawn has it at once
    }
    // Spawn looks for a free copy again, since one may have been parked while the template was
    // loading.
    co_return Spawn(path, active);
}

// Meant for this pool's own copies: it parks here without looking at the copy's Pool, which
// SafeDespawn goes by.
void GameObjectsPool::Despawn(const Ref<SceneObject>& object) {
    if (!object) return LogError("pool", "Can't despawn null object");
    const Ref<BelongsToPool> copy = object->Find<BelongsToPool>();
    if (!copy) return LogError("pool", "Can't despawn ", object->Name(), ". It looks like it wasn't created by pool");
    Park(*copy);
}

void GameObjectsPool::SafeDespawn(const Ref<SceneObject>& object) {
    if (!object) return LogError("pool", "Can't despawn null object");
    const Ref<BelongsToPool> copy = object->Find<BelongsToPool>();
    if (copy && copy->Pool)
        copy->Pool->Park(*copy);
    else
        object->Destroy();
}

void GameObjectsPool::Preload(const std::string& path, int count) {
    // All are taken before any is given back; otherwise each round would get the same copy again.
    // With 1 free and a count of 3, two are made and 3 are free afterwards.
    std::vector<Ref<SceneObject>> objects;
    for (int i = 0; i < count; ++i)
        if (const Ref<SceneObject> object = Spawn(path)) objects.push_back(object);
    for (const Ref<SceneObject>& object : objects) Despawn(object);
}

// Makes new copies without using free ones: with 1 free and a quantity of 3, 4 are free
// afterwards. Without a template the loop does not start.
Task<> GameObjectsPool::PreloadLater(std::string path, int quantity) {
    const auto loading = LoadTemplateAsync(path);
    const Ref<Template> prefab = co_await loading;
    for (int i = 0; prefab && i < quantity; ++i) Despawn(MakeCopy(*prefab, path));
}

void GameObjectsPool::DeleteFreeObject(const std::string& path, int count) {
    const auto free = _freeObjects.find(path);
    if (free == _freeObjects.end()) return;
    // Takes from the end, so the copies parked last go first. An entry whose object is already
    // gone uses up one of the count, and a count above the list's size just empties it.
    for (; count > 0 && !free->second.empty(); --count) {
        if (const Ref<BelongsToPool> copy = free->second.back().Lock()) copy->Host().Destroy();
        free->second.pop_back();
    }
}

Ref<BelongsToPool> GameObjectsPool::TakeFree(const std::string& path) {
    const auto free = _freeObjects.find(path);
    if (free == _freeObjects.end() || free->second.empty()) return nullptr;
    const Ref<BelongsToPool> copy = free->second.back().Lock();
    // Removed before the check, so that a dead entry is met only once.
    free->second.pop_back();
    if (!copy) LogError("pool", "Object can't be null here but it is ", path);
    return copy;
}

Ref<SceneObject> GameObjectsPool::MakeCopy(const Template& prefab, const std::string& path) {
    const Ref<SceneObject> object = prefab.Create();
    object->MoveToScene(*Scene());
    // The numbers run from 0 to 99 and start over, so the 101st copy ends in 0 again: names are
    // not unique.
    object->SetName(object->Name() + std::to_string(_copies++ % 100));    // tells copies apart in the log
    const Ref<BelongsToPool> copy = object->GetOrAdd<BelongsToPool>();
    copy->PrefabPath = path;
    copy->Pool = this;
    return object;
}

void GameObjectsPool::Park(BelongsToPool& copy) {
    SceneObject& object = copy.Host();
    // Listing a copy twice would hand the same object to two users.
    if (copy.Despawned)
        return LogError("pool", "Can't despawn object which was already despawned ", object.Name(), " | ",
                        copy.PrefabPath);
    object.SetActive(false);
    // Keeping local values moves the copy along with the root: a local x of 5 ends up at -995 in
    // the world.
    object.SetParent(_root.Get(), SceneObject::Keep::Local);
    _freeObjects[copy.PrefabPath].push_back(&copy);
    copy.Despawned = true;
    // Raised last, so a listener sees the copy fully parked and may already spawn it again.
    ObjectDidDespawn.Raise(copy.PrefabPath, object);
}

void GameObjectsPool::ReportMissing(const std::string& component, const std::string& path) {
    LogError("pool", "there is no ", component, " on ", path);
}

}    // namespace Client
