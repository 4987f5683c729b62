#pragma once

#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/framework/scroll/swiped_pages.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/kit/face_button.h"
#include "ui/store/arsenal/player_stats.h"

namespace UISystem {

class ArsenalMenuView : public BaseView {
public:
    ELEMENTS((BtnBalls, UIButton), (BtnGear, UIButton), (LblEquipRate, Engine::Label), (List, UIDynamicScrollView))
    void LayOut(SceneObject& root);

    Handle<UISwipedPage> SwipedPage;
    Handle<ArsenalPlayerStats> PlayerStats;
    Handle<TooltipButton> TooltipRate;

    void ShowSelected(bool isBalls);
    /// Red for something new, green for something that can rise a level.
    void ShowBadges(bool isBallNew, bool canBallRise, bool isGearNew, bool canGearRise);

private:
    void LayOutTabs(SceneObject& tabs);

    Handle<Kit::FaceButton> _balls, _gear;
    Handle<Engine::Plate> _ballBadge, _gearBadge;
};

}    // namespace UISystem
