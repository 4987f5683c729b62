/*
 * Files components by type, so that each kind has one place in the container.
 */
#include "match_rules/records/player_shared_model.h"

namespace Shared::Messages::Models {

// The key comes from the object's concrete type, not from the base; null is ignored.
void ComponentsContainerBase::SetComponent(const Ref<IPlayerSharedComponent>& component) {
    if (component) Components.Set(ShortTypeName(typeid(*component)), component);
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((ComponentsContainerBase), (PlayerSharedModel, ComponentsContainerBase))
UNION(ComponentsContainerBase, (0, PlayerSharedModel))
