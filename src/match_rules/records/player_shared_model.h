#pragma once

#include "engine/core/error.h"
#include "engine/core/start_empty.h"
#include "engine/core/type_name.h"
#include "match_rules/records/player_shared_component.h"

namespace Shared::Messages::Models {

/// Components under the names of their classes.
struct ComponentsContainerBase : Record {
    FIELDS((Components, Map<Text, Ref<IPlayerSharedComponent>>))
    ComponentsContainerBase() { StartEmpty(Components); }

    /// The component of that kind, or none. Throws when something else lies under its name.
    template <class T>
    Ref<T> GetComponent() const {
        const auto* found = Components.Find(ShortTypeName<T>());
        if (!found || !*found) return nullptr;
        Ref<T> component = found->template As<T>();
        if (!component) throw Error("the player's " + ShortTypeName<T>() + " is a " + ShortTypeName(typeid(**found)));
        return component;
    }
    void SetComponent(const Ref<IPlayerSharedComponent>& component);    // adds or replaces; none changes nothing
};

/// All that the server knows of a player.
struct PlayerSharedModel : ComponentsContainerBase {
    FIELDS_LAST((PlayerId, Text))
};

}    // namespace Shared::Messages::Models
