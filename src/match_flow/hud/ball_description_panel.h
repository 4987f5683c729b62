#pragma once

#include "engine/ui/label.h"
#include "ui/framework/generated/fields.h"

/// Tells which ball is on the lane.
class BallDescriptionPanel : public Component {
public:
    ELEMENTS((DescriptionPanelCanvasGroup, GroupOpacity), (BallNameLbl, Label), (BallTypeLbl, Label),
             (BallLvlLbl, Label))

    void Setup(const Text& name, std::string_view category, std::int32_t level);
    void SetActive(bool isShown) { Host().SetActive(isShown); }
    void SetBallActiveState(bool isActive);    // dims it in any case
};
