#pragma once

// A view, cell or widget names its elements once, and puts them together in LayOut from the pieces of ui/kit:
//
//     class RewardPopupView : public BaseView {
//     public:
//         ELEMENTS((LblTitle, Label), (BtnClaim, UIButton), (Slots, std::vector<SlotCell>))
//         void LayOut(SceneObject& root);
//     };
//
// It then has Handle<Label> LblTitle and so on (std::vector<Handle<SlotCell>> Slots). Their objects are named after
// them, so that tests and programs find and tap them; an element that LayOut has forgotten is named in the log.

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/for_each.h"
#include "engine/scene/scene_object.h"

namespace UISystem {

class BaseView;
class Fields;

/// What has a Describe of its own: views, cells and the widgets inside them.
template <class T>
concept Describable = requires(T& element, Fields& fields) {
    element.Describe(fields);
};

/// One element of a view, or several of a kind.
struct Field {
    std::string Name;
    bool IsList = false;
    std::vector<SceneObject*> Objects;    // null for an absent one
    std::vector<Field> Inner;             // the elements of widgets

    SceneObject* Object() const { return Objects.empty() ? nullptr : Objects.front(); }
    bool IsBound() const;
};

/// The elements of one view, widget or cell, in the order named.
class Fields {
public:
    template <class T>
    void operator()(const char* name, Handle<T>& member) {
        Add(_fields.emplace_back(Field{name}), member);
    }
    template <class T>
    void operator()(const char* name, std::vector<Handle<T>>& members) {
        Field& field = _fields.emplace_back(Field{name, true});
        for (Handle<T>& member : members) Add(field, member);
    }
    const Field& operator[](std::string_view name) const;    // throws std::logic_error when there is none of this name

    const std::vector<Field>& All() const { return _fields; }
    const Field* Find(std::string_view name) const;

private:
    template <class T>
    static void Add(Field& field, Handle<T>& member) {
        if constexpr (std::is_same_v<T, SceneObject>) {
            field.Objects.push_back(member.Get());
        } else {
            field.Objects.push_back(member && member->HasHost() ? &member->Host() : nullptr);
            if constexpr (Describable<T>) {
                Fields inner;
                if (member) member->Describe(inner);
                for (Field& element : inner._fields) field.Inner.push_back(std::move(element));
            }
        }
    }

    std::vector<Field> _fields;
};

/// Names the objects after their elements; says in the log which the owner's layout has forgotten.
void NameElements(const std::vector<Field>& fields, const std::string& owner);

/// Taps an element by its name, on the way that a finger takes: through whatever lies on top of it.
/// Throws std::logic_error when there is no such element, or when it is hidden or covered.
void TapElement(BaseView& view, std::string_view name);

namespace Detail {

template <class T>
struct ElementMember {
    using Type = Handle<T>;
};
template <class T>
struct ElementMember<std::vector<T>> {
    using Type = std::vector<Handle<T>>;
};

}    // namespace Detail
}    // namespace UISystem

#define ELEMENT_MEMBER(Name, ...) UISystem::Detail::ElementMember<__VA_ARGS__>::Type Name;
#define ELEMENT_ROW(Name, ...) fields(#Name, Name);

#define ELEMENTS(...)                     \
    FOR_EACH(ELEMENT_MEMBER, __VA_ARGS__) \
    void Describe(UISystem::Fields& fields) { FOR_EACH(ELEMENT_ROW, __VA_ARGS__) }

using UISystem::Fields;
