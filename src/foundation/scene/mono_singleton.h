#pragma once

#include "engine/core/type_name.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "foundation/logging/logger.h"

/// A component that the game has exactly one of, on an object that outlasts scene changes: found in
/// the loaded scenes, or made when it is first asked for. Main thread only.
template <class T>
class MonoSingleton : public Component {
public:
    static T& Instance() {
        if (T* instance = Current().Get()) return *instance;

        Ref<T> instance = Scenes::FindFirst<T>();
        if (!instance) instance = Create();
        Current() = instance;    // before Init, which may ask for it
        instance->Host().Persist();
        instance->Init();
        return *instance;
    }
    /// Whether there is one already; finds and makes none.
    static bool Exists() { return static_cast<bool>(Current()); }

    virtual void Init() {}    // where it sets itself up

    void OnApplicationQuit() override { Current() = nullptr; }

private:
    static Handle<T>& Current() {
        static Handle<T> current;
        return current;
    }
    static Ref<T> Create() {
        try {
            return SceneObject::Create(TypeName<T>())->template Add<T>();
        } catch (const std::exception&) {
            Toolbox::Debugging::Logger::LogError(ShortTypeName<T>(), "Problem during the creation of " + TypeName<T>());
            throw;
        }
    }
};
