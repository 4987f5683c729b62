#include "ui/meta_shell/popups/authorization_window_paralax.h"

#include <algorithm>

#include "engine/render/screen.h"
#include "engine/scene/time.h"
#include "engine/ui/pointers.h"

namespace UISystem {
namespace {

constexpr int FramesToSettle = 2;
constexpr float UnitsPerStep = 100;    // the multipliers are shares of it

float SideOf(float position, int size) {    // -1…1
    return (std::clamp(position / static_cast<float>(std::max(size, 1)), 0.0f, 1.0f) - 0.5f) * 2;
}

}    // namespace

void AuthorizationWindowParalax::OnActivated() {
    for (LayerData& layer : Layers) layer.Position = layer.Layer->AnchoredPosition();
    _skippedUpdates = FramesToSettle;
}

void AuthorizationWindowParalax::Update() {
    if (_skippedUpdates > 0) {
        --_skippedUpdates;
        return;
    }
    const Vector2 pointer = Pointers::Current().MousePosition();
    const Vector2 target{SideOf(pointer.X, Screen::Width()), SideOf(pointer.Y, Screen::Height())};
    const float share = std::clamp(10 * Time::FrameSeconds(), 0.0f, 1.0f);
    _passiveMotionTranslation += (target - _passiveMotionTranslation) * share;
    for (const LayerData& layer : Layers)
        layer.Layer->SetAnchoredPosition(layer.Position + Vector2{_passiveMotionTranslation.X * layer.Multiplier.X,
                                                                  _passiveMotionTranslation.Y * layer.Multiplier.Y} *
                                                              UnitsPerStep);
}

}    // namespace UISystem
