#include "ui/kit/face_button.h"

#include <algorithm>
#include <utility>

#include "engine/scene/time.h"
#include "engine/ui/pointers.h"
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
    const Tone& tone = Enable() ? _tone : Grey;
    Face->SetStyle(Raised(tone, _relief.Sunk(sunk)));
    if (Caption) Caption->SetOutlineColor(tone.Outline);
    for (const Ref<Label>& words : Face->Host().FindAllBelow<Label>())
        if (words->OutlineColor() == _outline) words->SetOutlineColor(tone.Outline);
    _outline = tone.Outline;
    Face->Area().SetAnchoredPosition({0, -sunk});
}

void FaceButton::SetPaying(bool isPaying) {
    if (std::exchange(_isPaying, isPaying) != isPaying) WaitAfterTap();
}
void FaceButton::OnActivated() {
    UIButton::OnActivated();
    WaitAfterTap();
}
void FaceButton::WaitAfterTap() {
    constexpr double Pause = 1;    // second
    const double now = Engine::Time::RealNow();
    const Engine::Pointers::Lift& tap = Engine::Pointers::Current().LastLift();
    const bool isHere =
        _isPaying && now - tap.Time < Pause && Engine::Rectangle::On(Host())->WorldArea().Contains(tap.Position);
    _waitsUntil = isHere ? now + Pause : 0;
}
void FaceButton::HandleClick() {
    if (Engine::Time::RealNow() >= _waitsUntil) UIButton::HandleClick();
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
