#include "gameplay/slingshot/slingshot_object.h"

namespace Game {

BaseAimControl& SlingshotObject::ActiveRoot() {
    if (!_activeRoot) SwitchToControl(ControlType::Slingshot);
    return *_activeRoot;
}

void SlingshotObject::SwitchToControl(ControlType type) {
    Handle<BaseAimControl> chosen = Controls.at(0).Control;
    for (const ControlInfo& info : Controls) {
        info.Control->SwitchState(false);
        if (info.Type == type) chosen = info.Control;
    }
    _activeRoot = chosen;
    _activeRoot->SwitchState(true);
}

}    // namespace Game
