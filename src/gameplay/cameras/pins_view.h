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
    float Closeness() const;                              // 1 is near
    float BackShare() const;                              // 1 when it has drawn back
    float Aside(const Framing& framing, Vector3 ball);    // metres to the right

    bool _isThrown = false, _isDrawingBack = false;
    float _ballPlace = 0;     // how far down the lane it has come
    float _ballBeyond = 0;    // metres that it was beyond the picture's edge as it came to the pins
    float _secondsAmongPins = 0, _secondsDrawingBack = 0;
};

}    // namespace Game
