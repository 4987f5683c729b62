/*
 * Destroys scene objects, names their place in the tree and finds what animates them, by walking
 * up through the parents.
 */
#include "foundation/resources/game_object_utils.h"

namespace Utils {

void GameObjectUtils::DestroyGameObject(SceneObject& gameObject) { gameObject.Destroy(); }

std::string GameObjectUtils::GetGameObjectPath(const SceneObject& gameObject) {
    const SceneObject* parent = gameObject.Parent();
    // Parents come first: a root "A" gives "/A", and its child "B" gives "/A/B".
    return (parent ? GetGameObjectPath(*parent) : "") + "/" + gameObject.Name();
}

void GameObjectUtils::GetGameObjectAnimationRoot(Ref<SceneObject>& root, Ref<Engine::ClipPlayer>& animation,
                                                 SceneObject& gameObject) {
    root = nullptr;
    animation = nullptr;
    for (SceneObject* object = &gameObject; object && !animation; object = object->Parent())
        if ((animation = object->Find<Engine::ClipPlayer>())) root = object;
}

}    // namespace Utils
