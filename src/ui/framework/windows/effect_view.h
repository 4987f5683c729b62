#pragma once

#include <vector>

#include "engine/ui/canvas.h"

namespace Engine {
class Animator;
class ClipPlayer;
class Drawn;
}    // namespace Engine

namespace UISystem {

class BaseView;

enum class EffectViewStates { Stop, Play, PlayOnce };

/// A renderer or canvas of an effect, drawn so far above its window.
struct EffectStruct {
    Handle<Engine::Drawn> Renderer;
    int SortingOffset = 0;

    bool operator==(const EffectStruct&) const = default;
};
struct CanvasStruct {
    Handle<Canvas> Sheet;
    int SortingOffset = 0;
};

/// An effect inside a window. It is drawn in the order of the nearest window above it, and plays until
/// it is stopped, or once.
class EffectView : public Component {
public:
    // Settings of its layout.
    bool AutoRegisterFX = true;
    std::vector<EffectStruct> Renderers;    // offsets of 1 to 9, or it lies over the next window
    std::vector<CanvasStruct> Canvases;

    void SetPriority(int priority);
    void RegisterEffect(const EffectStruct& effect);    // the same one only once
    void UnregisterEffect(const EffectStruct& effect);
    void ClearEffects() { Renderers.clear(); }
    void HideFromCamera(bool hide);

    void PlayEffect();
    void StopEffect(bool forced);    // one that plays once stops only when forced, and then calls nobody
    void PlayOnceEffect(const Callback<>& callback);
    EffectViewStates State() const { return _state; }

    void SetRootView(const Ref<BaseView>& view);
    static Ref<BaseView> FindRootView(const SceneObject& object);

    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    void OnParentChanged() override;

private:
    float LongestParticle() const;
    void StopPlayOnceEffect();

    Handle<BaseView> _rootView, _rootViewCandidate;
    EffectViewStates _state = EffectViewStates::Stop;
    Callback<> _playOnceCallback;
};

}    // namespace UISystem

using UISystem::EffectView;
