#pragma once

#include "engine/render/particles.h"

namespace Gameplay {

/// What goes on around the bowler after a victory, while its object is active: light behind him, paper in the air, and
/// people who cheer before him. He looks against the direction of the lane.
class Celebration : public Engine::Drawn {
public:
    static Ref<Celebration> Build(SceneObject& parent);    // inactive at first

    const Mesh* MeshFor(const Engine::View& view) override;    // the rays

    void OnActivated() override;
    void Update() override;

private:
    Mesh _mesh{"rays of victory"};
    Handle<Particles> _confetti;
    float _time = 0;
};

}    // namespace Gameplay
