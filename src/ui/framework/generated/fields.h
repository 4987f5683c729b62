#pragma once

// A view names its elements once:
//
//     class RewardPopupView : public BaseView {
//     public:
//         ELEMENTS((LblTitle, Label), (ImgReward, Image), (BtnClaim, UIButton), (Slots, std::vector<SlotCell>))
//     };
//
// It then has Handle<Label> LblTitle and so on (std::vector<Handle<SlotCell>> Slots). The same list binds
// a hand-made layout, generates what that layout lacks, lets tests tap an element by its name, and
// prints the view as text. Wishes about the generated layout are stated in Arrange:
//
//     void Arrange(Fields& fields) {
//         fields["Slots"].Count(4);
//         fields["List"].Cell<QuestCell>("Quest").Cell<TitleCell>("Title");
//     }
//
// A view, cell or widget with `void LayOut(SceneObject& root)` builds its layout itself, from the pieces of ui/kit. A
// child that bears an element's name becomes that element. A list, bar, tab row or widget that has its place but nothing
// in it is filled; an element that was forgotten is named in the log.

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/for_each.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class Image;
class Label;
class TextInput;
class Toggle;
}    // namespace Engine

namespace UISystem {

class BaseView;
class Fields;
class UIButton;
class UIProgressBarView;
class UIScrollView;
class TooltipButton;
class UITabHolder;
class UIWindowAnimator;

/// What an element looks like when it is generated.
enum class ElementKind {
    Object,
    Label,
    Image,
    Button,
    ProgressBar,
    Toggle,
    TextInput,
    List,
    Tabs,
    Widget,            // a block with elements of its own
    Tooltip,           // explains something when it is tapped
    WindowAnimator,    // the one that the window has
    Part               // a component that shows nothing by itself
};

/// A cell class of a list, by the key that the data source gives.
struct CellTemplate {
    std::string Key;
    const std::type_info* Type;
    void (*AddView)(SceneObject& root);
};

template <class C>
CellTemplate CellOf(std::string key = "");

/// One element of a view, and wishes about its generated layout.
class Field {
public:
    std::string Name;
    ElementKind Kind = ElementKind::Object;
    bool IsList = false;
    bool IsUsualButton = false;    // no class of its own

    // Wishes, all optional.
    Field& Count(int count);                           // of a list of elements; 3 otherwise
    Field& In(std::string holder);                     // stands inside this element
    Field& Hidden();                                   // until the game shows it
    Field& Says(std::string text);                     // caption or text until the game sets one
    Field& Tabs(std::vector<std::string> contents);    // of a tab holder: one tab for each of these elements
    Field& Across();                                   // a list that runs from left to right
    Field& Grid(int cellsInLine);
    Field& Size(Vector2 size);    // instead of the usual one
    template <class C>
    Field& Cell(std::string key = "");    // a template of a list

    struct Wishes {
        int Count = 3;
        std::string Holder, Text;
        std::vector<std::string> Tabs;
        std::vector<CellTemplate> Cells;
        bool IsHidden = false, IsAcross = false;
        int GridSize = 1;
        Vector2 Size;
    } Wish;

    /// The scene objects bound so far, absent ones included.
    std::function<std::vector<SceneObject*>()> Objects;
    /// Makes room for so many elements.
    std::function<void(int count)> Resize;
    /// Gives the element its object, with the component if that is missing.
    std::function<void(int index, SceneObject& object)> Bind;
    /// Names the elements inside a bound element.
    std::function<void(int index, Fields& inner)> DescribeInner;
    /// Lets a bound element lay out itself; false when it has no layout of its own.
    std::function<bool(int index, SceneObject& object)> LayOutInner;

    SceneObject* Object(int index = 0) const;
    bool IsBound() const;
};

/// The elements of one view, widget or cell, in the order named.
class Fields {
public:
    template <class T>
    Field& operator()(const char* name, Handle<T>& member);
    template <class T>
    Field& operator()(const char* name, std::vector<Handle<T>>& members);
    Field& operator[](std::string_view name);    // throws std::logic_error when there is none of this name

