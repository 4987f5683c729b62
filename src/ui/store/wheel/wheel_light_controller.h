#pragma once

#include <vector>

#include "engine/ui/plate.h"

namespace UISystem {

/// The lamps around the wheel. At rest every third one shines; while it rolls they chase each other, and around the
/// paid wheel always, where none is ever dark.
class WheelLightController : public Component {
public:
    static Ref<WheelLightController> Add(SceneObject& wheel, float radius);

    void ToNormal() { Reset(false); }
    void ToPremium() { Reset(true); }
    void Roll();
    void EndRoll();

    void Update() override;

private:
    struct Lamp {
        Handle<Engine::Plate> Halo, Bulb;
    };
    void AddLamp(Vector2 middle);
    void Reset(bool isPremium);
    void Show();

    std::vector<Lamp> _lamps;
    bool _isPremium = false, _isRolling = false;
    float _phase = 0, _loopSeconds = 1;    // of the chase; the phase in loops
};

}    // namespace UISystem
