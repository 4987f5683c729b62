#pragma once

#include <string>

#include "engine/animation/clip.h"
#include "engine/core/type_name.h"
#include "engine/scene/scene.h"

/// Small things to do with scene objects.
namespace Utils::GameObjectUtils {

void DestroyGameObject(SceneObject& gameObject);                 // at the end of the frame
std::string GetGameObjectPath(const SceneObject& gameObject);    // "/Root/…/Itself"

/// The object itself or the next one above it that plays clips, and what plays them; none for both when there is none.
void GetGameObjectAnimationRoot(Ref<SceneObject>& root, Ref<Engine::ClipPlayer>& animation, SceneObject& gameObject);

/// The T of the loaded scenes, or a new one on an object of that name, or the type's, that outlasts scene changes.
template <class T>
Ref<T> CreateOrGetSingletonBehaviour(const std::string& name) {
    if (const Ref<T> found = Scenes::FindFirst<T>()) return found;
    const Ref<SceneObject> object = SceneObject::Create(name.empty() ? ShortTypeName<T>() : name);
    object->Persist();
    return object->Add<T>();
}

/// Copies what the class of both components declares; not where they sit.
template <class T>
void CopyComponentValues(T& target, const T& source) {
    if (typeid(target) != typeid(T) || typeid(source) != typeid(T)) throw Engine::Error("Component types mismatch.");
    target = source;
}

}    // namespace Utils::GameObjectUtils