    const std::vector<Field>& All() const { return _fields; }
    std::vector<Field>& All() { return _fields; }
    const Field* Find(std::string_view name) const;

private:
    std::vector<Field> _fields;
};

/// What has a Describe of its own: views, cells and the widgets inside them.
template <class T>
concept Describable = requires(T& element, Fields& fields) {
    element.Describe(fields);
};

namespace Detail {

template <class T>
constexpr ElementKind KindOf() {
    if constexpr (std::is_same_v<T, SceneObject>)
        return ElementKind::Object;
    else if constexpr (std::is_base_of_v<Engine::Label, T>)
        return ElementKind::Label;
    else if constexpr (std::is_base_of_v<Engine::Image, T>)
        return ElementKind::Image;
    else if constexpr (std::is_base_of_v<Engine::Toggle, T>)
        return ElementKind::Toggle;
    else if constexpr (std::is_base_of_v<Engine::TextInput, T>)
        return ElementKind::TextInput;
    else if constexpr (std::is_base_of_v<UIButton, T>)
        return ElementKind::Button;
    else if constexpr (std::is_base_of_v<UIProgressBarView, T>)
        return ElementKind::ProgressBar;
    else if constexpr (std::is_base_of_v<UIScrollView, T>)
        return ElementKind::List;
    else if constexpr (std::is_base_of_v<UITabHolder, T>)
        return ElementKind::Tabs;
    else if constexpr (std::is_same_v<T, TooltipButton>)
        return ElementKind::Tooltip;
    else if constexpr (std::is_same_v<T, UIWindowAnimator>)
        return ElementKind::WindowAnimator;
    else if constexpr (Describable<T>)
        return ElementKind::Widget;
    else
        return ElementKind::Part;
}

template <class T>
SceneObject* HostOf(const Handle<T>& member) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return member.Get();
    else
        return member && member->HasHost() ? &member->Host() : nullptr;
}
template <class T>
void BindTo(Handle<T>& member, SceneObject& object) {
    if constexpr (std::is_same_v<T, SceneObject>)
        member = &object;
    else if constexpr (requires { T::On(object); })
        member = T::On(object);    // a rectangle
    else
        member = object.GetOrAdd<T>();
}

template <class View>
void ArrangeIfWanted(View& view, Fields& fields) {
    if constexpr (requires { view.Arrange(fields); }) view.Arrange(fields);
}

template <class View>
bool LayOutIfAble(View& view, SceneObject& root) {
    if constexpr (requires { view.LayOut(root); }) {
        view.LayOut(root);
        return true;
    }
    return false;
}

template <class View>
View& AddAndLayOut(SceneObject& root) {
    View& view = *root.Add<View>();
    LayOutIfAble(view, root);
    return view;
}

template <class T>
struct ElementMember {
    using Type = Handle<T>;
};
template <class T>
struct ElementMember<std::vector<T>> {
    using Type = std::vector<Handle<T>>;
};

}    // namespace Detail

template <class T>
Field& Fields::operator()(const char* name, Handle<T>& member) {
    Field& field = _fields.emplace_back();
    field.Name = name;
    field.Kind = Detail::KindOf<T>();
    field.IsUsualButton = std::is_same_v<T, UIButton>;
    field.Objects = [&member] { return std::vector<SceneObject*>{Detail::HostOf(member)}; };
    field.Bind = [&member](int, SceneObject& object) { Detail::BindTo(member, object); };
    field.DescribeInner = [&member](int, Fields& inner) {
        if constexpr (Describable<T>) member->Describe(inner);
    };
    field.LayOutInner = [&member](int, SceneObject& object) { return Detail::LayOutIfAble(*member, object); };
    return field;
}

template <class T>
Field& Fields::operator()(const char* name, std::vector<Handle<T>>& members) {
    Field& field = _fields.emplace_back();
    field.Name = name;
    field.Kind = Detail::KindOf<T>();
    field.IsList = true;
    field.IsUsualButton = std::is_same_v<T, UIButton>;
    field.Objects = [&members] {
        std::vector<SceneObject*> objects;
        for (const Handle<T>& member : members) objects.push_back(Detail::HostOf(member));
        return objects;
    };
    field.Resize = [&members](int count) { members.resize(count); };
    field.Bind = [&members](int index, SceneObject& object) { Detail::BindTo(members[index], object); };
    field.DescribeInner = [&members](int index, Fields& inner) {
        if constexpr (Describable<T>) members[index]->Describe(inner);
    };
    field.LayOutInner = [&members](int index, SceneObject& object) {
        return Detail::LayOutIfAble(*members[index], object);
    };
    return field;
}

template <class C>
CellTemplate CellOf(std::string key) {
    return {std::move(key), &typeid(C), [](SceneObject& root) { Detail::AddAndLayOut<C>(root); }};
}

template <class C>
Field& Field::Cell(std::string key) {
    Wish.Cells.push_back(CellOf<C>(std::move(key)));
    return *this;
}

}    // namespace UISystem

#define ELEMENT_MEMBER(Name, ...) UISystem::Detail::ElementMember<__VA_ARGS__>::Type Name;
#define ELEMENT_ROW(Name, ...) fields(#Name, Name);

#define ELEMENTS(...)                                     \
    FOR_EACH(ELEMENT_MEMBER, __VA_ARGS__)                 \
    void Describe(UISystem::Fields& fields) {             \
        FOR_EACH(ELEMENT_ROW, __VA_ARGS__)                \
        UISystem::Detail::ArrangeIfWanted(*this, fields); \
    }

using UISystem::Fields;
