#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"

/// Tells which ball is on the lane.
class BallDescriptionPanel : public Engine::Appearance {
public:
    Handle<SceneObject> Ball;    // for which it makes room, on the other side of the lane

    // Set by the scene.
    Handle<GroupOpacity> DescriptionPanelCanvasGroup;    // what is dimmed
    Handle<Image> BallImg;
    Handle<Label> BallNameLbl, BallTypeLbl, BallLvlLbl;

    void Setup(const Ref<Sprite>& icon, const Text& name, std::string_view category, std::int32_t level);
    void SetActive(bool isShown) { Host().SetActive(isShown); }
    void SetBallActiveState(bool isActive);    // dims it in any case

    void Update() override;

private:
    float _aside = 0;    // share of the way
};
