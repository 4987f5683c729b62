#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/task.h"
#include "engine/render/picture.h"
#include "engine/scene/scene_object.h"

namespace Client {
class GameObjectsPool;
}

/// Brings objects and sprites for a holder over the next frames. The holder can ask what is still on its
/// way, stop it, and give back the objects that came.
class AsyncLoader : public Object {
public:
    /// Something on its way. Equal wishes share one request, so that each may add a handler of its own.
    template <class T>
    class Request : public Object {
    public:
        Request(std::string path, const Object& holder, bool active)
            : Path(std::move(path)), IsToBeActive(active), _holder(&holder) {}

        Event<const std::string&, const Ref<T>&> CompleteHandler;    // its path, and what came or none
        const std::string Path;
        const bool IsToBeActive;

        bool IsHolder(const Object& holder) const { return _holder == &holder; }
        void Cancel() { _work.Cancel(); }    // no handler is called any more

    private:
        friend class AsyncLoader;

        Handle<const Object> _holder;
        Task<> _work;
    };
    using SpawnRequest = Request<SceneObject>;
    using LoadRequest = Request<Sprite>;

    /// An object of the template at this path, from the pool of the scene that was active at the first spawn.
    Ref<SpawnRequest> SpawnObjectAsync(const std::string& path, const Object& holder, bool active);
    Ref<LoadRequest> LoadSpriteAsync(const std::string& path, const Object& holder);

    bool HasLoadOperationsForHolder(const Object& holder) const;
    bool HasSpawnOperationsForHolder(const Object& holder) const;
    bool HasAnyOperationsForHolder(const Object& holder) const;

    void StopLoadForHolder(const Object& holder);    // what is on its way
    void UnloadForHolder(const Object& holder);      // the objects that came go back to their pool
    void Reset();                                    // both, for everybody; the next spawn chooses its pool anew

private:
    struct Spawned {
        Handle<const Object> Holder;
        Handle<SceneObject> Copy;
    };

    Task<> Spawn(Ref<SpawnRequest> request);
    Task<> Load(Ref<LoadRequest> request);

    Handle<Client::GameObjectsPool> _pool;
    std::vector<Ref<SpawnRequest>> _spawnRequests;    // on their way
    std::vector<Ref<LoadRequest>> _loadRequests;
    std::vector<Spawned> _spawned;
};
