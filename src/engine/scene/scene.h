#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/scene_object.h"

namespace Engine {

/// A loaded part of the game's world. It keeps its root objects, in order.
class Scene final : public Object {
public:
    explicit Scene(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    bool IsLoaded() const { return _isLoaded; }
    const std::vector<Ref<SceneObject>>& Roots() const { return _roots; }
    /// The first T on a root object itself, not below it.
    template <class T>
    Found<T> FindOnRoots() const {
        for (const Ref<SceneObject>& root : _roots)
            if (Found<T> found = root->Find<T>()) return found;
        return nullptr;
    }

private:
    friend class SceneObject;
    friend struct SceneKeeper;

    std::string _name;
    bool _isLoaded = false;
    std::vector<Ref<SceneObject>> _roots;
};

enum class LoadMode { Replacing, Additive };

/// A load under way. An additive one goes up to 0.9 by itself and stays there until activation is allowed.
class SceneLoad : public Object {
public:
    SceneLoad(std::string name, LoadMode mode) : _name(std::move(name)), _mode(mode) {}

    const std::string& Name() const { return _name; }
    float Progress() const { return _progress; }    // 0…1
    bool IsDone() const { return _scene || _hasFailed; }
    Ref<Scene> Loaded() const { return _scene; }    // none until done, or when there is no such scene
    void AllowActivation(bool isAllowed = true) { _mayActivate = isAllowed; }
    void GiveUp() { _hasFailed = !_scene; }

private:
    friend struct SceneKeeper;

    std::string _name;
    LoadMode _mode;
    float _progress = 0;
    bool _mayActivate = true;
    bool _hasFailed = false;
    Ref<Scene> _scene;
};

/// The scenes of the running game. Names may come with folder and extension. Scenes are built by the
/// function registered under their name (catalogue.h).
namespace Scenes {

Ref<Scene> Active();    // new objects go here
void SetActive(Scene& scene);
const std::vector<Ref<Scene>>& Loaded();    // the persistent objects' scene first
Ref<Scene> Find(std::string_view name);     // among the loaded ones
bool IsLoading(std::string_view name);

/// Takes effect in a later frame; several in the order asked. All other scenes unload, persistent
/// objects stay.
Ref<SceneLoad> Load(std::string_view name);
Ref<SceneLoad> LoadAdditive(std::string_view name);
/// At once. A scene that is not loaded is no error.
void Unload(std::string_view name);
void Unload(Scene& scene);

/// The new objects are active when this is raised.
Event<const Ref<Scene>&, LoadMode>& OnLoaded();
Event<const Ref<Scene>&>& OnUnloaded();

/// The first T in all loaded scenes, inactive ones included.
template <class T>
Found<T> FindFirst() {
    for (const Ref<Scene>& scene : Loaded())
        for (const Ref<SceneObject>& root : scene->Roots())
            if (Found<T> found = root->FindBelow<T>()) return found;
    return nullptr;
}
Ref<SceneObject> FindRoot(std::string_view name);    // exact name

}    // namespace Scenes
}    // namespace Engine

using Engine::LoadMode;
using Engine::Scene;
using Engine::SceneLoad;
namespace Scenes = Engine::Scenes;
