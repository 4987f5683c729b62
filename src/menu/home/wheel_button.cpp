#include "menu/home/wheel_button.h"

using namespace Kit;

namespace UISystem {

Ref<WheelOfFortuneMMButton> WheelOfFortuneMMButton::Add(SceneObject& parent, Box box) {
    SceneObject& root = AddArea(parent, box, "Wheel");
    const Ref<WheelOfFortuneMMButton> wheel = root.Add<WheelOfFortuneMMButton>();
    const Ref<FaceButton> button = AddShortcut(root, {0, 0, box.Width, box.Height}, Pink, "UI/Icons/wheel");
    button->Command().OnClick().Attach(Bind<&WheelOfFortuneMMButton::HandleClick>(wheel.Get()));
    wheel->BtnWheel = button;
    SceneObject& face = button->Face->Host();
    wheel->ObjFreeSpin = AddTag(face, {24, 140, 120, 48}, Green, "FREE")->Host().Parent();
    SceneObject& paid = AddLayer(face, "PaidSpin");
    AddText(paid, {-10, 139, 188, 40}, "WHEEL", Letters::Tiny, Pink)->SetSize(30);
    AddPicture(paid, {120, -12, 60, 60}, "UI/Icons/gold");
    wheel->ObjPaidSpin = &paid;
    return wheel;
}

void WheelOfFortuneMMButton::Setup(SpinnerType type) {
    BtnWheel->SetEnable(type != SpinnerType::None);
    ObjFreeSpin->SetActive(type != SpinnerType::Paid);
    ObjPaidSpin->SetActive(type == SpinnerType::Paid);
}

}    // namespace UISystem
