#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/catalogue.h"
#include "engine/scene/scene.h"
#include "foundation/scene/multi_scene_object_holder.h"
#include "ui/framework/lists/scroll_interfaces.h"

namespace UISystem {

/// Keeps cells that no list needs at the moment, by template. They end with their scene.
class CellStore {
public:
    void Open(const Ref<Scene>& scene);
    Ref<SceneObject> Take(const std::string& path);
    Ref<SceneObject> MakeCell(const Template& cell, const std::string& path);
    void PutBack(const Ref<SceneObject>& object);

private:
    Handle<SceneObject> _root;
    std::map<std::string, std::vector<Handle<SceneObject>>, std::less<>>
        _freeObjects;    // the last one in is the first out
};

/// Makes cells from the engine's built-in templates; a list has it unless it is given another.
class UIScrollViewInternalPool : public MultiSceneObjectHolder<UIScrollViewInternalPool>, public IScrollViewPool {
public:
    Ref<SceneObject> Spawn(const std::string& path) override;
    void Despawn(const Ref<SceneObject>& object) override { _store.PutBack(object); }
    /// "Assets/Resources/Folder/Name.ext" is the built-in template "Folder/Name".
    static std::string StripPath(const std::string& path);

    void InitByScene(const Ref<Engine::Scene>& scene) override { _store.Open(scene); }

private:
    CellStore _store;
};

/// Makes cells through the resource system. Windows hand it to their lists.
class ResourceSystemScrollPool : public MultiSceneObjectHolder<ResourceSystemScrollPool>, public IScrollViewPool {
public:
    Ref<SceneObject> Spawn(const std::string& path) override;
    void Despawn(const Ref<SceneObject>& object) override { _store.PutBack(object); }

    void InitByScene(const Ref<Engine::Scene>& scene) override { _store.Open(scene); }

private:
    CellStore _store;
};

}    // namespace UISystem

using UISystem::ResourceSystemScrollPool;
using UISystem::UIScrollViewInternalPool;
