#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "engine/core/list.h"
#include "model/economy/placement_templates.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
struct ChestItem;
}    // namespace Shared::Messages::Entities
namespace Shared::Messages::Models {
struct IPlayerSharedComponent;
}

namespace Client {

/// Carries what the server's answers say of the player into his data. It listens before every module and window, so
/// that these find the new state when the same answer reaches them. One for the whole run.
class MetaNetworkTask final : public Object {
public:
    explicit MetaNetworkTask(const Ref<Services>& services);

    void Start();
    void Stop();    // also hears no more of advertisements

    Event<> OnDebugModeUpdated;    // the server has said whether the player is a developer

private:
    using Components = List<Ref<Shared::Messages::Models::IPlayerSharedComponent>>;

    template <class Answer, class Handler>
    void Hear(Handler handler);

    void HearPlayer();
    void HearItems();
    void HearChests();
    void TakeOver(const Components& components);
    void UpdateProfileMode(const Components& components);
    void HandleAdForPlacementReceived(Shared::Messages::Placements::Configs::PlacementId placement,
                                      const Ref<Shared::Messages::Entities::BaseEntity>& entity);

    const Ref<Services> _services;
    Ref<Object> _listening;    // while started
};

}    // namespace Client
