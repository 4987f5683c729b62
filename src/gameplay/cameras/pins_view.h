#pragma once

#include "engine/animation/camera_rig.h"

namespace Game {

/// On the object of a virtual camera: goes in behind the ball, as near as all pins fit into the picture, and sees them
/// fall from there.
class PinsView : public Component {
public:
    struct Framing {
        Vector3 Place, LooksAt;
        float FieldOfView;    // on a phone of 9 to 16; a slimmer one sees more above and below
    };
    Framing Near, Far;
    Handle<SceneObject> Ball;

    /// Makes room below the pins that stand. The next throw begins near again.
    void DrawBack() { _isDrawingBack = true; }

    void AfterUpdate() override;

private:
    float Closeness() const;    // 1 is near

    bool _isThrown = false, _isDrawingBack = false;
    float _ballPlace = 0;    // how far down the lane it has come
    float _secondsAmongPins = 0, _secondsDrawingBack = 0;
};

}    // namespace Game
