/*
 * Names the parts of the arsenal page that its controller fills and listens to, among them the
 * list, the tabs, the stats and the equip rate; LayOut has to set them before they are used.
 */
#pragma once

#include "engine/ui/label.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/framework/scroll/swiped_pages.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/store/arsenal/arsenal_scroll_holder.h"
#include "ui/store/arsenal/player_stats.h"

namespace UISystem {

class ArsenalMenuView : public BaseView {
public:
    ELEMENTS((ScrollHolder, ArsenalScrollHolder), (LblEquipRate, Engine::Label), (List, UIDynamicScrollView))
    void LayOut(SceneObject& root);

    Handle<UISwipedPage> SwipedPage;
    Handle<ArsenalPlayerStats> PlayerStats;
    Handle<TooltipButton> TooltipRate;
};

}    // namespace UISystem
