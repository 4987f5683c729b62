#pragma once

#include "foundation/state/subscriptions.h"
#include "menu/tutorial/context_tutorial_window.h"
#include "model/economy/placement_templates.h"

namespace UISystem {

/// How far the player is with one of the walks; kept on the device.
ENUM(ContextTutorialStageCondition, std::int32_t, None, Running, AdShow, Completed)

/// Sees when a player first has something to upgrade or to put on, and shows him how. Each walk is made once; whoever
/// leaves on the way begins again at the next visit to the menu.
class ContextTutorialHelper final : public Object {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    using Stage = ContextTutorialStage;
    using Condition = ContextTutorialStageCondition;

    static constexpr Stage AllStages[] = {Stage::BallUpgradeAndEquip, Stage::GearEquip};
    static Condition ConditionOf(Stage stage);
    static void SetCondition(Stage stage, Condition condition);
    static bool AreAllCompleted();

    ContextTutorialHelper(const Ref<Client::Services>& services, const Ref<MetaMenuHolder>& menu);
    ~ContextTutorialHelper() override;

    Event<> OnContextTutorialStageEnded;    // with its offer, if there was one

    /// True: a new walk or an offer has begun.
    bool TryShowContextTutorial();
    void Clear();    // when the menu is left

private:
    bool GoOnWith(Stage stage, Condition condition);
    bool IsBallDue() const;
    bool IsGearDue() const;
    bool Begin(Stage stage);
    void ShowWalk(Stage stage);
    bool TryShowAdOfferForStage(Stage stage);

    void HandleInventoryUpdated();
    void HandleFocusedWindow(const Ref<BaseController>& window);
    void HandleBallUpgraded() { SetCondition(Stage::BallUpgradeAndEquip, Condition::Completed); }
    void HandleWalkEnded();
    void HandleOfferAnswered(PlacementId placement);
    void HandleOfferHidden(const Ref<BaseController>&) { OnContextTutorialStageEnded.Raise(); }

    const Ref<Client::Services> _services;
    const Ref<MetaMenuHolder> _menu;
    Ref<ContextTutorialController> _walk;    // under way, or the last one
    Stage _stage = Stage::None;              // of the walk
    Subscriptions _subscriptions, _focus;
    bool _hasSeenChest = false;
};

}    // namespace UISystem
