#pragma once

#include "engine/animation/tween.h"
#include "engine/core/event.h"
#include "engine/ui/rectangle.h"

namespace UISystem {

/// Lets a window grow to its size each time it is shown. Until then it takes no taps: it is too small at
/// first, and a blocking screen may lie on it.
class UIWindowAnimator : public Component {
public:
    enum class AnimationSpeed { Slow, Medium, Fast };

    // Settings of its layout.
    AnimationSpeed Speed = AnimationSpeed::Medium;
    bool BlockingScreenEnable = false;
    Handle<Rectangle> BlockingScreenParent, WindowTransform;    // its own rectangle when not set
    Easing OpenAnimationCurve = Ease::Linear;
    Vector3 InitialScale{0.0001f, 0.0001f, 0.0001f};

    Event<> OnOpenTweenerCompleted;
    bool IsTweenerCompleted() const { return _isCompleted; }

    void RunAnimation();
    void ForceEndAnimation();

    void OnCreated() override;
    void OnActivated() override { RunAnimation(); }
    void OnDeactivated() override;

private:
    void Complete();
    void ShowBlockingScreen(bool isShown);

    Handle<SceneObject> _blockingScreen;
    Ref<ValueTween<Vector3>> _openTweener;
    bool _isCompleted = false;
};

}    // namespace UISystem

using UISystem::UIWindowAnimator;
