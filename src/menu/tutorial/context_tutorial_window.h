#pragma once

#include "menu/tutorial/guide_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class ItemCardView;
class MetaMenuHolder;

ENUM(ContextTutorialStage, std::int32_t, None, BallUpgradeAndEquip, GearEquip)

class ContextTutorialView : public BaseView {
public:
    void LayOut(SceneObject& root) { Mask = Tutorial::TutorialRectMask::Add(root); }

    Handle<Tutorial::TutorialRectMask> Mask;
};

/// Walks through the arsenal with the player: he upgrades and equips his first good ball, or puts on new shoes.
class ContextTutorialController final : public GuideController {
public:
    ContextTutorialController(const Ref<Client::Services>& services, const Ref<MetaMenuHolder>& menu);
    ~ContextTutorialController() override;

    Event<> OnBallUpgraded;            // from here on the walk needs no second try
    Event<> OnContextTutorialEnded;    // not when something on the way was missing

    void ShowContextTutorial(ContextTutorialStage stage);    // once it is shown

    Tutorial::TutorialRectMask& Mask() const override { return *LocalView<ContextTutorialView>().Mask; }

private:
    Routine UpgradeAndEquipBall();
    Routine EquipGear();
    Routine GoToArsenal(Spotlight spotlight, const char* event);
    Routine WaitForWindow(const BaseController& window);    // or not, when it does not open in time
    Routine PutInPlaceOfBeginnerBall();
    bool IsInRack(const Text& ball) const;
    Ref<ItemCardView> FindCard(bool isBall) const;    // or none
    void End(bool isComplete);

    const Ref<MetaMenuHolder> _menu;
};

}    // namespace UISystem
