#pragma once

#include <vector>

#include "engine/core/log.h"
#include "engine/core/object.h"
#include "engine/core/type_name.h"

namespace Gameplay {

/// A record that is used again and again.
class IObjectPool : public Object {
public:
    bool Despawned = false;    // it waits in a pool

    virtual void Init() = 0;
    virtual void Reset() = 0;    // clears the content
};

/// Free records of one kind, the last one returned on top. Makes new ones when it has none.
template <class T>
class EventSystemPool {
public:
    void Preload(int count) {
        std::vector<Ref<T>> records;
        for (int i = 0; i < count; ++i) records.push_back(Spawn());
        for (const Ref<T>& record : records) Despawn(record);
    }
    Ref<T> Spawn() {
        if (_freeObjects.empty()) return Make<T>();
        const Ref<T> record = _freeObjects.back();
        _freeObjects.pop_back();
        record->Reset();
        record->Despawned = false;
        return record;
    }
    void Despawn(const Ref<T>& despawnedObject) {
        if (!despawnedObject) return LogError("game", "Can't despawn null object");
        if (despawnedObject->Despawned)
            return LogError("game", "Can't despawn object which was already despawned ",
                            TypeName(typeid(*despawnedObject)));
        _freeObjects.push_back(despawnedObject);
        despawnedObject->Despawned = true;
    }
    void DeleteFreeObject(int count) {
        for (; count > 0 && !_freeObjects.empty(); --count) {
            _freeObjects.back()->Reset();
            _freeObjects.pop_back();
        }
    }

private:
    std::vector<Ref<T>> _freeObjects;
};

}    // namespace Gameplay
