#include "engine/scene/catalogue.h"

#include <map>
#include <unordered_map>

#include "engine/scene/runtime_state.h"

namespace Engine {

Ref<SceneObject> Template::Create(SceneObject* parent) const {
    const auto object = Ref<SceneObject>::Adopt(::new SceneObject(_name.substr(_name.find_last_of('/') + 1)));
    _build(*object);
    SceneKeeper& scenes = Runtime::State::Current().Scenes;
    object->Join(parent, parent ? parent->_scene : (scenes.BeingBuilt ? scenes.BeingBuilt : scenes.Active).Get());
    object->RefreshActivity();
    return object;
}

namespace Catalogue {
namespace {

struct Entry {
    Ref<Object> Asset;
    bool IsReady;    // put there by the program; the others can be made again
};

struct Shelf {
    std::map<std::string, std::vector<Entry>, std::less<>> Entries;
    std::unordered_map<std::type_index, Loader> Loaders;
};

/// Made at first use: other files fill it while the program starts.
Shelf& Assets() {
    static Shelf shelf;
    return shelf;
}

}    // namespace

void Add(std::string_view path, Ref<Object> asset) {
    Assets().Entries[std::string(path)].push_back({std::move(asset), true});
}

void AddLoader(std::type_index type, Loader loader) { Assets().Loaders[type] = std::move(loader); }

Ref<Object> Find(std::string_view path, std::type_index type, bool (*isWanted)(Object&)) {
    Shelf& shelf = Assets();
    if (const auto known = shelf.Entries.find(path); known != shelf.Entries.end())
        for (const Entry& entry : known->second)
            if (isWanted(*entry.Asset)) return entry.Asset;

    const auto loader = shelf.Loaders.find(type);
    if (loader == shelf.Loaders.end() || path.empty()) return nullptr;
    const std::string fullPath(path);
    const Ref<Object> made = loader->second(fullPath);
    if (made) shelf.Entries[fullPath].push_back({made, false});
    return made;
}

void Forget(std::string_view path) {
    const auto known = Assets().Entries.find(path);
    if (known != Assets().Entries.end())
        std::erase_if(known->second, [](const Entry& entry) { return !entry.IsReady; });
}

}    // namespace Catalogue

RegisterTemplate::RegisterTemplate(std::string_view path, Template::Builder build) {
    Catalogue::Add(path, Make<Template>(std::string(path), std::move(build)));
}

RegisterScene::RegisterScene(std::string_view name, std::function<void()> build) {
    Catalogue::Add(name, Make<SceneBuilder>(std::move(build)));
}

}    // namespace Engine
