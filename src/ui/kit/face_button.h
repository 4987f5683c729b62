#pragma once

#include "ui/framework/controls/button.h"
#include "ui/kit/plates.h"

namespace Kit {

/// A button whose face sinks into its foot under the finger. It is grey while it cannot be pressed.
class FaceButton : public UIButton {
public:
    Handle<Plate> Face;    // carries all that is written on it

    FaceButton();
    void Dress(const Tone& tone, const Relief& relief);

    void SetEnable(bool isEnabled) override;
    void OnPress() override;
    void OnReturnToNormalFromPressed() override;
    void OnDeactivated() override;

private:
    void ShowFace(bool isPressed);
    void FollowFinger(UIButton&, bool isOver) { ShowFace(isOver); }

    Tone _tone;
    Relief _relief{};
    bool _isSunk = false;
};

}    // namespace Kit
