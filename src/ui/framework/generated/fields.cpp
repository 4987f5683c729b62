#include "ui/framework/generated/fields.h"

#include <algorithm>
#include <stdexcept>

namespace UISystem {

Field& Field::Count(int count) {
    Wish.Count = count;
    return *this;
}
Field& Field::In(std::string holder) {
    Wish.Holder = std::move(holder);
    return *this;
}
Field& Field::Hidden() {
    Wish.IsHidden = true;
    return *this;
}
Field& Field::Says(std::string text) {
    Wish.Text = std::move(text);
    return *this;
}
Field& Field::Tabs(std::vector<std::string> contents) {
    Wish.Tabs = std::move(contents);
    return *this;
}
Field& Field::Across() {
    Wish.IsAcross = true;
    return *this;
}
Field& Field::Grid(int cellsInLine) {
    Wish.GridSize = cellsInLine;
    return *this;
}
Field& Field::Size(Vector2 size) {
    Wish.Size = size;
    return *this;
}

SceneObject* Field::Object(int index) const {
    const std::vector<SceneObject*> objects = Objects();
    return index < int(objects.size()) ? objects[index] : nullptr;
}

bool Field::IsBound() const {
    const std::vector<SceneObject*> objects = Objects();
    return !objects.empty() && std::find(objects.begin(), objects.end(), nullptr) == objects.end();
}

const Field* Fields::Find(std::string_view name) const {
    const auto found =
        std::find_if(_fields.begin(), _fields.end(), [name](const Field& field) { return field.Name == name; });
    return found == _fields.end() ? nullptr : &*found;
}

Field& Fields::operator[](std::string_view name) {
    if (const Field* field = Find(name)) return const_cast<Field&>(*field);
    throw std::logic_error("this view has no element " + std::string(name));
}

}    // namespace UISystem
