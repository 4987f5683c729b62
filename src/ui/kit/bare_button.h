#pragma once

#include "engine/ui/rectangle.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/button_animator.h"

namespace Kit {

/// Makes something that catches taps a button, and leaves its look alone.
inline Ref<UISystem::UIButton> AddBareButton(SceneObject& object) {
    return object.Add<UISystem::UIButton>([](UISystem::UIButton& button) { button.UseStyle = false; });
}

/// For buttons whose face cannot sink: what is seen of them shrinks under the finger and bounces at the tap.
inline void ShrinkWhenPressed(SceneObject& seen, const Ref<UISystem::UIButton>& button) {
    constexpr Vector2 Middle{0.5f, 0.5f};
    Engine::Rectangle& area = *Engine::Rectangle::On(seen);
    area.SetAnchoredPosition(area.AnchoredPosition() + area.Size() * (Middle - area.Pivot()));
    area.SetPivot(Middle);
    seen.Add<UISystem::UIButtonAnimator>()->SetButton(button);
}

}    // namespace Kit
