#include "ui/framework/windows/effect_view.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/animation/clip.h"
#include "engine/render/particles.h"
#include "foundation/scheduling/director.h"
#include "ui/framework/windows/base_view.h"

namespace UISystem {

using Engine::SortingLayers::Rank;

void EffectView::SetPriority(int priority) {
    for (const EffectStruct& effect : Renderers) {
        if (!effect.Renderer) continue;
        effect.Renderer->IsInInterface = true;
        effect.Renderer->SortingOrder = priority + effect.SortingOffset;
        effect.Renderer->SortingLayer = Rank(Engine::SortingLayers::UI);
    }
    for (const CanvasStruct& canvas : Canvases) {
        if (!canvas.Sheet) continue;
        canvas.Sheet->SetOverridesSorting(true);
        canvas.Sheet->SetSortingOrder(priority + canvas.SortingOffset);
        canvas.Sheet->SetSortingLayer(Engine::SortingLayers::UI);
    }
}

void EffectView::RegisterEffect(const EffectStruct& effect) {
    if (std::find(Renderers.begin(), Renderers.end(), effect) == Renderers.end()) Renderers.push_back(effect);
}
void EffectView::UnregisterEffect(const EffectStruct& effect) {
    const auto found = std::find(Renderers.begin(), Renderers.end(), effect);
    if (found != Renderers.end()) Renderers.erase(found);
}
void EffectView::HideFromCamera(bool hide) {
    for (const EffectStruct& effect : Renderers) {
        if (effect.Renderer)
            effect.Renderer->SortingLayer = Rank(hide ? Engine::SortingLayers::Hidden : Engine::SortingLayers::UI);
    }
}

void EffectView::PlayEffect() {
    Host().SetActive(true);
    if (const Ref<ClipPlayer> clips = Host().Find<ClipPlayer>()) clips->Play();
    if (const Ref<Animator> animator = Host().Find<Animator>()) {
        animator->SetEnabled(true);
        animator->Play("Entry");
    }
    _state = EffectViewStates::Play;
}

void EffectView::StopEffect(bool forced) {
    if (_state == EffectViewStates::PlayOnce && !forced) return;
    if (const Ref<ClipPlayer> clips = Host().Find<ClipPlayer>()) clips->Stop();
    if (const Ref<Animator> animator = Host().Find<Animator>()) animator->SetEnabled(false);
    Director::Instance().StateScheduler().Unschedule(Bind<&EffectView::StopPlayOnceEffect>(this));
    _state = EffectViewStates::Stop;
    Host().SetActive(false);
}

void EffectView::PlayOnceEffect(const Callback<>& callback) {
    _playOnceCallback = callback;
    Host().SetActive(true);

    float seconds = LongestParticle();
    if (const Ref<ClipPlayer> clips = Host().Find<ClipPlayer>()) {
        clips->Play();
        seconds = clips->Seconds();
    }
    if (const Ref<Animator> animator = Host().Find<Animator>()) {
        animator->SetEnabled(true);
        animator->Play("Entry");
        seconds = animator->Current().Seconds;
    }
    _state = EffectViewStates::PlayOnce;
    // Never within this call: whoever plays the effect goes on first.
    constexpr float NextFrame = 0.0001f;
    Director::Instance().StateScheduler().Schedule(Bind<&EffectView::StopPlayOnceEffect>(this),
                                                   std::max(seconds, NextFrame));
}

float EffectView::LongestParticle() const {
    float longest = 0;
    for (const Ref<Particles>& particles : Host().FindAllBelow<Particles>())
        longest = std::max(longest, particles->Duration + particles->Lifetime.Most);
    return longest;
}

void EffectView::StopPlayOnceEffect() {
    _state = EffectViewStates::Stop;
    Host().SetActive(false);
    std::exchange(_playOnceCallback, {})();
}

void EffectView::SetRootView(const Ref<BaseView>& view) {
    if (_rootView == view.Get()) return;
    if (const Ref<BaseView> before = _rootView.Lock()) {
        before->UnregisterFX(this);
        before->UpdateFxPriority();
    }
    _rootView = view;
    if (!view) return;
    view->RegisterNewFX(this);
    view->UpdateFxPriority();
}

Ref<BaseView> EffectView::FindRootView(const SceneObject& object) {
    for (const SceneObject* above = &object; above; above = above->Parent()) {
        if (!above->Find<Canvas>()) continue;
        if (const Ref<BaseView> view = above->Find<BaseView>()) return view;
    }
    return nullptr;
}

void EffectView::OnCreated() {
    if (AutoRegisterFX) _rootViewCandidate = FindRootView(Host());
}

void EffectView::OnActivated() { SetRootView(_rootViewCandidate.Lock()); }
void EffectView::OnDeactivated() { SetRootView(nullptr); }

void EffectView::OnParentChanged() {
    _rootViewCandidate = FindRootView(Host());
    if (IsLive()) SetRootView(_rootViewCandidate.Lock());
}

}    // namespace UISystem
