/*
 * Fills a rack button with one ball's data and remembers whether it is chosen; the hop comes with
 * choosing only, not with the loss of the choice.
 */
#include "gameplay/ball/ball_button.h"

#include "ui/kit/movement.h"

void BallButton::Setup(const Ref<Sprite>& icon, const Text& ballName, std::int32_t ballLvl, std::int32_t ballPower,
                       bool isPowerEnough) {
    IconImg->SetSource(icon);
    BallNameLbl->SetText(ballName);
    BallLvlLbl->SetText("LVL " + std::to_string(ballLvl));
    BallPowerLbl->SetText(std::to_string(ballPower));
    BallPowerLbl->SetTint(isPowerEnough ? PowerEnoughColor : PowerNotEnoughColor);
    // Setup clears the critical effect, so ShowCriticalEffect has to come after it.
    ObjCriticalEffect->SetActive(false);
    _isSelected = false;
}

void BallButton::SetSelected(bool isSelected) {
    if (isSelected) Kit::Pop(Face->Host());
    _isSelected = isSelected;
}
