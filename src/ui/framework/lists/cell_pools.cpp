#include "ui/framework/lists/cell_pools.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/scene.h"
#include "engine/ui/rectangle.h"
#include "foundation/logging/logger.h"
#include "foundation/resources/resource_system.h"

namespace UISystem {

void CellStore::Open(const Ref<Scene>& scene) {
    const Ref<SceneObject> root = SceneObject::Create("GameObjectsPool_" + scene->Name());
    root->SetPosition({-1000, -1000, -1000});
    root->MoveToScene(*scene);
    _root = root;
}

Ref<SceneObject> CellStore::Take(const std::string& path) {
    const auto free = _freeObjects.find(path);
    if (free == _freeObjects.end()) return nullptr;
    while (!free->second.empty()) {
        const Ref<SceneObject> object = free->second.back().Lock();
        free->second.pop_back();
        if (object) return object;
    }
    return nullptr;
}

Ref<SceneObject> CellStore::MakeCell(const Template& cell, const std::string& path) {
    const Ref<SceneObject> object = cell.Create(_root.Get());
    object->SetActive(false);
    object->SetName(object->Name() + "[" + path + "]");
    return object;
}

void CellStore::PutBack(const Ref<SceneObject>& object) {
    if (!object) {
        LogError("interface", "Can't despawn null object");
        return;
    }
    const std::string& name = object->Name();
    const std::size_t start = name.find('['), end = name.find(']');
    if (start == name.npos || end == name.npos || end < start) {
        LogError("interface", name, " did not come from this pool; it stays where it is");
        return;
    }
    auto& free = _freeObjects[name.substr(start + 1, end - start - 1)];
    if (std::find(free.begin(), free.end(), Handle<SceneObject>(object)) != free.end()) {
        LogError("interface", name, " has been given back already");
        return;
    }
    object->SetActive(false);
    object->SetParent(_root.Get(), SceneObject::Keep::Local);
    free.push_back(object);
}

std::string UIScrollViewInternalPool::StripPath(const std::string& path) {
    constexpr std::string_view Folder = "Resources/";
    const std::size_t folder = path.find(Folder);
    if (folder == path.npos) return path;    // a built-in name already
    const std::size_t start = folder + Folder.size(), dot = path.rfind('.');
    return path.substr(start, dot == path.npos || dot < start ? path.npos : dot - start);
}

Ref<SceneObject> UIScrollViewInternalPool::Spawn(const std::string& path) {
    if (const Ref<SceneObject> free = _store.Take(path)) return free;
    const Ref<Template> cell = Catalogue::Load<Template>(StripPath(path));
    return cell ? _store.MakeCell(*cell, path) : nullptr;
}

Ref<SceneObject> ResourceSystemScrollPool::Spawn(const std::string& path) {
    if (const Ref<SceneObject> free = _store.Take(path)) return free;
    const Ref<Client::ResourceSystem> resources = Client::ResourceSystem::Instance();
    if (const Ref<Template> cell = resources ? resources->LoadAsset<Template>(path) : nullptr)
        return _store.MakeCell(*cell, path);
    Logger::Global().LogError("Cannot load cell prefab for: {0}", path);
    return nullptr;
}

}    // namespace UISystem
