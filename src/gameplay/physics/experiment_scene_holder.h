#pragma once

#include "engine/physics/physics_material.h"
#include "engine/scene/scene_object.h"

namespace Game {

/// What the experiments with the pin action change about the box around the pins.
class ExperimentSceneHolder : public Component {
public:
    Ref<PhysicsMaterial> PMATPinBox;
    Ref<PhysicsMaterial> PMATPinBoxBack;
    Handle<SceneObject> GOPinBoxBackWall;
};

}    // namespace Game
