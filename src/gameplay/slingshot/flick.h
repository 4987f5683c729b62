#pragma once

#include "engine/math/vector.h"

namespace Game {

/// Tells a flick from a drag: long steps up the screen, one after the other. It remembers the power from before
/// them, since they push the ball forward.
class Flick {
public:
    float LeastStep = 85;    // pixels

    void Clear() { _places = _rising = 0; }
    void Note(Vector3 onScreen, float power);    // where the finger is now
    /// What was seen on the screen where the drag was recorded counts: there the same steps were longer or shorter.
    void Overrule(bool isOne, float power);

    bool IsOne() const { return _places > 1; }
    float PowerBefore() const { return _powerBefore; }

private:
    int _places = 0;    // in the present run, with the one where it began
    int _rising = 0;    // the same, with short steps too
    Vector3 _last;
    float _powerBefore = 0, _powerBeforeRising = 0;
};

}    // namespace Game
