#pragma once

#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

/// Tells where those who rise end, and where those who fall begin.
class LeagueZoneCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Engine::Label), (ObjPromotionArrows, SceneObject), (ObjDemotionArrows, SceneObject))
    void LayOut(SceneObject& root);

    void SetupPromotion() { Setup(true); }
    void SetupDemotion() { Setup(false); }

private:
    void Setup(bool isPromotion);

    Handle<Engine::Plate> _end, _strip;
};

}    // namespace UISystem
