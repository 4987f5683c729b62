#include "ui/framework/generated/element_looks.h"

#include <algorithm>

#include "ui/framework/controls/button.h"
#include "ui/framework/controls/button_animator.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/generated/fading_ends.h"
#include "ui/framework/generated/view_builder.h"
#include "ui/framework/lists/dynamic_grid_view.h"
#include "ui/kit/controls.h"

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

}    // namespace

namespace {

/// What stands on the button, and moves with it under the finger.
SceneObject& AddFace(SceneObject& object, const Kit::Tone& tone, const Kit::Relief& relief) {
    const Ref<Kit::FaceButton> button = object.Find<Kit::FaceButton>();
    if (!button) {    // a class of its own
        Theme::Wear(object, Kit::Raised(tone, relief))->SetHitTarget(true);
        SetUpButton(*object.Find<UIButton>());
        return object;
    }
    object.Add<Touchable>();
    button->Face = AddChild(object, "Face").Add<Plate>();
    button->Dress(tone, relief);
    return button->Face->Host();
}

}    // namespace

void LookLikeButton(SceneObject& object, const std::string& text, Vector2 size, float letters, bool hasSignAbove) {
    const Kit::Tone& tone = Theme::ButtonTone(object.Name());
    SceneObject& face = AddFace(object, tone, size.Y > 100 ? Kit::ButtonRelief : Kit::SmallButtonRelief);
    SceneObject& caption = AddChild(face, "Caption");
    Rectangle::On(caption)->Stretch(18, 8, 18, 6);
    const Ref<Label> label = Theme::Write(caption, text, letters, Theme::Text, true);
    Theme::Outline(*label, tone);
    object.Find<UIButton>()->Caption = label;
    Wants(object, size);

    const Ref<Sprite>& source = Theme::SignFor(object.Name());
    const float side = size.Y * 0.56f;
    if (!source || (!hasSignAbove && size.X < side * 3)) return;
    SceneObject& sign = AddChild(face, "Sign");
    sign.Add<Image>()->SetSource(source);
    if (hasSignAbove) {
        Rectangle::On(sign)->Place({0.5f, 1}, {0, -8}, {side, side});
        Rectangle::On(caption)->Stretch(8, 6, 8, side + 6);
    } else {
        Rectangle::On(sign)->Place({0, 0.5f}, {18, 2}, {side, side});
        Rectangle::On(caption)->Stretch(side + 24, 8, 14, 6);
    }
}

void LookLikeCornerButton(SceneObject& object) {
    SceneObject& face = AddFace(object, Kit::Red, Kit::CloseRelief);
    SceneObject& sign = AddChild(face, "Sign");
    Rectangle::On(sign)->Place({0.5f, 0.5f}, {}, {64, 64});
    Theme::Paint(sign, Theme::Shape::Cross, Theme::Text);
}

void LookLikeTabs(SceneObject& object, const Field::Wishes& wish) {
    AddStack(object, Stack::Axis::Column);
    SceneObject& row = AddChild(object, "TabRow");
    AddStack(row, Stack::Axis::Row, 8)->Inner = {8, 8, 8, 8};
    Theme::Wear(row, Kit::Well(34));
    for (const std::string& content : wish.Tabs) {
        SceneObject& tab = AddChild(row, "Tab" + content);
        Wants(tab, {120, 92}, {1, 0});
        Theme::Wear(tab, Kit::ChosenTab(Kit::Gold))->SetHitTarget(true);
        const Ref<UIButton> button = tab.Add<UIButton>();
        SetUpButton(*button);
        button->UseLockedColorOnInactive = false;    // the chosen tab cannot be pressed again
        button->SetStyle(Kit::TabStyle());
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
    bar.ImgBack = Theme::Wear(object, Kit::Track(height));
    SceneObject& fill = AddChild(object, "Fill");
    Rectangle::On(fill)->Stretch(5, 5, 5, 5);
    bar.Img = Theme::Wear(fill, Kit::Fill(Kit::Gold, height - 10));
    bar.Img->SetRoundEnds(true);
    bar.Img->SetFill(Engine::ImageFill::FromLeft);
    bar.SetProgress(0);
    SceneObject& title = AddChild(object, "Title");
    bar.LblProgressText = Theme::Write(title, text, height * 0.62f, Theme::Text, true);
    Theme::Outline(*bar.LblProgressText, Kit::Gold);
}

void LookLikeToggle(SceneObject& object, const std::string& text, float letters) {
    constexpr float SwitchWidth = 150, Edge = 24;
    Wants(object, {-1, 112});
    Theme::Wear(object, Kit::Well(32))->SetHitTarget(true);
    const Ref<Sprite>& source = Theme::SignFor(object.Name());
    if (source) {
        SceneObject& sign = AddChild(object, "Sign");
        Rectangle::On(sign)->Place({0, 0.5f}, {26, 0}, {72, 72});
        sign.Add<Image>()->SetSource(source);
    }
    SceneObject& caption = AddChild(object, "Caption");
    Rectangle::On(caption)->Stretch(source ? 120 : 28, 0, SwitchWidth + Edge * 2, 0);
    Theme::Write(caption, text, letters, Theme::Text, true)->SetAlign(Engine::TextAlign::Left);
    Rectangle::On(Kit::AddSwitchFor(*object.Find<Toggle>(), object))->Place({1, 0.5f}, {-Edge, 0}, {SwitchWidth, 80});
}

void LookLikeInput(SceneObject& object, const std::string& text, float letters) {
    Wants(object, {-1, 100});
    Theme::Wear(object, Kit::TypedLine())->SetHitTarget(true);
    const auto addLine = [&](const char* name, const std::string& shown, Color tint) {
        SceneObject& line = AddChild(object, name);
        Rectangle::On(line)->Stretch(30, 8, 30, 8);
        const Ref<Label> label = Theme::Write(line, shown, letters, tint);
        label->SetAlign(Engine::TextAlign::Left);
        return label;
    };
    const Ref<Label> hint = addLine("Hint", text, Kit::BrownLetters.WithAlpha(0.55f));
    object.Find<TextInput>()->SetLabels(addLine("Typed", "", Kit::BrownLetters), hint);
}

void LookLikeList(SceneObject& object, const Field::Wishes& wish, Vector2 size, const Kit::Tone& panel) {
    constexpr float Edge = 10;
    const Color ground = Engine::Lerp(panel.Middle, Theme::Night, 0.45f);    // a well that rows can fade into
    Wants(object, size, wish.IsAcross ? Vector2() : Vector2{0, 1})->Least = {0, std::min(size.Y, 420.0f)};
    Theme::Wear(object, Engine::PlateStyle(Kit::Flat(30, ground, ground)));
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
            ends.Ground = ground;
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
    Theme::Wear(object, Kit::Raised(Kit::Violet, Kit::MarkRelief))->SetHitTarget(true);
    Theme::Write(AddChild(object, "Sign"), "?", 44, Theme::Text, true);
}

void LookLikeTag(SceneObject& object, const std::string& text, Vector2 size) {
    Wants(object, size);
    Theme::Wear(object, Kit::Well(size.Y / 2));
    SceneObject& caption = AddChild(object, "Caption");
    Rectangle::On(caption)->Stretch(16, 4, 16, 4);
    Theme::Write(caption, text, 24, Theme::Line);
}

}    // namespace UISystem
