#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class EffectView;
class Fields;

/// The half of a window, list cell, button or bar that is seen. It is made once, switched on to show
/// and off to hide, and keeps its state between.
///
/// A class names its elements once, in ELEMENTS or in Describe (see fields.h).
class BaseView : public Component, public IBaseViewInternal {
public:
    Event<>& OnObjectDestroy() { return _onObjectDestroy; }

    /// Names the view's elements: the layout, tests and text dumps walk this list.
    virtual void Describe(Fields&) {}

    int Priority() const { return _priority; }
    void SetPriority(int priority);
    Ref<Canvas> OwnCanvas() const;
    Ref<InterfaceCamera> CanvasCamera() const;

    virtual void ShowView(int priority);
    virtual void HideView();

    // Effects follow the view's priority.
    void RegisterNewFX(const Ref<EffectView>& effect);
    void UnregisterFX(const Ref<EffectView>& effect);
    void ClearEffects() { _effects.clear(); }
    void UpdateFxPriority();
    const std::vector<Handle<EffectView>>& Effects() const { return _effects; }

    /// The window that had it last, and may be open still.
    void SetUser(BaseController* window) { _user = window; }
    bool IsInUse() const { return _user && _user->IsActive(); }

    void AddSubview(const Ref<BaseView>& subview, bool changeParent = false);
    void AddSubviewWithPriority(const Ref<BaseView>& subview, int priority, bool changeParent);
    void RemoveSubview(const Ref<BaseView>& subview);
    void DestroyView();    // tells the controllers; the scene object stays

    void SetViewBound(const Ref<Rectangle>& bound) { _viewBound = bound; }
    Rect GetViewRect() const;    // of the bound, in world units

    void OnDestroy() override { _onObjectDestroy.Raise(); }

private:
    void ShowAt(int priority) override { ShowView(priority); }
    void ChangePriority(int priority) override { SetPriority(priority); }
    void Hide() override { HideView(); }

    Event<> _onObjectDestroy;
    Handle<Rectangle> _viewBound;
    std::vector<Handle<EffectView>> _effects;
    std::vector<Handle<BaseView>> _subviews;
    Handle<BaseController> _user;
    int _priority = 0;
};

}    // namespace UISystem

using UISystem::BaseView;
