#pragma once

#include "engine/scene/scene_object.h"
#include "ui/framework/controls/button.h"

namespace Kit {

/// Makes something that catches taps a button, and leaves its look alone.
inline Ref<UISystem::UIButton> AddBareButton(SceneObject& object) {
    return object.Add<UISystem::UIButton>([](UISystem::UIButton& button) { button.UseStyle = false; });
}

}    // namespace Kit
