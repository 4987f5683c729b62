#pragma once

#include "ui/framework/generated/fields.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/kit/pieces.h"

namespace UISystem {

/// Something new for the player, in golden light.
class RewardPageView : public BaseView {
public:
    ELEMENTS((LblTitle, Engine::Label), (ImgReward, Engine::Image), (LblRarity, Engine::Label),
             (LblName, Engine::Label), (ImgStat, Engine::Image), (LblStat, Engine::Label),
             (LblStatValue, Engine::Label), (BarStat, UIProgressBarView), (LblText, Engine::Label), (BtnTake, UIButton))
    void LayOut(SceneObject& root);

private:
    void LayOutLight(SceneObject& sheet);
    void LayOutStat(SceneObject& sheet);
};

class RewardPageController : public BaseController {
public:
    RewardPageView& Shown() const { return LocalView<RewardPageView>(); }
};

}    // namespace UISystem
