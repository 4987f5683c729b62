#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/task.h"
#include "engine/core/type_name.h"
#include "engine/scene/catalogue.h"
#include "foundation/scene/multi_scene_object_holder.h"

namespace Client {

class GameObjectsPool;

/// Sits on each copy that a pool has made.
class BelongsToPool : public Component {
public:
    std::string PrefabPath;    // of its template
    bool Despawned = false;    // it waits in the pool
    Handle<GameObjectsPool> Pool;
};

/// A component that clears itself up before its object is handed out again.
class IGameObjectPoolResetable {
public:
    virtual void Reset() = 0;

protected:
    ~IGameObjectPoolResetable() = default;
};

/// Copies of templates for one scene, used again and again. Those that nobody needs wait below a root
/// object far off, inactive; the last one given back is the first one handed out, as it was parked.
class GameObjectsPool : public MultiSceneObjectHolder<GameObjectsPool> {
public:
    /// Copies on their way, to be awaited. What is cancelled makes none any more.
    template <class T>
    class AsyncOperation : public Engine::Object {
    public:
        explicit AsyncOperation(Task<T> work) : _work(std::move(work)) {}

        bool isDone() const { return _work.IsDone(); }
        bool isCancelled() const { return _work.HasFailed(); }
        void Cancel() { _work.Cancel(); }
        const Task<T>& Work() const { return _work; }

    private:
        const Task<T> _work;
    };
    class SpawnAsyncOperation final : public AsyncOperation<Ref<SceneObject>> {
    public:
        SpawnAsyncOperation(GameObjectsPool& pool, std::string path, bool isObjectActive);

        Ref<SceneObject> Object() const { return isDone() && !isCancelled() ? Work().Value() : nullptr; }
        std::string ToString() const;

    private:
        const std::string _path;
    };
    class PreloadAsyncOperation final : public AsyncOperation<void> {
    public:
        PreloadAsyncOperation(GameObjectsPool& pool, std::string path, int quantity);
    };

    Event<const std::string&, SceneObject&> ObjectDidDespawn;    // the template's path and the parked copy

    /// None when there is no such template.
    Ref<SceneObject> Spawn(const std::string& path, bool active = true);
    /// The copy's T; none when it has none and may get none, which is logged.
    template <class T>
    Ref<T> SpawnAndReturnComponent(const std::string& path, bool autoCreate, bool active = true) {
        const Ref<SceneObject> object = Spawn(path, active);
        if (!object) return nullptr;
        if (autoCreate) return object->GetOrAdd<T>();
        const Ref<T> component = object->Find<T>();
        if (!component) ReportMissing(ShortTypeName<T>(), path);
        return component;
    }
    /// Like Spawn, in a later frame unless a copy is free.
    Ref<SpawnAsyncOperation> SpawnAsync(const std::string& path, bool active = true);

    void Despawn(const Ref<SceneObject>& object);               // one that no pool made is only logged
    static void SafeDespawn(const Ref<SceneObject>& object);    // into its own pool; destroyed when it has none

    void Preload(const std::string& path, int count);    // afterwards at least so many are free
    Ref<PreloadAsyncOperation> PreloadAsync(const std::string& path, int quantity);    // makes so many more
    void DeleteFreeObject(const std::string& path, int count);

    void InitByScene(const Ref<Engine::Scene>& scene) override;

private:
    Task<Ref<SceneObject>> SpawnLater(std::string path, bool active);
    Task<> PreloadLater(std::string path, int quantity);
    Ref<BelongsToPool> TakeFree(const std::string& path);
    Ref<SceneObject> MakeCopy(const Template& prefab, const std::string& path);
    void Park(BelongsToPool& copy);
    static void ReportMissing(const std::string& component, const std::string& path);

    Handle<SceneObject> _root;
    int _copies = 0;
    std::map<std::string, std::vector<Handle<BelongsToPool>>, std::less<>> _freeObjects;
};

inline auto operator co_await(const Ref<GameObjectsPool::PreloadAsyncOperation>& operation) {
    return operation->Work().operator co_await();
}
inline auto operator co_await(const Ref<GameObjectsPool::SpawnAsyncOperation>& operation) {
    return operation->Work().operator co_await();
}

}    // namespace Client
