#include "ui/kit/face_button.h"

#include <algorithm>

#include "ui/kit/movement.h"

namespace Kit {

FaceButton::FaceButton() {
    UseStyle = false;
    MixColors = true;    // a state that the game sets darkens the colours that are there
    OnHowerChanged().Attach(Bind<&FaceButton::FollowFinger>(this));
}

void FaceButton::Dress(const Tone& tone, const Relief& relief) {
    _tone = tone;
    _relief = relief;
    ShowFace(false);
}

void FaceButton::ShowFace(bool isPressed) {
    constexpr float Depth = 10, LeastFoot = 2;
    if (_isSunk && !isPressed && Host().IsActive()) Pop(Face->Host(), 0.05f);
    _isSunk = isPressed;
    const float sunk = isPressed ? std::clamp(_relief.Foot - LeastFoot, 0.0f, Depth) : 0;
    Face->SetStyle(Raised(Enable() ? _tone : Grey, _relief.Sunk(sunk)));
    if (Caption) Caption->SetOutlineColor((Enable() ? _tone : Grey).Outline);
    Face->Area().SetAnchoredPosition({0, -sunk});
}

void FaceButton::SetEnable(bool isEnabled) {
    UIButton::SetEnable(isEnabled);
    ShowFace(false);
}

void FaceButton::OnPress() {
    UIButton::OnPress();
    ShowFace(true);
}
void FaceButton::OnReturnToNormalFromPressed() {
    UIButton::OnReturnToNormalFromPressed();
    ShowFace(false);
}

void FaceButton::OnDeactivated() {
    UIButton::OnDeactivated();
    ShowFace(false);    // it may go under the finger
}

}    // namespace Kit
