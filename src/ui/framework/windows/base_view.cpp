#include "ui/framework/windows/base_view.h"

#include <algorithm>

#include "ui/framework/windows/effect_view.h"

namespace UISystem {

void BaseView::SetPriority(int priority) {
    _priority = priority;
    UpdateFxPriority();
    if (const Ref<Canvas> canvas = OwnCanvas()) {
        canvas->SetOverridesSorting(true);
        canvas->SetSortingOrder(priority);
        canvas->SetSortingLayer(Engine::SortingLayers::UI);
    } else {
        Host().SetSiblingIndex(priority);
    }
}

Ref<Canvas> BaseView::OwnCanvas() const { return Host().Find<Canvas>(); }

Ref<InterfaceCamera> BaseView::CanvasCamera() const {
    const Ref<Canvas> canvas = OwnCanvas();
    return canvas ? canvas->Camera() : nullptr;
}

void BaseView::ShowView(int priority) {
    SetPriority(priority);
    Host().SetActive(true);
}

void BaseView::HideView() {
    if (HasHost()) Host().SetActive(false);
}

void BaseView::RegisterNewFX(const Ref<EffectView>& effect) { _effects.push_back(effect); }

void BaseView::UnregisterFX(const Ref<EffectView>& effect) {
    const auto found = std::find(_effects.begin(), _effects.end(), Handle<EffectView>(effect));
    if (found != _effects.end()) _effects.erase(found);
}

void BaseView::UpdateFxPriority() {
    for (const Handle<EffectView>& effect : std::vector(_effects)) {
        if (effect) effect->SetPriority(_priority);
    }
}

void BaseView::AddSubview(const Ref<BaseView>& subview, bool) {
    AddSubviewWithPriority(subview, int(Host().Children().size()), false);
}

void BaseView::AddSubviewWithPriority(const Ref<BaseView>& subview, int priority, bool changeParent) {
    if (subview) {
        SceneObject& object = subview->Host();
        if (changeParent && object.Parent() != &Host()) object.SetParent(&Host());
        object.SetSiblingIndex(priority);
        subview->ShowView(priority);
    }
    _subviews.push_back(subview);
}

void BaseView::RemoveSubview(const Ref<BaseView>& subview) {
    if (subview) subview->HideView();
    const auto found = std::find(_subviews.begin(), _subviews.end(), Handle<BaseView>(subview));
    if (found != _subviews.end()) _subviews.erase(found);
}

void BaseView::DestroyView() {
    for (const Handle<BaseView>& subview : std::exchange(_subviews, {})) {
        if (!subview) continue;
        subview->HideView();
        subview->DestroyView();
    }
    OnDestroy();
}

Rect BaseView::GetViewRect() const {
    const Rect own = _viewBound->Area();
    const Vector3 position = _viewBound->Host().Position(), scale = _viewBound->Host().Scale();
    const Vector2 corner{own.Min.X + position.X + (1 - scale.X) * own.Width() / 2,
                         own.Min.Y + position.Y + (1 - scale.Y) * own.Height() / 2};
    return Rect::FromSize(corner, own.Size() * scale.XY());
}

}    // namespace UISystem
