#pragma once

#include "ui/framework/controls/button.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"
#include "ui/store/wheel/wheel_controller.h"

namespace UISystem {

class WheelOfFortuneView : public BaseView {
public:
    ELEMENTS((BtnSpin, UIButton), (BtnClose, UIButton), (ObjRewardFX, SceneObject))
    void LayOut(SceneObject& root);

    Handle<WheelController> Wheel;
    Handle<Engine::Label> LblGold;    // seen beside the paid wheel

    void ShowPrizeLight(bool isShown);
    void ShowFreeButton();
    void ShowPaidButton(std::uint64_t price);    // 0: there is a ticket

private:
    Handle<Kit::FaceButton> _spin;
    Handle<SceneObject> _purse, _burst;
};

}    // namespace UISystem
