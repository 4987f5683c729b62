#include "ui/framework/generated/view_builder.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "engine/core/type_name.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/controls.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/generated/element_builder.h"
#include "ui/framework/generated/placed_elements.h"
#include "ui/framework/generated/window_frame.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/window_animator.h"
#include "ui/kit/plates.h"

namespace UISystem {

using Engine::FitToContent;
using Engine::LayoutElement;
using Engine::Stack;

namespace {

/// The panel of a popup or the free part of a page, with a column for the content.
SceneObject& AddWindowArea(SceneObject& parent, WindowLook look) {
    SceneObject& window = AddChild(parent, "Window");
    SceneObject& content = AddChild(window, "Content");
    const Ref<Stack> column = AddStack(content, Stack::Axis::Column, Theme::Gap * 1.2f);
    column->Align = {0.5f, look == WindowLook::Page ? 1 : 0.5f};
    column->Inner = {Theme::Margin, Theme::Margin, Theme::Margin, Theme::Margin};
    const Ref<FitToContent> fit = window.Add<FitToContent>();
    fit->Shrinking = Rectangle::On(content);
    fit->Height = look == WindowLook::Popup;
    window.Add<WindowFrame>()->Look = look;
    return window;
}

/// Goes a little beyond its size and settles.
float GrowSoftly(float share) {
    constexpr float Beyond = 0.9f;
    const float left = share - 1;
    return 1 + left * left * ((Beyond + 1) * left + Beyond);
}

}    // namespace

void BuildRest(Fields& fields, SceneObject& root) {
    SceneObject& rest = AddChild(root, "Rest");
    Rectangle::On(rest)->Place({0, 1}, {}, {500, 0});
    AddStack(rest, Stack::Axis::Column);
    rest.Add<FitToContent>()->Height = true;
    BuildElements(fields, {&rest, nullptr, nullptr, &root}, InBlock);
}

void BuildWindow(SceneObject& root, BaseView& view, WindowLook look) {
    const Ref<Rectangle> whole = Rectangle::On(root);
    whole->Stretch();
    root.GetOrAdd<Canvas>();
    if (look == WindowLook::Popup || look == WindowLook::Page || look == WindowLook::FullPage)
        root.Add<Engine::LeavesSoftly>();
    view.SetViewBound(whole);

    Fields fields;
    view.Describe(fields);
    if (!root.Children().empty()) return FinishLayout(fields, root, root.Name());

    const Kit::WindowKind& kind = Theme::KindOf(root.Name());
    if (look == WindowLook::Popup) {
        SceneObject& back = AddChild(root, "Back");
        const Ref<Image> shade = back.Add<Image>();
        shade->SetTint(Theme::Night.WithAlpha(0.78f));
        shade->SetHitTarget(true);
        back.Add<FadeIn>();

        SceneObject& window = AddWindowArea(back, look);
        window.Add<UIWindowAnimator>([](UIWindowAnimator& animator) {
            animator.Speed = UIWindowAnimator::AnimationSpeed::Fast;
            animator.OpenAnimationCurve = Easing(GrowSoftly);
            animator.InitialScale = {0.6f, 0.6f, 1};
            animator.BlockingScreenEnable = true;
        });
        window.Add<Touchable>();    // a tap on the panel is none beside it
        Theme::AddPanel(window, kind.Panel);
        window.FindChild("Content")->MoveToFront();
        BuildElements(fields, {window.FindChild("Content").Get(), &window, &back, &root, &window, false, kind},
                      InWindow);
        return;
    }

    const bool isPage = look == WindowLook::Page || look == WindowLook::FullPage;
    if (isPage) {
        SceneObject& background = AddChild(root, "Background");
        background.MoveToBack();
        Theme::AddBackdrop(background, kind.Panel);
    }
    SceneObject& window = AddWindowArea(root, look);
    SceneObject& content = *window.FindChild("Content");
    if (look != WindowLook::TopBar && look != WindowLook::BottomBar)
        return BuildElements(fields, {&content, &window, nullptr, &root, &window, false, kind}, InWindow);

    window.Add<Touchable>();
    Theme::AddPanel(window, Kit::Plum);
    content.MoveToFront();
    const Ref<Stack> row = content.Find<Stack>();
    row->Along = Stack::Axis::Row;
    row->StretchesAcross = false;
    row->Align = {0.5f, 0.5f};
    row->Inner.Top = row->Inner.Bottom = 18;    // the frame sees to the sides
    (look == WindowLook::TopBar ? row->Inner.Top : row->Inner.Bottom) += WindowFrame::Edge;
    BuildElements(fields, {&content, nullptr, nullptr, &root, nullptr, true}, InBar);
}

namespace {

/// Pictures on the left, texts in the middle, buttons on the right; a tile has them below each other.
void BuildCellRow(SceneObject& root, Fields& fields) {
    AddStack(root, Stack::Axis::Row)->Inner = {24, 24, 18, 18};
    root.Find<Stack>()->StretchesAcross = false;
    Fields parts[3];
    const auto partOf = [](const Field& field) {
        return field.Kind == ElementKind::Image && !field.Name.ends_with("Back")        ? 0
               : field.Kind == ElementKind::Button || field.Kind == ElementKind::Toggle ? 2
                                                                                        : 1;
    };
    for (const Field& field : fields.All()) parts[partOf(field)].All().push_back(field);
    const char* names[] = {"Pictures", "Texts", "Buttons"};
    for (int i = 0; i < 3; ++i) {
        if (parts[i].All().empty()) continue;
        SceneObject& column = AddChild(root, names[i]);
        const Ref<Stack> stack = AddStack(column, Stack::Axis::Column, 8);
        stack->HidesWhenEmpty = true;
        if (i == 1) {
            const Ref<LayoutElement> element = column.Add<LayoutElement>();
            element->Wanted = {200, -1};
            element->FreeShare = {1, 0};
        }
        BuildElements(parts[i], {&column, nullptr, nullptr, &root}, InRow);
    }
}

}    // namespace

void BuildCell(SceneObject& root, UIScrollViewCell& cell, bool isTile) {
    constexpr float RowWidth = 900, TileWidth = 270, LeastHeight = 90;
    const Ref<Rectangle> whole = Rectangle::On(root);
    cell.SetViewBound(whole);
    Fields fields;
    cell.Describe(fields);
    if (!root.Children().empty()) return FinishLayout(fields, root, root.Name());    // it has given it a size too

    whole->Place({0.5f, 0.5f}, {}, {isTile ? TileWidth : RowWidth, LeastHeight});
    const bool isHeading = fields.All().size() == 1 && fields.All().front().Kind == ElementKind::Label;
    if (isHeading)
        Theme::Wear(root, Kit::Row(Kit::Violet));
    else
        Theme::Wear(root, Kit::Row(Kit::Plum));
    if (isTile) {
        const Ref<Stack> column = AddStack(root, Stack::Axis::Column, 10);
        column->Inner = {18, 18, 18, 18};
        BuildElements(fields, {&root, nullptr, nullptr, &root}, InTile);
    } else {
        BuildCellRow(root, fields);
    }
    whole->SetSize({whole->Width(), std::max(LeastHeight, Engine::Layouts::PreferredHeight(*whole))});
}

std::string CellPath(const CellTemplate& cell, bool isTile) {
    const std::string name = ShortTypeName(*cell.Type);
    const std::string path = "Assets/AssetBundles/Prefabs/UICell/" + name + (isTile ? "Tile" : "") + ".prefab";
    if (!Catalogue::Load<Template>(path)) {
        Catalogue::Add(path, Make<Template>(name, [addView = cell.AddView, isTile](SceneObject& root) {
                           addView(root);
                           BuildCell(root, *root.Find<UIScrollViewCell>(), isTile);
                       }));
    }
    return path;
}

// ---------------------------------------------------------------- reading and tapping by name

std::string DescribeView(BaseView& view) {
    Fields fields;
    view.Describe(fields);
    std::ostringstream out;
    out << ShortTypeName(typeid(view)) << (view.Host().IsActive() ? "" : " (hidden)") << '\n';
    for (const Field& field : fields.All()) {
        for (const SceneObject* object : field.Objects()) {
            out << "  " << (object ? object->Name() : field.Name + ": missing");
            if (!object) {
                out << '\n';
                continue;
            }
            const Ref<Label> label = object->FindBelow<Label>();
            if (label && !label->Written().empty()) out << ": \"" << label->Written() << '"';
            if (const Ref<Toggle> toggle = object->Find<Toggle>()) out << (toggle->IsOn() ? " on" : " off");
            if (const Ref<UIProgressBarView> bar = object->Find<UIProgressBarView>()) out << ' ' << bar->Progress();
            if (!object->IsActive()) out << " (hidden)";
            out << '\n';
        }
    }
    return out.str();
}

void TapElement(BaseView& view, std::string_view name) {
    Fields fields;
    view.Describe(fields);
    const Field& field = fields[name];
    SceneObject* object = field.Object();
    const std::string who = ShortTypeName(typeid(view)) + "." + std::string(name);
    if (!object) throw std::logic_error(who + " is missing");
    if (!object->IsActive()) throw std::logic_error(who + " is hidden");

    const Vector2 center = Rectangle::On(*object)->WorldCenter().XY();
    const std::vector<SceneObject*> hits = Interface::Current().HitsAt(center);
    if (hits.empty()) throw std::logic_error(who + " takes no taps");
    if (!hits.front()->IsBelow(*object)) throw std::logic_error(who + " is covered by " + hits.front()->Name());
    Pointers::Current().Tap(center);
}

}    // namespace UISystem
