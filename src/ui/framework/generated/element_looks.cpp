#include "ui/framework/generated/element_looks.h"

#include <algorithm>

#include "ui/framework/controls/button.h"
#include "ui/framework/controls/button_animator.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/generated/fading_ends.h"
#include "ui/framework/generated/view_builder.h"
#include "ui/framework/lists/dynamic_grid_view.h"

namespace UISystem {

using Engine::LayoutElement;
using Engine::Stack;

Ref<Stack> AddStack(SceneObject& object, Stack::Axis along, float spacing) {
    const Ref<Stack> stack = object.Add<Stack>();
    stack->Along = along;
    stack->Spacing = spacing;
    return stack;
}

Ref<LayoutElement> Wants(SceneObject& object, Vector2 size, Vector2 freeShare) {
    const Ref<LayoutElement> element = object.GetOrAdd<LayoutElement>();
    element->Wanted = size;
    element->FreeShare = freeShare;
    return element;
}

SceneObject& AddChild(SceneObject& parent, std::string name) {
    return Rectangle::Create(std::move(name), &parent)->Host();
}

void KeepOwnPlace(SceneObject& object) { object.GetOrAdd<LayoutElement>()->IsIgnored = true; }

void LookLikePicture(SceneObject& object, Vector2 size) {
    const Ref<Image> image = object.Find<Image>();
    image->SetSource(Theme::TileFor(object.Name()));
    image->SetKeepsShape(true);
    Wants(object, size);
}

// ---------------------------------------------------------------- buttons

namespace {

void SetUpButton(UIButton& button) {
    button.MixColors = true;    // a press darkens the button's own colours
    button.UseLockedColorOnInactive = true;
    button.SetStyle(UIButtonStyle::DefaultStyle());
    button.Host().GetOrAdd<UIButtonAnimator>();
}

const Ref<UIButtonStyle>& TabStyle() {
    static const Ref<UIButtonStyle> style = [] {
        const Ref<UIButtonStyle> made = Make<UIButtonStyle>();
        // Only the chosen tab has a body.
        made->Normal = {Color::White().WithAlpha(0), Theme::SoftText};
        made->Pressed = {Color::White().WithAlpha(0.4f), Theme::Text};
        made->Selected = {Color::White(), Theme::Text};
        made->Locked = made->Disabled = {Color::White().WithAlpha(0), Theme::Line};
        made->PressedScale = {0.96f, 0.96f, 1};
        return made;
    }();
    return style;
}

}    // namespace

void LookLikeButton(SceneObject& object, const std::string& text, Vector2 size, float letters, bool hasSignAbove) {
    Theme::PaintGlossy(object, Theme::Shape::Button, Theme::ButtonColor(object.Name()))->SetHitTarget(true);
    UIButton& button = *object.Find<UIButton>();
    SetUpButton(button);
    SceneObject& caption = AddChild(object, "Caption");
    Rectangle::On(caption)->Stretch(18, 16, 18, 6);
    button.Caption = Theme::Write(caption, text, letters, Theme::Text, true);
    Wants(object, size);

    const Ref<Sprite>& source = Theme::SignFor(object.Name());
    const float side = size.Y * 0.56f;
    if (!source || (!hasSignAbove && size.X < side * 3)) return;
    SceneObject& sign = AddChild(object, "Sign");
    sign.Add<Image>()->SetSource(source);
    if (hasSignAbove) {
        Rectangle::On(sign)->Place({0.5f, 1}, {0, -8}, {side, side});
        Rectangle::On(caption)->Stretch(8, 12, 8, side + 6);
    } else {
        Rectangle::On(sign)->Place({0, 0.5f}, {18, 5}, {side, side});
        Rectangle::On(caption)->Stretch(side + 24, 16, 14, 6);
    }
}

void LookLikeCornerButton(SceneObject& object) {
    Theme::PaintGlossy(object, Theme::Shape::Button, Theme::Red)->SetHitTarget(true);
    SceneObject& sign = AddChild(object, "Sign");
    Rectangle::On(sign)->Place({0.5f, 0.5f}, {0, 4}, {58, 58});
    Theme::Paint(sign, Theme::Shape::Cross, Theme::Text);
    SetUpButton(*object.Find<UIButton>());
}

void LookLikeTabs(SceneObject& object, const Field::Wishes& wish) {
    AddStack(object, Stack::Axis::Column);
    SceneObject& row = AddChild(object, "TabRow");
    AddStack(row, Stack::Axis::Row, 6)->Inner = {10, 10, 10, 10};
    Theme::Paint(row, Theme::Shape::Well, Theme::Inset);
    for (const std::string& content : wish.Tabs) {
        SceneObject& tab = AddChild(row, "Tab" + content);
        Wants(tab, {120, 92}, {1, 0});
        Theme::PaintGlossy(tab, Theme::Shape::Card, Theme::Blue)->SetHitTarget(true);
        const Ref<UIButton> button = tab.Add<UIButton>();
        SetUpButton(*button);
        button->UseLockedColorOnInactive = false;    // the chosen tab cannot be pressed again
        button->SetStyle(TabStyle());
        SceneObject& caption = AddChild(tab, "Caption");
        Rectangle::On(caption)->Stretch(12, 8, 12, 8);
        std::string text = Theme::Wording(content);
        if (text.starts_with("Content ")) text = Theme::Wording(text.substr(8));
        button->Caption = Theme::Write(caption, text, 32, Theme::Text, true);
        object.Find<UITabHolder>()->Tabs.push_back(button);
    }
    SceneObject& contents = AddChild(object, "Contents");
    AddStack(contents, Stack::Axis::Column);
    contents.GetOrAdd<LayoutElement>()->FreeShare = {0, 1};
}

// ---------------------------------------------------------------- other controls

void LookLikeBar(SceneObject& object, const std::string& text, float height) {
    Wants(object, {-1, height});
    UIProgressBarView& bar = *object.Find<UIProgressBarView>();
    bar.ImgBack = Theme::Paint(object, Theme::Shape::Pill, Theme::Inset);
    SceneObject& fill = AddChild(object, "Fill");
    Rectangle::On(fill)->Stretch(5, 5, 5, 5);
    bar.Img = Theme::PaintShaded(fill, Theme::Shape::Pill, Theme::Green, Color::FromHex(0x7be495));
    bar.Img->SetFill(Engine::ImageFill::FromLeft);
    bar.SetProgress(0);
    SceneObject& title = AddChild(object, "Title");
    bar.LblProgressText = Theme::Write(title, text, height * 0.62f, Theme::Text, true);
}

void LookLikeToggle(SceneObject& object, const std::string& text, float letters) {
    constexpr Vector2 Switch{124, 68};
    Wants(object, {-1, 100});
    Theme::Paint(object, Theme::Shape::Well, Theme::Inset.WithAlpha(0.45f))->SetHitTarget(true);
    const Ref<Sprite>& source = Theme::SignFor(object.Name());
    if (source) {
        SceneObject& sign = AddChild(object, "Sign");
        Rectangle::On(sign)->Place({0, 0.5f}, {26, 0}, {56, 56});
        sign.Add<Image>()->SetSource(source);
    }
    SceneObject& caption = AddChild(object, "Caption");
    Rectangle::On(caption)->Stretch(source ? 104 : 28, 0, Switch.X + Theme::Gap * 2, 0);
    Theme::Write(caption, text, letters, Theme::SoftText)->SetAlign(Engine::TextAlign::Left);

    SceneObject& track = AddChild(object, "Switch");
    Rectangle::On(track)->Place({1, 0.5f}, {-22, 0}, Switch);
    const Ref<Image> back = Theme::Paint(track, Theme::Shape::Pill, Theme::Inset);
    SceneObject& knob = AddChild(track, "Knob");
    Rectangle::On(knob)->Place({0, 0.5f}, {7, 0}, {54, 54});
    Theme::Paint(knob, Theme::Shape::Pill, Theme::Text);
    const Ref<Toggle> toggle = object.Find<Toggle>();
    toggle->SetKnob(Rectangle::On(knob));
    toggle->SetBack(back, Theme::Green, Theme::Inset);
}

void LookLikeInput(SceneObject& object, const std::string& text, float letters) {
    Wants(object, {-1, 100});
    Theme::Paint(object, Theme::Shape::Well, Theme::Inset)->SetHitTarget(true);
    const auto addLine = [&](const char* name, const std::string& shown, Color tint) {
        SceneObject& line = AddChild(object, name);
        Rectangle::On(line)->Stretch(30, 8, 30, 8);
        const Ref<Label> label = Theme::Write(line, shown, letters, tint);
        label->SetAlign(Engine::TextAlign::Left);
        return label;
    };
    const Ref<Label> hint = addLine("Hint", text, Theme::Line);
    object.Find<TextInput>()->SetLabels(addLine("Typed", "", Theme::Text), hint);
}

void LookLikeList(SceneObject& object, const Field::Wishes& wish, Vector2 size) {
    constexpr float Edge = 10;
    Wants(object, size, wish.IsAcross ? Vector2() : Vector2{0, 1})->Least = {0, std::min(size.Y, 420.0f)};
    Theme::Paint(object, Theme::Shape::Well, Theme::Inset);
    SceneObject& view = AddChild(object, "Viewport");
    Rectangle::On(view)->Stretch(Edge, Edge, Edge, Edge);
    view.Add<Touchable>();
    view.Add<Clip>();
    const Ref<UIDragAreaView> area = view.Add<UIDragAreaView>();
    area->AllowedDragDirection =
        wish.IsAcross ? UIDragAreaView::DragDirection::Horizontal : UIDragAreaView::DragDirection::Vertical;
    SceneObject& content = AddChild(view, "Content");
    if (!wish.IsAcross) {
        object.Add<FadingEnds>([&](FadingEnds& ends) {
            ends.Viewport = Rectangle::On(view);
            ends.Content = Rectangle::On(content);
            ends.Ground = Theme::Inset;
        });
    }

    UIScrollView& scroll = *object.Find<UIScrollView>();
    scroll.DragArea = area;
    scroll.Viewport = scroll.Mask = Rectangle::On(view);
    scroll.Content = Rectangle::On(content);
    scroll.ScrollHorizontalDirection =
        wish.IsAcross ? UIScrollView::HorizontalDirection::LeftToRight : UIScrollView::HorizontalDirection::None;
    scroll.ScrollVerticalDirection =
        wish.IsAcross ? UIScrollView::VerticalDirection::None : UIScrollView::VerticalDirection::TopToBottom;

    const Ref<UIDynamicScrollView> list = object.Find<UIDynamicScrollView>();
    if (!list) return;
    const Ref<UIDynamicGridView> grid = object.Find<UIDynamicGridView>();
    if (grid) grid->GridSize = std::max(1, wish.GridSize);
    const bool hasTiles = wish.IsAcross || (grid && grid->GridSize > 1);
    list->Spacing = Theme::Gap * 0.7f;
    list->LeftTopPadding = list->RightBottomPadding = wish.IsAcross ? Vector2{Edge, 0} : Vector2{0, Edge};
    list->CellsForceExpand = !hasTiles;
    for (const CellTemplate& cell : wish.Cells) list->CellPrefabs.push_back({cell.Key, CellPath(cell, hasTiles)});
}

void LookLikeQuestionMark(SceneObject& object) {
    Wants(object, {72, 72});
    Theme::Paint(object, Theme::Shape::Pill, Theme::Line)->SetHitTarget(true);
    Theme::Write(AddChild(object, "Sign"), "?", 44, Theme::Text, true);
}

void LookLikeTag(SceneObject& object, const std::string& text, Vector2 size) {
    Wants(object, size);
    Theme::Paint(object, Theme::Shape::Pill, Theme::Inset.WithAlpha(0.6f));
    SceneObject& caption = AddChild(object, "Caption");
    Rectangle::On(caption)->Stretch(16, 4, 16, 4);
    Theme::Write(caption, text, 24, Theme::Line);
}

}    // namespace UISystem
