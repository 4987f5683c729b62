#include "engine/scene/scene.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/guard.h"
#include "engine/scene/runtime_state.h"

namespace Engine {
namespace {

SceneKeeper& Keeper() { return Runtime::State::Current().Scenes; }

/// "Assets/Scenes/MainMenu.scene" is the scene MainMenu.
std::string_view PlainName(std::string_view name) {
    name = name.substr(name.find_last_of("/\\") + 1);
    return name.substr(0, name.find('.'));
}

Ref<SceneLoad> Ask(std::string_view name, LoadMode mode) {
    const auto load = Make<SceneLoad>(std::string(PlainName(name)), mode);
    Keeper().Begin(load);
    return load;
}

}    // namespace

SceneKeeper::SceneKeeper() {
    for (const char* name : {"Persistent", ""}) {
        const auto scene = Make<Scene>(name);
        scene->_isLoaded = true;
        Loaded.push_back(scene);
    }
    Active = Loaded.back();
}

void SceneKeeper::Begin(Ref<SceneLoad> load) { Loads.push_back(std::move(load)); }

/// Loads take effect in the order asked. Additive ones that may not be activated yet let others pass;
/// a replacing one ends all that were asked for before it.
void SceneKeeper::AdvanceLoads() {
    if (Loads.empty()) return;
    const auto loads = Loads;    // those asked for meanwhile wait for the next frame
    for (auto load = loads.begin(); load != loads.end(); ++load) {
        if ((*load)->IsDone()) continue;
        if ((*load)->_mode == LoadMode::Replacing) {
            std::for_each(loads.begin(), load, [](const Ref<SceneLoad>& earlier) { earlier->_hasFailed = true; });
            Finish(**load);
        } else if ((*load)->_progress < 0.9f) {
            (*load)->_progress = 0.9f;
        } else if ((*load)->_mayActivate) {
            Finish(**load);
        }
    }
    std::erase_if(Loads, [](const Ref<SceneLoad>& load) { return load->IsDone(); });
}

void SceneKeeper::Finish(SceneLoad& load) {
    const auto builder = Catalogue::Load<SceneBuilder>(load._name);
    if (!builder) {
        LogError("scene", "there is no scene named ", load._name);
        load._hasFailed = true;
        return;
    }

    const auto scene = Make<Scene>(load._name);
    if (load._mode == LoadMode::Replacing) {
        Active = scene;    // whatever the old ones leave behind goes here
        while (Loaded.size() > 1) Unload(*Loaded.back());
    }
    Fill(*scene, *builder);

    load._progress = 1;
    load._scene = scene;
    Guard(*scene, "OnLoaded", [&] { OnLoaded.Raise(scene, load._mode); });
}

void SceneKeeper::Fill(Scene& scene, const SceneBuilder& builder) {
    const Ref<Scene> outer = std::exchange(BeingBuilt, &scene);
    Guard(builder, "Build", [&] { builder.Build(); });
    BeingBuilt = outer;

    Loaded.push_back(&scene);
    scene._isLoaded = true;
    std::vector<Ref<Component>> components;
    for (const Ref<SceneObject>& root : scene._roots) {
        root->SpreadActivity(true);
        const auto below = root->ComponentsOfAll();
        components.insert(components.end(), below.begin(), below.end());
    }
    SceneObject::Wake(components);
}

void SceneKeeper::Unload(Scene& leaving) {
    const Ref<Scene> scene = &leaving;
    if (std::erase(Loaded, scene) == 0) return;
    if (Active == scene) Active = Loaded.size() > 1 ? Loaded[1] : Loaded.front();
    while (!scene->_roots.empty()) scene->_roots.front()->DestroyNow();
    scene->_isLoaded = false;
    Guard(*scene, "OnUnloaded", [&] { OnUnloaded.Raise(scene); });
}

void SceneKeeper::UnloadAll() {
    Loads.clear();
    while (Loaded.size() > 1) Unload(*Loaded.back());
    while (!Loaded.front()->_roots.empty()) Loaded.front()->_roots.front()->DestroyNow();
}

namespace Scenes {

Ref<Scene> Active() { return Keeper().Active; }
void SetActive(Scene& scene) {
    if (scene.IsLoaded()) Keeper().Active = &scene;
}
const std::vector<Ref<Scene>>& Loaded() { return Keeper().Loaded; }

Ref<Scene> Find(std::string_view name) {
    for (const Ref<Scene>& scene : Loaded())
        if (scene->Name() == PlainName(name)) return scene;
    return nullptr;
}

bool IsLoading(std::string_view name) {
    const auto& loads = Keeper().Loads;
    return std::any_of(loads.begin(), loads.end(), [plain = PlainName(name)](const auto& load) {
        return !load->IsDone() && load->Name() == plain;
    });
}

Ref<SceneLoad> Load(std::string_view name) { return Ask(name, LoadMode::Replacing); }
Ref<SceneLoad> LoadAdditive(std::string_view name) { return Ask(name, LoadMode::Additive); }

void Unload(std::string_view name) {
    for (const Ref<SceneLoad>& load : Keeper().Loads)
        if (load->Name() == PlainName(name)) load->GiveUp();
    if (const Ref<Scene> scene = Find(name)) Unload(*scene);
}

void Unload(Scene& scene) {
    const auto& loaded = Loaded();
    const bool isLast = loaded.size() == 2 && loaded.back() == &scene;
    if (isLast || loaded.front() == &scene) return;    // the game always stands in some scene
    Keeper().Unload(scene);
}

Event<const Ref<Scene>&, LoadMode>& OnLoaded() { return Keeper().OnLoaded; }
Event<const Ref<Scene>&>& OnUnloaded() { return Keeper().OnUnloaded; }

Ref<SceneObject> FindRoot(std::string_view name) {
    for (const Ref<Scene>& scene : Loaded())
        for (const Ref<SceneObject>& root : scene->Roots())
            if (root->Name() == name) return root;
    return nullptr;
}

}    // namespace Scenes
}    // namespace Engine
