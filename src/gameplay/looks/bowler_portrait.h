#pragma once

#include "engine/render/camera.h"
#include "engine/scene/component.h"

namespace Game {

class UnitMainMenuAnimator;

/// Beside an image: shows the player's own bowler, as he stands and moves in the menu. Where there is none the image
/// keeps its picture.
class BowlerPortrait : public Component {
public:
    // What it sees of him, in metres above the floor.
    float Top = 1.75f, Bottom = 0.75f;
    bool IsWaving = false;    // again and again
    bool IsAlone = false;     // without the hall behind him

    void OnActivated() override;
    void OnDeactivated() override;
    void Update() override;

private:
    Handle<UnitMainMenuAnimator> _bowler;
    Handle<SceneObject> _eye;
    float _untilWave = 0;    // seconds
};

}    // namespace Game
