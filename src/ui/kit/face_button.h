#pragma once

#include "ui/framework/controls/button.h"
#include "ui/kit/plates.h"

namespace Kit {

/// A button whose face sinks into its foot under the finger. It is grey while it cannot be pressed. One that costs
/// something, and comes where something else was tapped a moment ago, does not take the next tap of that finger.
class FaceButton : public UIButton {
public:
    Handle<Plate> Face;    // carries all that is written on it

    FaceButton();
    void Dress(const Tone& tone, const Relief& relief);

    void SetPaying(bool isPaying);

    void SetEnable(bool isEnabled) override;
    void HandleClick() override;
    void OnPress() override;
    void OnReturnToNormalFromPressed() override;
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void ShowFace(bool isPressed);
    void WaitAfterTap();
    void FollowFinger(UIButton&, bool isOver) { ShowFace(isOver); }

    Tone _tone;
    Relief _relief{};
    Color _outline;    // of the letters on the face
    bool _isSunk = false, _isPaying = false;
    double _waitsUntil = 0;
};

}    // namespace Kit
