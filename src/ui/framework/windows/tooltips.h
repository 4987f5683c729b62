#pragma once

#include "engine/core/text.h"
#include "engine/ui/label.h"
#include "engine/ui/pointers.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Engine {
class Animator;
}

namespace UISystem {

class WindowsPool;

/// Where the panel lies, seen from the element that it explains.
enum class TooltipPositionSide { Bottom, Top, Left, Right, COUNT };

/// Places an arrow's tip on an element and a panel behind the arrow, on the first side where the panel
/// lies on the screen. The component's own rectangle is the tip.
class TooltipPosition : public Component {
public:
    static constexpr float OFFSET = 22;

    // Settings of its layout.
    Handle<Rectangle> Arrow, Panel;
    int ArrowOffset = 0;
    int ArrowOffsetFromCorner = 50;

    void SetAnchorAndWidth(const Ref<Rectangle>& anchor, float width, TooltipPositionSide defaultSide,
                           const Ref<InterfaceCamera>& camera);

    void OnActivated() override;
    void OnDeactivated() override;

private:
    void ComputePosition();
    Rect UsableArea() const;
    Vector2 AnchorPoint(TooltipPositionSide side) const;
    Vector2 ShiftedAnchor(TooltipPositionSide side) const;
    Vector2 PanelOffset(TooltipPositionSide side) const;
    Vector2 ShiftedPanel(TooltipPositionSide side, Vector2 anchor) const;
    bool Fits(Vector2 anchor, Vector2 panel) const;
    void Apply(TooltipPositionSide side, Vector2 anchor, Vector2 panel);

    Handle<Rectangle> _anchor;
    TooltipPositionSide _defaultSide = TooltipPositionSide::Bottom;
    Ref<InterfaceCamera> _camera;
};

class TooltipView : public BaseView {
public:
    static constexpr float HIDE_ANIMATION_DURATION = 0.2f;

    ELEMENTS((TitleLabel, Label), (DescriptionLabel, Label), (Positioner, TooltipPosition))
    Callback<> OnTooltipShouldClose, OnTooltipHideAnimationEnded;

    void LayOut(SceneObject& root);    // in ui/kit/tooltip_window.cpp

    void SetContent(const Text& title, const Text& description, const Ref<Rectangle>& anchor, float width,
                    TooltipPositionSide defaultSide, const Ref<InterfaceCamera>& camera);
    void HideAnimation();

    void ShowView(int priority) override;
    void HideView() override;
    void Update() override;

private:
    int _pressCount = 0;    // when it opened: the tap that opens it does not close it
};

/// Shows one tooltip; the next one gets a new controller.
class TooltipController : public BaseController {
public:
    Callback<> OnHide;

    void SetContent(const Text& title, const Text& description, const Ref<Rectangle>& anchor, float width,
                    TooltipPositionSide defaultSide, const Ref<InterfaceCamera>& camera);

    void SetView(const Ref<BaseView>& view) override;
    void OnWindowDidShow() override;
    void OnWindowDidHide() override;

private:
    void ShowContent();
    void OnTooltipShouldClose();
    void OnTooltipHideAnimationEnded();

    Text _title, _description;
    Handle<Rectangle> _anchor;
    float _width = 0;
    TooltipPositionSide _defaultSide = TooltipPositionSide::Bottom;
    Ref<InterfaceCamera> _camera;
};

/// At most one tooltip is open; this remembers whose it is.
class TooltipManager : public Object {
public:
    struct ITooltipOwner {
    protected:
        ~ITooltipOwner() = default;
    };

    explicit TooltipManager(WindowsPool& pool) : _pool(pool) {}

    void ShowTooltip(const ITooltipOwner* owner, const Text& title, const Text& description,
                     const Ref<Rectangle>& anchor, WindowLayer layer, float width, TooltipPositionSide defaultSide);
    void HideTooltip(const ITooltipOwner* owner);    // nothing unless it is this owner's

private:
    void OnHideTooltip() { HideTooltip(_owner); }

    WindowsPool& _pool;
    Ref<TooltipController> _controller;
    const ITooltipOwner* _owner = nullptr;
};

/// Makes any element explain itself when it is tapped.
class TooltipButton : public Component,
                      public TooltipManager::ITooltipOwner,
                      public Engine::TakesPointerClick,
                      public Engine::TakesPointerDown {
public:
    // Settings of its layout.
    Text Title, Description;
    bool IsLocalized = false;
    float Width = 500;
    TooltipPositionSide DefaultSide = TooltipPositionSide::Bottom;
    Handle<Rectangle> Anchor;    // its own when not set

    Callback<> OnTooltipClick;    // before the tooltip opens

    void Show();

    void OnPointerDown(PointerEvent&) override {}
    void OnPointerClick(PointerEvent& event) override;
    void OnCreated() override;
    void OnDeactivated() override;

private:
    Handle<BaseView> _rootView;
};

/// A speech bubble with its pointer below or above it.
class UIInfoBubble : public Component {
public:
    Handle<Graphic> ImgIcon, ImgPointer, ImgBack;
    Handle<Label> LblTitle;
    Handle<Rectangle> ObjBody;

    void SetTitle(const Text& title);
    void ToTopPosition() { Turn(0, 1); }
    void ToBottomPosition() { Turn(180, 0); }

private:
    void Turn(float degrees, float edge);
};

}    // namespace UISystem

using UISystem::TooltipButton;
using UISystem::TooltipPositionSide;
using UISystem::UIInfoBubble;
