/*
 * Keeps one aim control on out of several and lays the visible ball where the finger pulls it
 * back. SwitchToControl stores the type, which TakeBall and ShowAim then use to decide what
 * appears beside the aim. ActiveRoot falls back to the plain slingshot type as long as no control
 * has been chosen.
 */
#include "gameplay/slingshot/slingshot_object.h"

#include "gameplay/ball/ball.h"

namespace Game {

BaseAimControl& SlingshotObject::ActiveRoot() {
    if (!_activeRoot) SwitchToControl(ControlType::Slingshot);
    return *_activeRoot;
}

void SlingshotObject::SwitchToControl(ControlType type) {
    _type = type;
    // The list must hold at least one control, since at(0) throws on an empty one.
    Handle<BaseAimControl> chosen = Controls.at(0).Control;
    for (const ControlInfo& info : Controls) {
        info.Control->SwitchState(false);
        if (info.Type == type) chosen = info.Control;
    }
    _activeRoot = chosen;
    _activeRoot->SwitchState(true);
}

void SlingshotObject::TakeBall(const Ball& ball, Vector3 place) {
    constexpr float Scale = 1.2f;
    SceneObject& shown = *OjbSlingShotBall;
    shown.SetPosition(place);
    shown.SetRotation(ball.RotatedRoot().Rotation());
    shown.SetLocalScale(Scale);
    shown.SetActive(_type == ControlType::Slingshot || _type == ControlType::SlingshotReverseVisual);
    Host().SetActive(true);
    // The aim itself stays off here until ShowAim is called.
    ActiveRoot().SwitchState(false);
    AimFlow->IsInversed = _type != ControlType::Swipe;
}

void SlingshotObject::ShowAim(bool isShown) {
    ActiveRoot().SwitchState(isShown);
    AimFlow->SwitchState(isShown && _type != ControlType::Swipe && _type != ControlType::SlingshotWithoutAim);
}

void SlingshotObject::ShowSideways(bool isShown, float x) {
    if (!SidewaysSign) return;    // the whole scene is going
    SidewaysSign->SetActive(isShown);
    SidewaysSign->SetPosition({x, 0, 0});
}

}    // namespace Game
