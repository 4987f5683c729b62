#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/scene/scene_object.h"

namespace Engine {

/// Builds a scene object with all that belongs to it: a pin, a window, a list cell. Each copy is
/// built anew, so the compiler checks every name in it.
class Template final : public Object {
public:
    using Builder = std::function<void(SceneObject& root)>;

    Template(std::string name, Builder build) : _name(std::move(name)), _build(std::move(build)) {}

    const std::string& Name() const { return _name; }

    /// The finished object becomes active, and its components created, only after `build` has set
    /// everything; `build` may switch the root off. It keeps the local place that `build` gave it.
    Ref<SceneObject> Create(SceneObject* parent = nullptr) const;

private:
    std::string _name;
    Builder _build;
};

/// Fills a scene by making objects: SceneObject::Create puts them into it. They become active together
/// when it returns.
class SceneBuilder final : public Object {
public:
    explicit SceneBuilder(std::function<void()> build) : Build(std::move(build)) {}

    const std::function<void()> Build;
};

/// What the game can load by path: templates, scenes, tables, pictures, sounds.
namespace Catalogue {

/// Keeps a ready object under the path. One path may hold several objects of different types.
void Add(std::string_view path, Ref<Object> asset);
/// Makes objects of one type from their paths; gives none for a path that it does not know. What it
/// made is kept under the path.
using Loader = std::function<Ref<Object>(const std::string& path)>;
void AddLoader(std::type_index type, Loader loader);
Ref<Object> Find(std::string_view path, std::type_index type, bool (*isWanted)(Object&));
void Forget(std::string_view path);    // the next load makes it anew; ready objects stay

/// The T registered or loadable under the path, or none.
template <class T>
Ref<T> Load(std::string_view path) {
    const Ref<Object> found = Find(path, typeid(T), [](Object& asset) {
        if constexpr (std::is_same_v<T, Object>)
            return true;
        else
            return dynamic_cast<T*>(&asset) != nullptr;
    });
    return found.As<T>();
}
template <class T>
void AddLoader(std::function<Ref<T>(const std::string& path)> load) {
    AddLoader(typeid(T), [load](const std::string& path) -> Ref<Object> { return load(path); });
}

}    // namespace Catalogue

/// Put one of these beside the function that builds the thing:
///     const RegisterTemplate Pin{"Assets/Match/Pin", [](SceneObject& root) { … }};
struct RegisterTemplate {
    RegisterTemplate(std::string_view path, Template::Builder build);
};
struct RegisterScene {
    RegisterScene(std::string_view name, std::function<void()> build);
};

}    // namespace Engine

using Engine::RegisterScene;
using Engine::RegisterTemplate;
using Engine::Template;
namespace Catalogue = Engine::Catalogue;
