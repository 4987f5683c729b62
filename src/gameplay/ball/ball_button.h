#pragma once

#include "ui/kit/face_button.h"

/// One ball of the rack.
class BallButton : public Kit::FaceButton {
public:
    // Set by the scene.
    Handle<Image> IconImg;
    Handle<Label> BallNameLbl, BallLvlLbl, BallPowerLbl;
    Handle<Label> StrengthLbl;    // what it is best at
    Handle<SceneObject> ObjCriticalEffect;

    Color PowerEnoughColor{0.55f, 1, 0.42f, 1};
    Color PowerNotEnoughColor{1, 0, 1, 1};

    void Setup(const Ref<Sprite>& icon, const Text& ballName, std::int32_t ballLvl, std::int32_t ballPower,
               bool isPowerEnough);
    void ShowCriticalEffect() { ObjCriticalEffect->SetActive(true); }
    bool IsSelected() const { return _isSelected; }
    void SetSelected(bool isSelected);    // hops

private:
    bool _isSelected = false;
};
