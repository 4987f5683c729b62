#pragma once

#include "engine/animation/animator.h"
#include "engine/math/vector.h"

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

/// One with a face, to be seen from near.
SceneObject& AddFan(SceneObject& parent, Vector3 place, int kind, float size);

/// The spectators on the gallery over the pins, and those on the stand below it.
class Crowd : public Component {
public:
    static Ref<Crowd> Build(SceneObject& hall);

    void Applaud();
    void Jump();    // once, when pins fall
};

}    // namespace Gameplay
