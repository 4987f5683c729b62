/*
 * Fills one ball card with its icon, name, level and power, and switches its strength pill.
 */
#include "match_flow/hud/ball_button.h"

void BallButton::Setup(const Ref<Sprite>& icon, const Text& ballName, std::int32_t ballLvl, std::int32_t ballPower,
                       bool isPowerEnough) {
    IconImg->SetSource(icon);
    BallNameLbl->SetText(ballName);
    BallLvlLbl->SetText(std::to_string(ballLvl));
    BallPowerLbl->SetText(std::to_string(ballPower));
    const Color color = isPowerEnough ? PowerEnoughColor : PowerNotEnoughColor;
    BallPowerLbl->SetTint(color);
    BallPowerImg->SetTint(color);
    ObjCriticalEffect->SetActive(false);
}

void BallButton::ShowStrength(const Text& words) {
    StrengthLbl->SetText(words);
    // The parent of the label is the pill it is written on, so blank words hide the pill as well.
    StrengthLbl->Host().Parent()->SetActive(!words.IsBlank());
}
