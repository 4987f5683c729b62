#include "ui/framework/windows/fields.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"
#include "ui/framework/windows/base_view.h"

namespace UISystem {

bool Field::IsBound() const { return !Objects.empty() && std::ranges::find(Objects, nullptr) == Objects.end(); }

const Field* Fields::Find(std::string_view name) const {
    const auto found = std::ranges::find(_fields, name, &Field::Name);
    return found == _fields.end() ? nullptr : &*found;
}

const Field& Fields::operator[](std::string_view name) const {
    if (const Field* field = Find(name)) return *field;
    throw std::logic_error("this view has no element " + std::string(name));
}

void NameElements(const std::vector<Field>& fields, const std::string& owner) {
    for (const Field& field : fields) {
        if (!field.IsBound()) LogError("ui", "the layout of ", owner, " has no place for ", field.Name);
        for (std::size_t i = 0; i < field.Objects.size(); ++i)
            if (field.Objects[i])
                field.Objects[i]->SetName(field.IsList ? field.Name + std::to_string(i + 1) : field.Name);
        NameElements(field.Inner, owner + "." + field.Name);
    }
}

void TapElement(BaseView& view, std::string_view name) {
    Fields fields;
    view.Describe(fields);
    SceneObject* object = fields[name].Object();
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
