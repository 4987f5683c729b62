#pragma once

#include <unordered_map>

#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"

/// Something that there is one of in each loaded scene. Made when first asked for, and forgotten when
/// its scene unloads.
template <class T>
class MultiSceneObjectHolder : public Object {
public:
    static T& InstanceForScene(const Ref<Engine::Scene>& scene) {
        Ref<T>& instance = Runtime::Current().Part<Instances>().ByScene[scene.Get()];
        if (!instance) {
            const Ref<T> made = Make<T>();
            made->InitByScene(scene);
            made->_scene = scene;
            Scenes::OnUnloaded().Append(Bind<&MultiSceneObjectHolder::Forget>(made));
            instance = made;
        }
        return *instance;
    }
    static T& InstanceForCurrentScene() { return InstanceForScene(Scenes::Active()); }

    Ref<Engine::Scene> Scene() const { return _scene.Lock(); }    // none yet during InitByScene

protected:
    virtual void InitByScene(const Ref<Engine::Scene>& scene) = 0;

private:
    struct Instances : Object {
        std::unordered_map<const Engine::Scene*, Ref<T>> ByScene;
    };

    void Forget(const Ref<Engine::Scene>& unloaded) {
        if (unloaded != Scene()) return;
        Scenes::OnUnloaded().Detach(Bind<&MultiSceneObjectHolder::Forget>(this));
        Runtime::Current().Part<Instances>().ByScene.erase(unloaded.Get());
    }

    Handle<Engine::Scene> _scene;
};
