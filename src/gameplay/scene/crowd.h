#pragma once

#include "engine/animation/animator.h"

/// One of the spectators: breathes out of step with the others and claps when it is told to.
class crowdController : public Component {
public:
    Handle<Engine::Animator> Animator;
    bool Applause = false;    // holds for one frame

    void OnFirstFrame() override;
    void Update() override;

private:
    float _type = 0;    // the place makes each one different
};

namespace Gameplay {

/// The spectators on the gallery over the pins.
class Crowd : public Component {
public:
    static Ref<Crowd> Build(SceneObject& hall);

    void Applaud();
};

}    // namespace Gameplay
