/*
 * Declares the button of the free chest, whose state follows the chest in the player's data, the
 * clock and the advertisements. Add builds it, Show connects it to the services and Hide lets go
 * of them.
 */
#pragma once

#include "common/services.h"
#include "foundation/state/subscriptions.h"
#include "match_rules/records/win_chest.h"
#include "ui/kit/pieces.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Placements::Configs {
enum class PlacementId : std::int32_t;
}

namespace UISystem {

// Ad is a wait as well: the chest is not open yet, but a video is on offer.
ENUM(FreeChestStatesMM, std::int32_t, None, ReadyToOpen, InProgress, Ad)

/// The free chest. It fills again by itself, and sooner for an advertisement.
class ChestFreeMMCell : public Component {
public:
    using MainMenuChest = Shared::Messages::Models::MainMenuChest;
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    static Ref<ChestFreeMMCell> Add(SceneObject& parent, Kit::Box box);

    void Show(const Ref<Client::Services>& services);
    void Hide();
    FreeChestStatesMM CurrentState() const { return _state; }

    void Update() override;

private:
    // The chest passed in is not read, since Refresh takes it from the player's data.
    void HandleChest(const Ref<MainMenuChest>&) { Refresh(); }
    void HandleAdChange(PlacementId) { Refresh(); }
    void Refresh();
    void SwitchState(FreeChestStatesMM state);
    void HandleClick(UIButton&);
    void Claim();
    void HandleAdReward(PlacementId placement, const Ref<Shared::Messages::Entities::BaseEntity>& reward);

    Handle<Kit::FaceButton> _button;
    Handle<Engine::Image> _picture;
    Handle<Engine::Label> _tag;
    Handle<Engine::Label> _timer;
    Ref<Client::Services> _services;
    Subscriptions _subscriptions;
    FreeChestStatesMM _state = FreeChestStatesMM::None;
    // The second that the timer shows; -1 makes the next one count as new.
    std::int64_t _shownSeconds = -1;
};

}    // namespace UISystem
