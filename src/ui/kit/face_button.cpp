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
    if (std::exchange(_isPaying, isPaying) != isPaying) _takenAt = -1;    // then it was another button
}
bool FaceButton::IsStillTapped() const {
    constexpr double Rest = 1;    // second
    const Engine::Pointers::Lift& tap = Engine::Pointers::Current().LastLift();
    return tap.Time != _takenAt && Engine::Time::RealNow() - tap.Time < Rest &&
           Engine::Rectangle::On(Host())->WorldArea().Contains(tap.Position);
}
void FaceButton::HandleClick() {
    if (!std::exchange(_isMeant, true)) return;
    _takenAt = Engine::Pointers::Current().LastLift().Time;
    UIButton::HandleClick();
}

void FaceButton::SetEnable(bool isEnabled) {
    UIButton::SetEnable(isEnabled);
    ShowFace(false);
}

void FaceButton::OnPress() {
    _isMeant = !_isPaying || !IsStillTapped();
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
