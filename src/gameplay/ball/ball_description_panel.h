#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"

/// Tells which ball is on the lane.
class BallDescriptionPanel : public Component {
public:
    // Set by the scene.
    Handle<GroupOpacity> DescriptionPanelCanvasGroup;    // what is dimmed
    Handle<Image> BallImg;
    Handle<Label> BallNameLbl, BallTypeLbl, BallLvlLbl;

    void Setup(const Ref<Sprite>& icon, const Text& name, std::string_view category, std::int32_t level);
    void SetActive(bool isShown) { Host().SetActive(isShown); }
    void SetBallActiveState(bool isActive);    // dims it in any case
};
