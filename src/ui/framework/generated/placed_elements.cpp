#include "ui/framework/generated/placed_elements.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/ui/controls.h"
#include "engine/ui/layout.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/generated/element_looks.h"
#include "ui/framework/generated/view_builder.h"
#include "ui/framework/lists/dynamic_grid_view.h"
#include "ui/kit/controls.h"
#include "ui/kit/list.h"

namespace UISystem {

namespace {

Ref<SceneObject> FindNamed(SceneObject& root, std::string_view name) {
    for (const Ref<SceneObject>& child : root.Children()) {
        if (child->Name() == name) return child;
        if (const Ref<SceneObject> found = FindNamed(*child, name)) return found;
    }
    return nullptr;
}

/// What a view laid out by itself is called as its elements are, for tests and texts.
void NameBound(const Fields& fields) {
    for (const Field& field : fields.All()) {
        const std::vector<SceneObject*> objects = field.Objects();
        for (std::size_t i = 0; i < objects.size(); ++i)
            if (objects[i]) objects[i]->SetName(field.IsList ? field.Name + std::to_string(i + 1) : field.Name);
    }
}

void BindHandMade(Fields& fields, SceneObject& root) {
    NameBound(fields);
    for (Field& field : fields.All()) {
        if (field.IsList || field.IsBound()) continue;
        if (const Ref<SceneObject> found = FindNamed(root, field.Name)) field.Bind(0, *found);
    }
}

/// Nothing is seen of it and nothing takes a tap. A button without a picture may be meant so.
bool IsBare(SceneObject& object) {
    return object.Children().empty() && !object.Find<Engine::Graphic>() && !object.Find<Touchable>();
}

void FillTabs(const Fields& fields, const Field& field, UITabHolder& holder) {
    std::vector<std::string> names;
    std::vector<Kit::Tab> tabs;
    for (const std::string& content : field.Wish.Tabs)
        names.push_back(Theme::Wording(content.starts_with("Content") ? content.substr(7) : content));
    for (std::size_t i = 0; i < names.size(); ++i) {
        const Field* content = fields.Find(field.Wish.Tabs[i]);
        tabs.push_back({names[i], content ? content->Object() : nullptr});
    }
    Kit::FillTabs(holder.Host(), holder, tabs);
}

void FillList(const Field& field, UIScrollView& list) {
    Kit::ListShape shape;
    shape.IsAcross = field.Wish.IsAcross;
    shape.CellsInLine = field.Wish.GridSize;
    Kit::FillList(list.Host(), list, field.Wish.Cells, shape);
}

void FillWidget(Field& field, int index, SceneObject& object, const std::string& owner) {
    if (object.Children().empty()) field.LayOutInner(index, object);
    Fields inner;
    field.DescribeInner(index, inner);
    if (!inner.All().empty()) FinishLayout(inner, object, owner + "." + object.Name());
}

void FinishElement(const Fields& fields, Field& field, int index, SceneObject& object, const std::string& owner) {
    const std::string text = field.Wish.Text.empty() ? Theme::Wording(object.Name()) : field.Wish.Text;
    const float letters = std::min(46.0f, Rectangle::On(object)->Height() * 0.4f);
    switch (field.Kind) {
        case ElementKind::List:
            if (const Ref<UIScrollView> list = object.Find<UIScrollView>(); !list->Content) FillList(field, *list);
            return;
        case ElementKind::Tabs:
            if (const Ref<UITabHolder> holder = object.Find<UITabHolder>(); holder->Tabs.empty())
                FillTabs(fields, field, *holder);
            return;
        case ElementKind::ProgressBar:
            if (const Ref<UIProgressBarView> bar = object.Find<UIProgressBarView>(); !bar->Img)
                Kit::FillBar(*bar, Kit::Gold);
            return;
        case ElementKind::Toggle:
            if (IsBare(object)) LookLikeToggle(object, text, letters);
            return;
        case ElementKind::TextInput:
            if (IsBare(object)) LookLikeInput(object, text, letters);
            return;
        case ElementKind::Tooltip:
            if (IsBare(object)) LookLikeQuestionMark(object);
            return;
        case ElementKind::Button:
            if (!field.IsUsualButton) FillWidget(field, index, object, owner);
            if (IsBare(object)) LookLikeButton(object, text, Rectangle::On(object)->Size(), letters, false);
            return;
        case ElementKind::Widget:
            return FillWidget(field, index, object, owner);
        default:
            return;
    }
}

/// Some elements have no look, so a layout need not place them.
bool NeedsPlace(const Field& field) {
    const std::string_view name = field.Name;
    return field.Kind != ElementKind::WindowAnimator && field.Kind != ElementKind::Part && !name.ends_with("Blocker") &&
           !name.ends_with("Lock");
}

}    // namespace

void FinishLayout(Fields& fields, SceneObject& root, const std::string& owner) {
    BindHandMade(fields, root);
    bool isWhole = true;
    std::string forgotten;
    for (Field& field : fields.All()) {
        if (!field.IsBound()) {
            isWhole = false;
            if (NeedsPlace(field)) forgotten += (forgotten.empty() ? "" : ", ") + field.Name;
            continue;
        }
        const std::vector<SceneObject*> objects = field.Objects();
        for (std::size_t i = 0; i < objects.size(); ++i) FinishElement(fields, field, int(i), *objects[i], owner);
    }
    if (isWhole) return;

    if (!forgotten.empty())
        LogError("ui", "the layout of ", owner, " has no place for ", forgotten, "; shown in its upper left corner");
    BuildRest(fields, root);
}

}    // namespace UISystem
