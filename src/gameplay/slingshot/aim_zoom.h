#pragma once

#include "engine/animation/camera_rig.h"

namespace Game {

/// Widens the view while the ball is pulled back.
class AimZoom {
public:
    void Start(const Ref<VirtualCamera>& live);    // each turn; the first one tells which camera it is
    void Follow(float power);
    void End();

private:
    Handle<VirtualCamera> _camera;
    float _usual = 0;    // degrees
};

}    // namespace Game
