#pragma once

#include "engine/render/camera.h"
#include "engine/scene/component.h"

namespace Game {

/// Beside an image: shows the player's own bowler, as he stands and moves in the menu. Where there is none the image
/// keeps its picture.
class BowlerPortrait : public Component {
public:
    // What it sees of him, in metres above the floor.
    float Top = 1.75f, Bottom = 0.75f;
    bool IsWaving = false;    // when it is switched on
    bool IsAlone = false;     // without the hall behind him

    void OnActivated() override;
    void OnDeactivated() override;

private:
    Handle<SceneObject> _eye;
};

}    // namespace Game
