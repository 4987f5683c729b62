#include "ui/framework/windows/tooltips.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/ui/layout.h"
#include "foundation/sound/sound_behaviour.h"
#include "ui/framework/windows/effect_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

namespace UISystem {

using Engine::Clamp;

using Side = TooltipPositionSide;

// ---------------------------------------------------------------- placement

void TooltipPosition::OnActivated() {
    Rectangle::On(Host())->OnResized().Attach(Bind<&TooltipPosition::ComputePosition>(this));
}
void TooltipPosition::OnDeactivated() {
    Rectangle::On(Host())->OnResized().Detach(Bind<&TooltipPosition::ComputePosition>(this));
}

void TooltipPosition::SetAnchorAndWidth(const Ref<Rectangle>& anchor, float width, Side defaultSide,
                                        const Ref<InterfaceCamera>& camera) {
    Panel->SetSizeDelta({width, 0});
    _anchor = anchor;
    _defaultSide = defaultSide;
    _camera = camera;
    Engine::Layouts::Touch(*Panel);
    Engine::Layouts::Current().CallAfterPass(
        Bind<&TooltipPosition::ComputePosition>(this));    // its height is known then
    ComputePosition();
}

Rect TooltipPosition::UsableArea() const {
    const Rect parent = Rectangle::On(*Host().Parent())->Area();
    return {parent.Min + Vector2{OFFSET, OFFSET}, parent.Max - Vector2{OFFSET, OFFSET}};
}

Vector2 TooltipPosition::AnchorPoint(Side side) const {
    const auto corners = _anchor->WorldCorners();    // lower left, upper left, upper right, lower right
    struct Edge {
        int From, To;
        Vector2 Inward;
    };
    constexpr Edge edges[] = {{0, 3, {0, OFFSET}}, {1, 2, {0, -OFFSET}}, {0, 1, {OFFSET, 0}}, {2, 3, {-OFFSET, 0}}};
    const Edge& edge = edges[int(side)];
    const Vector3 middle = (corners[edge.From] + corners[edge.To]) * 0.5f;
    Vector2 local;
    const Vector2 screen = _camera ? _camera->ToScreen(middle) : middle.XY();
    Engine::ScreenToLocal(*Rectangle::On(*Host().Parent()), screen, _camera.Get(), local);
    return local + edge.Inward;
}

Vector2 TooltipPosition::PanelOffset(Side side) const {
    const Vector2 panel = Panel->Size();
    const float arrow = Arrow->Height();
    switch (side) {
        case Side::Top:
            return {0, arrow + panel.Y / 2 + ArrowOffset};
        case Side::Left:
            return {-panel.X / 2 - arrow - ArrowOffset, 0};
        case Side::Right:
            return {arrow + panel.X / 2 + ArrowOffset, 0};
        default:
            return {0, -(arrow + panel.Y / 2 + ArrowOffset)};
    }
}

bool TooltipPosition::Fits(Vector2 anchor, Vector2 panel) const {
    constexpr float Tolerance = 0.01f;
    const Rect usable = UsableArea();
    const Vector2 half = Panel->Size() * 0.5f, low = anchor + panel - half, high = anchor + panel + half;
    return low.X >= usable.Min.X - Tolerance && low.Y >= usable.Min.Y - Tolerance &&
           high.X <= usable.Max.X + Tolerance && high.Y <= usable.Max.Y + Tolerance;
}

/// The arrow keeps clear of the corners of the screen.
Vector2 TooltipPosition::ShiftedAnchor(Side side) const {
    const Rect usable = UsableArea();
    const float corner = float(ArrowOffsetFromCorner);
    Vector2 anchor = AnchorPoint(side);
    if (side == Side::Bottom || side == Side::Top)
        anchor.X = Clamp(anchor.X, usable.Min.X + corner, usable.Max.X - corner);
    else
        anchor.Y = Clamp(anchor.Y, usable.Min.Y + corner, usable.Max.Y - corner);
    return anchor;
}

Vector2 TooltipPosition::ShiftedPanel(Side side, Vector2 anchor) const {
    const Rect usable = UsableArea();
    const Vector2 half = Panel->Size() * 0.5f;
    Vector2 panel = PanelOffset(side);
    const auto shift = [](float& place, float middle, float half, float low, float high) {
        if (middle + place + half > high)
            place -= middle + place + half - high;
        else if (middle + place - half < low)
            place += low - (middle + place - half);
    };
    if (side == Side::Bottom || side == Side::Top)
        shift(panel.X, anchor.X, half.X, usable.Min.X, usable.Max.X);
    else
        shift(panel.Y, anchor.Y, half.Y, usable.Min.Y, usable.Max.Y);
    return panel;
}

void TooltipPosition::Apply(Side side, Vector2 anchor, Vector2 panel) {
    constexpr float degrees[] = {0, 180, -90, 90};
    const Vector2 pivot = Rectangle::On(*Host().Parent())->Area().Center();
    Rectangle::On(Host())->SetAnchors({0.5f, 0.5f});
    Rectangle::On(Host())->SetAnchoredPosition(anchor - pivot);
    Arrow->Host().SetActive(true);
    Arrow->Host().SetLocalAngles({0, 0, degrees[int(side)]});
    Panel->SetAnchoredPosition(panel);
}

void TooltipPosition::ComputePosition() {
    if (!HasHost() || !Host().Parent() || !Panel || !Arrow) return;
    if (!_anchor) return Apply(_defaultSide, {}, PanelOffset(_defaultSide));

    const auto sideAt = [this](int i) { return Side((int(_defaultSide) + i) % int(Side::COUNT)); };
    for (int i = 0; i < int(Side::COUNT); ++i) {
        const Side side = sideAt(i);
        const Vector2 anchor = ShiftedAnchor(side), panel = ShiftedPanel(side, anchor);
        if (Fits(anchor, panel)) return Apply(side, anchor, panel);
    }
    for (int i = 0; i < int(Side::COUNT); ++i) {
        const Side side = sideAt(i);
        if (Fits(AnchorPoint(side), PanelOffset(side))) return Apply(side, AnchorPoint(side), PanelOffset(side));
    }
    Apply(_defaultSide, {}, PanelOffset(_defaultSide));
}

// ---------------------------------------------------------------- view

void TooltipView::SetContent(const Text& title, const Text& description, const Ref<Rectangle>& anchor, float width,
                             Side defaultSide, const Ref<InterfaceCamera>& camera) {
    TitleLabel->SetText(title);
    TitleLabel->Host().SetActive(!title.IsBlank());
    DescriptionLabel->SetText(description);
    DescriptionLabel->Host().SetActive(!description.IsBlank());
    Positioner->SetAnchorAndWidth(anchor, width, defaultSide, camera);
}

void TooltipView::Update() {
    const Pointers& pointers = Pointers::Current();
    if (pointers.PressCount() != _pressCount) OnTooltipShouldClose();
}

void TooltipView::HideAnimation() {
    if (const Ref<Animator> animator = Host().FindBelow<Animator>()) animator->SetBool("Hide", true);
    StartRoutine(Routine::Of([this]() -> Routine {
        co_await Seconds(HIDE_ANIMATION_DURATION);
        OnTooltipHideAnimationEnded();
    }));
}

void TooltipView::ShowView(int priority) {
    _pressCount = Pointers::Current().PressCount();
    BaseView::ShowView(priority);
}

void TooltipView::HideView() {
    if (const Ref<Animator> animator = Host().FindBelow<Animator>()) {
        animator->SetBool("Hide", false);
        animator->SetBool("Show", false);
    }
    OnTooltipShouldClose = {};
    BaseView::HideView();
}

// ---------------------------------------------------------------- controller

void TooltipController::SetContent(const Text& title, const Text& description, const Ref<Rectangle>& anchor,
                                   float width, Side defaultSide, const Ref<InterfaceCamera>& camera) {
    _title = title;
    _description = description;
    _anchor = anchor;
    _width = width;
    _defaultSide = defaultSide;
    _camera = camera;
    if (IsActive()) ShowContent();
}

void TooltipController::ShowContent() {
    LocalView<TooltipView>().SetContent(_title, _description, _anchor.Lock(), _width, _defaultSide, _camera);
}

/// The tooltip lies on the panel that its element lies on.
void TooltipController::SetView(const Ref<BaseView>& view) {
    BaseController::SetView(view);
    if (!view || !_anchor) return;

    SceneObject* root = nullptr;
    if (const Ref<UIRootPanel> panel = _anchor->Host().FindAbove<UIRootPanel>())
        root = &panel->Host();
    else if (_anchor->Host().Root().Find<Canvas>())
        root = &_anchor->Host().Root();
    if (root && view->Host().Parent() != root) view->Host().SetParent(root);
}

void TooltipController::OnWindowDidShow() {
    Rectangle::On(View()->Host())->Stretch();
    ShowContent();
    LocalView<TooltipView>().OnTooltipShouldClose = Bind<&TooltipController::OnTooltipShouldClose>(this);
    LocalView<TooltipView>().OnTooltipHideAnimationEnded = Bind<&TooltipController::OnTooltipHideAnimationEnded>(this);
}

void TooltipController::OnTooltipShouldClose() {
    LocalView<TooltipView>().OnTooltipShouldClose = {};    // one hide animation is enough
    LocalView<TooltipView>().HideAnimation();
}
void TooltipController::OnTooltipHideAnimationEnded() { WindowsPool::Instance().HideWindow(this); }

void TooltipController::OnWindowDidHide() {
    if (const Ref<TooltipView> view = View().As<TooltipView>())
        view->OnTooltipShouldClose = view->OnTooltipHideAnimationEnded = {};
    OnHide();
}

// ---------------------------------------------------------------- manager and button

void TooltipManager::ShowTooltip(const ITooltipOwner* owner, const Text& title, const Text& description,
                                 const Ref<Rectangle>& anchor, WindowLayer layer, float width, Side defaultSide) {
    if (_controller) HideTooltip(_owner);
    if (!title.Has() && !description.Has()) return;

    _controller = Make<TooltipController>();
    _controller->OnHide = Bind<&TooltipManager::OnHideTooltip>(this);
    const Ref<UIRootPanel> panel = _pool.RootPanel();
    _controller->SetContent(title, description, anchor, width, defaultSide, panel ? panel->UICamera() : nullptr);
    _owner = owner;
    _pool.ShowWindow(_controller, layer);
}

void TooltipManager::HideTooltip(const ITooltipOwner* owner) {
    if (owner != _owner || !_controller) return;
    const Ref<TooltipController> closing = std::exchange(_controller, nullptr);
    _owner = nullptr;
    closing->OnHide = {};
    _pool.HideWindow(closing);
}

void TooltipButton::OnCreated() { Host().GetOrAdd<SoundBehaviour>(); }
void TooltipButton::OnDeactivated() { WindowsPool::Instance().Tooltips().HideTooltip(this); }

void TooltipButton::OnPointerClick(PointerEvent&) {
    OnTooltipClick();
    Show();
}

void TooltipButton::Show() {
    if (Title.IsBlank() && Description.IsBlank()) return;
    if (const Ref<SoundBehaviour> sound = Host().Find<SoundBehaviour>()) sound->Play(SoundTypes::TooltipPress, false);
    if (!_rootView) {
        if (const Ref<Canvas> canvas = Host().FindAbove<Canvas>()) _rootView = canvas->Host().Find<BaseView>();
    }
    const WindowLayer layer = _rootView ? WindowsPool::GetLayerForPriority(_rootView->Priority()) : WindowLayer::High;
    const Ref<Rectangle> anchor = Anchor ? Anchor.Lock() : Rectangle::On(Host());
    WindowsPool::Instance().Tooltips().ShowTooltip(this, Title, Description, anchor, layer, Width, DefaultSide);
}

// ---------------------------------------------------------------- info bubble

void UIInfoBubble::SetTitle(const Text& title) { LblTitle->SetText(title); }

void UIInfoBubble::Turn(float degrees, float edge) {
    for (const Handle<Graphic>& image : {ImgPointer, ImgBack}) {
        const Vector3 angles = image->Host().LocalAngles();
        image->Host().SetLocalAngles({angles.X, angles.Y, degrees});
    }
    ObjBody->SetAnchors({0.5f, edge});
    ObjBody->SetPivot({0.5f, 1 - edge});
    Vector3 place = ObjBody->Host().LocalPosition();
    place.Y = edge == 1 ? 19 : -19;
    ObjBody->Host().SetLocalPosition(place);
}

}    // namespace UISystem
