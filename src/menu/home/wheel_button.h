#pragma once

#include "model/economy/wheel_of_fortune.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/pieces.h"

namespace UISystem {

/// The way to the wheel of fortune: one spin is free, the next ones cost gold.
class WheelOfFortuneMMButton : public Component {
public:
    using SpinnerType = Shared::Messages::WheelOfFortune::SpinnerType;

    ELEMENTS((BtnWheel, UIButton), (ObjFreeSpin, SceneObject), (ObjPaidSpin, SceneObject))
    static Ref<WheelOfFortuneMMButton> Add(SceneObject& parent, Kit::Box box);

    Event<> OnWheelOfFortuneClicked;

    void Setup(SpinnerType type);    // none: the server has not told yet

private:
    void HandleClick(UIButton&) { OnWheelOfFortuneClicked.Raise(); }
};

}    // namespace UISystem
