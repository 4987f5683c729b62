/*
 * Declares the views of the two season pass windows: the elements their controllers reach, and the
 * LayOut that creates them. LayOut comes first, since the elements and the stored plates are set
 * there.
 */
#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class SeasonPassBuyPopupView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (BtnInfo, UIButton), (ImgPrint, Engine::Image), (SeasonTimerHours, Engine::Label),
             (SeasonTimerMinutes, Engine::Label), (SeasonTimerSeconds, Engine::Label),
             (LblPremiumRewardCount, Engine::Label), (LblPremiumExtraBoost, Engine::Label),
             (LblPremiumExtraTier, Engine::Label))
    void LayOut(SceneObject& root);

    /// The season's own colours: of the panel from top to bottom, and of the clock.
    void SetColors(Color top, Color bottom, Color timer);

private:
    void LayOutClock(SceneObject& panel);
    void LayOutPasses(SceneObject& panel);

    // Kept from LayOut so that SetColors can restyle it.
    Handle<Engine::Plate> _panel;
    // The clock's tiles from left to right. LayOutClock appends without clearing, so LayOut should
    // run once for each view.
    std::vector<Handle<Engine::Plate>> _tiles;
};

class SeasonPassInfoView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton))
    void LayOut(SceneObject& root);
};

}    // namespace UISystem
