/*
 * A button that shows one ball and remembers whether it is selected; its element fields must be
 * filled before Setup, which writes through them.
 */
#pragma once

#include "ui/framework/controls/button.h"
#include "ui/framework/generated/fields.h"

/// One ball of the rack.
class BallButton : public UIButton {
public:
    ELEMENTS((IconImg, Image), (BallNameLbl, Label), (BallLvlLbl, Label), (BallPowerLbl, Label), (BallPowerImg, Image),
             (ObjCriticalEffect, SceneObject), (StrengthLbl, Label))

    void Arrange(Fields& fields) { fields["ObjCriticalEffect"].Hidden(); }

    Color PowerEnoughColor{0, 1, 0.2352941f, 1};
    Color PowerNotEnoughColor{1, 0, 1, 1};

    void Setup(const Ref<Sprite>& icon, const Text& ballName, std::int32_t ballLvl, std::int32_t ballPower,
               bool isPowerEnough);
    void ShowStrength(const Text& words);    // empty: none
    // Stays on until the next Setup, which switches it off.
    void ShowCriticalEffect() { ObjCriticalEffect->SetActive(true); }
    bool IsSelected() const { return _isSelected; }
    // Only keeps the flag; the look of the button is not touched here.
    void SetSelected(bool isSelected) { _isSelected = isSelected; }

private:
    bool _isSelected = false;
};
