#pragma once

#include "ui/kit/pieces.h"

namespace Game {

/// Whoever taps the lane while the opponent throws is told to wait.
class OpponentTurnController : public Component {
public:
    static Ref<OpponentTurnController> Add(SceneObject& root);

    void Activate(bool isActive);

    void Update() override;

private:
    void OnLaneTapped(UISystem::UIButton&);

    Handle<SceneObject> _lane, _notice;
    float _timeLeft = 0;
};

}    // namespace Game
