/*
 * Turns the movement of two pads into aim and spin events, and draws the spin bar. While active,
 * the holder hears both pads, counts how many are held and passes their horizontal progress on
 * through its own events. SetTwistProgress scales spin up for the pad and OnTwistMoved scales it
 * back, so that listeners get the real spin while the bar shows the pad's own value.
 */
#include "gameplay/slingshot/slingshot_control_holder.h"

#include <cmath>

#include "common/constants.h"

using namespace Engine;

namespace Game {

void ReleaseBar::SetMaxValue(float progress) {
    const float shown = std::sqrt(progress);
    // The root keeps a small range visible: a maximum of 0.25 fills half of the bar, and the
    // stretch of 2 makes a value of 0.25 reach that same half. A maximum of 0 keeps the stretch at
    // 1, which avoids a division by zero.
    _stretch = shown > 0 ? 1 / shown : 1;
    PositiveBack->SetFillAmount(shown);
    NegativeBack->SetFillAmount(shown);
}

void ReleaseBar::SetValue(float signedProgress) {
    PositiveSide->SetFillAmount(signedProgress * _stretch);
    NegativeSide->SetFillAmount(-signedProgress * _stretch);
    Rectangle::On(*Knob)->SetAnchoredPosition({signedProgress * StretchedWidth() / 2, 0});
}

void SlingshotControlHolder::OnActivated() {
    _activeControlsCount = 0;
    for (const auto& control : {DirectionControl, TwistControl}) {
        _heard.Listen(control->OnControlStarted, Bind<&SlingshotControlHolder::OnStarted>(this));
        _heard.Listen(control->OnControlEnded, Bind<&SlingshotControlHolder::OnEnded>(this));
    }
    _heard.Listen(DirectionControl->OnControlMoved, Bind<&SlingshotControlHolder::OnDirectionMoved>(this));
    _heard.Listen(TwistControl->OnControlMoved, Bind<&SlingshotControlHolder::OnTwistMoved>(this));
}

void SlingshotControlHolder::Switch(bool& flag, bool isOn) {
    flag = isOn;
    UpdateControlVisibility();
}

void SlingshotControlHolder::UpdateControlVisibility() {
    const bool areShown = _isPlayerTurn && _isControlsEnabled;
    DirectionControl->Host().SetActive(areShown && _isDirectionEnabled);
    TwistControl->Host().SetActive(areShown && _isTwistEnabled);
    TwistBar->Host().SetActive(areShown && _isTwistEnabled);
}

void SlingshotControlHolder::OnStarted() {
    if (_activeControlsCount == 0) OnAnyControlStarted.Raise();
    ++_activeControlsCount;
}

void SlingshotControlHolder::OnEnded() {
    // Counted down before the event, so its listeners already find IsAnyControlActive false.
    if (--_activeControlsCount == 0) OnAllControlStopped.Raise();
}

void SlingshotControlHolder::OnTwistMoved(Vector2 progress) {
    if (!_isTwistLogicEnabled) return;
    OnTwistProgressChagned.Raise(progress.X / _twistModifierToMax);
    TwistBar->SetValue(progress.X);
}

void SlingshotControlHolder::ResetControls() {
    for (const auto& control : {DirectionControl, TwistControl}) {
        control->SetupInitialProgress(Vector2::Zero());
        control->SetupMaxProgress(Vector2::One());
    }
    ShowTwist(0, 1);
}

void SlingshotControlHolder::SetDirectionProgress(float progress) {
    DirectionControl->SetupInitialProgress({progress, 0});
}

void SlingshotControlHolder::SetTwistProgress(float current, float max) {
    // The flag is read only here, so a change to it waits for the next call.
    _twistModifierToMax = ShouldModifyTwistToMax ? 1 / (std::abs(Constants::TUTORIAL_SPIN_VALUE) * 0.01f) : 1;
    TwistControl->SetupInitialProgress({_twistModifierToMax * current, 0});
    TwistControl->SetupMaxProgress({_twistModifierToMax * max, 0});
    ShowTwist(_twistModifierToMax * current, _twistModifierToMax * max);
}

void SlingshotControlHolder::ShowTwist(float current, float max) {
    // The maximum goes first: SetValue and StretchedWidth both use the stretch that it sets.
    TwistBar->SetMaxValue(max);
    TwistBar->SetValue(current);
    Rectangle::On(TwistControl->Host())->SetWidth(TwistBar->StretchedWidth());    // the knob stays under the finger
}

void SlingshotControlHolder::SetTwistMask(float positive, float negative) {
    TwistControl->SetProgressMask({.HorizontalNegative = negative, .HorizontalPositive = positive});
}

void SlingshotControlHolder::SetupPosition(Vector2 ball) {
    const Ref<Rectangle> own = Rectangle::On(Host());
    // Turns a place measured from the pivot into one measured from the centre: with pivot (0, 0)
    // and size 100 by 200, (50, 100) becomes (0, 0).
    const Vector2 middle = ball + (own->Pivot() - Vector2{0.5f, 0.5f}) * own->Size();
    Rectangle::On(DirectionControl->Host())->SetAnchoredPosition(middle - Vector2{0, 535});
    Rectangle::On(TwistControl->Host())->SetAnchoredPosition(middle - Vector2{0, 240});
}

}    // namespace Game
