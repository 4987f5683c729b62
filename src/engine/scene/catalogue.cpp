#include "engine/scene/catalogue.h"

#include <map>
#include <unordered_map>

#include "engine/core/error.h"
#include "engine/scene/runtime_state.h"

namespace Engine {

Ref<SceneObject> Template::Create(SceneObject* parent) const { return Finish(Build(), parent); }

Ref<SceneObject> Template::CreateAt(Vector3 position, Quaternion rotation, SceneObject* parent) const {
    const Ref<SceneObject> object = Build();
    object->SetLocalPosition(parent ? parent->ToLocal(position) : position);
    object->SetLocalRotation(parent ? parent->Rotation().Inverse() * rotation : rotation);
    return Finish(object, parent);
}

Ref<SceneObject> Template::Build() const {
    const auto object = Ref<SceneObject>::Adopt(::new SceneObject(_name.substr(_name.find_last_of('/') + 1)));
    object->_template = const_cast<Template*>(this);
    _build(*object);
    return object;
}

Ref<SceneObject> Template::Finish(Ref<SceneObject> object, SceneObject* parent) {
    SceneKeeper& scenes = Runtime::State::Current().Scenes;
    object->Join(parent, parent ? parent->_scene : (scenes.BeingBuilt ? scenes.BeingBuilt : scenes.Active).Get());
    object->RefreshActivity();
    return object;
}

Ref<SceneObject> CreateAnother(const SceneObject& like) {
    const Ref<Template> made = like.MadeFrom();
    if (!made) throw Error(like.Name() + " came from no template, so there cannot be another one");
    return made->Create(like.Parent());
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
