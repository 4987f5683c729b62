#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/scene_object.h"
#include "ui/framework/generated/window_registry.h"

namespace UISystem {

/// Fits a generated window into the screen, be it narrow or wide, and leaves room for the bars.
class WindowFrame : public Component {
public:
    static constexpr float Edge = 28;    // free room around windows; bars reach so far beyond the screen

    WindowLook Look = WindowLook::Popup;

    void OnActivated() override;
    void OnDeactivated() override;

private:
    void Fit();
};

/// Lets its object and all on it appear softly.
class FadeIn : public Component {
public:
    void OnActivated() override;

private:
    Ref<ValueTween<float>> _tween;
};

}    // namespace UISystem
