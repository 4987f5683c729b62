#pragma once

#include "engine/render/drawn.h"

namespace Game {

/// The lamps along the rail over the pins, and the rays that rise behind the spectators there when there is something
/// to cheer.
class WallLights : public Engine::Drawn {
public:
    static Ref<WallLights> Build(SceneObject& parent);

    void Shine(Color tint, float seconds);    // fades towards the end

    const Mesh* MeshFor(const Engine::View& view) override;
    void Update() override;

private:
    void AddLamps();
    void AddRays();

    Mesh _mesh{"wall lights"};
    Color _tint;
    float _time = 0;
    float _seconds = 1, _left = 0;
};

}    // namespace Game
