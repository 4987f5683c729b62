#pragma once

#include "match_rules/records/win_chest.h"
#include "ui/kit/chest_slot.h"

namespace Shared::Messages::Placements {
struct Placement;
}

namespace UISystem {

ENUM(ChestStatesMM, std::int32_t, None, Empty, ReadyToOpen, ReadyToStart, Locked, InProgress)

/// The place of a won chest on the home page. It goes by the clock, so a night with the game closed counts too.
class ChestMMCell : public Component {
public:
    using WinChest = Shared::Messages::Models::WinChest;
    using Placement = Shared::Messages::Placements::Placement;

    struct Contents {
        Ref<WinChest> Chest;
        std::string Picture;
        std::int32_t UnskippableMinutes = 0;    // so near its end no advertisement shortens it
        bool CanSpeedUp = true;
    };

    static Ref<ChestMMCell> Add(SceneObject& parent, Kit::Box box);

    Event<ChestMMCell&> OnChestClicked, OnChestTimerEnded;

    void Setup(Contents contents, ChestStatesMM state);
    void SwitchState(ChestStatesMM state);
    void SetAdPlacement(const Ref<Placement>& placement);    // none: no advertisement is ready

    ChestStatesMM CurrentState() const { return _state; }
    const Ref<WinChest>& Chest() const { return _contents.Chest; }

    void OnActivated() override;
    void Update() override;

private:
    std::int64_t SecondsLeft() const;
    void ShowTimeLeft(std::int64_t seconds);
    void HandleClick(UIButton&);

    Handle<Kit::ChestSlot> _slot;
    Handle<UIButton> _btnAll, _btnStart;    // the whole slot takes the tap
    Contents _contents;
    Ref<Placement> _adPlacement;
    ChestStatesMM _state = ChestStatesMM::None;
    std::int64_t _shownSeconds = -1;
};

}    // namespace UISystem
