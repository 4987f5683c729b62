/*
 * Turns the angles of an aim into what the player sees: rotations, the arrow's length and colour,
 * and an effect when the swing crosses the middle. The crossing test lies in the base control; the
 * lane arrow runs it and then passes the angle on to its SlingshotAimArrow.
 */
#include "gameplay/slingshot/aim_controls.h"

#include <cmath>

using namespace Engine;

namespace Game {

void SlingshotAimArrow::UpdateArrowVisualForAngle(float angle, float snapAngle) {
    const float deviation = std::abs(angle);
    // With a snap angle of 5 and the default limits, a deviation of 25 gives 20 / 40 = 0.5 and a
    // length of 0.8.
    const float share = Clamp01((deviation - snapAngle) / (MaxDeviationAngle - snapAngle));
    const Vector3 scale = Host().LocalScale();
    Host().SetLocalScale({scale.X, CenteredScale + (MaxDeviationScale - CenteredScale) * share, scale.Z});

    const Color middle = _isGlow ? GlowFillColor : HighlightFillColor;
    ArrowFill->Tint = deviation > snapAngle ? FillColor : Lerp(middle, FillColor, Clamp01(deviation / snapAngle));
}

void SlingshotAimArrow::SwitchGlow(bool isGlow) {
    _isGlow = isGlow;
    GlowRenderer->OwnMaterial()->SetFloat("_Power", isGlow ? 1 : 0);
    GlowRenderer->SetEnabled(isGlow);
    ArrowFill->Tint = GlowFillColor;
}

void BaseAimControl::UpdateArrowVisualForAngle(float angle, float) {
    // Successive angles of opposite sign, such as -2 and 1, have a negative product. NoAngle keeps
    // the first angle after activation from counting as a crossing.
    if (_previousAimAngle != NoAngle && _previousAimAngle * angle < 0 && AimCenterFX) AimCenterFX->Play();
    _previousAimAngle = angle;
}

void DefaultAimControl::SetRootYRotation(float angle) {
    const Vector3 angles = ArrowRoot->LocalAngles();
    ArrowRoot->SetLocalAngles({angles.X, angle, angles.Z});
}

void DefaultAimControl::SetAimYRotation(float angle, float) { AimRoot->SetLocalAngles({0, angle, 0}); }

void DefaultAimControl::UpdateArrowVisualForAngle(float angle, float snapAngle) {
    BaseAimControl::UpdateArrowVisualForAngle(angle, snapAngle);
    AimArrow->UpdateArrowVisualForAngle(angle, snapAngle);
}

void OrvAimControl::SetRootYRotation(float angle) {
    const Vector3 angles = Root->LocalAngles();
    Root->SetLocalAngles({angles.X, angles.Y, -angle});
}

void OrvAimControl::SetAimYRotation(float angle, float) { Arrow->SetLocalAngles({0, 0, angle}); }

}    // namespace Game
