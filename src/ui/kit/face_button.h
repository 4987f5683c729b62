#pragma once

#include "ui/framework/controls/button.h"
#include "ui/kit/plates.h"

namespace Kit {

/// A button whose face sinks into its foot under the finger. It is grey while it cannot be pressed. One that costs
/// something takes no tap of a finger that is still tapping there for something else: it has to rest for a second.
class FaceButton : public UIButton {
public:
    Handle<Plate> Face;    // carries all that is written on it

    FaceButton();
    void Dress(const Tone& tone, const Relief& relief);

    void SetPaying(bool isPaying = true);

    void SetEnable(bool isEnabled) override;
    void HandleClick() override;
    void OnPress() override;
    void OnReturnToNormalFromPressed() override;
    void OnDeactivated() override;

private:
    void ShowFace(bool isPressed);
    bool IsStillTapped() const;
    void FollowFinger(UIButton&, bool isOver) { ShowFace(isOver); }

    Tone _tone;
    Relief _relief{};
    Color _outline;    // of the letters on the face
    bool _isSunk = false, _isPaying = false;
    bool _isMeant = true;    // the present press
    double _takenAt = -1;    // the last tap that this button has taken
};

}    // namespace Kit
