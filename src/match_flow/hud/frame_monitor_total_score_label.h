#pragma once

#include "ui/kit/pieces.h"

namespace Game {

/// The sum of a row. It counts up point by point.
class FrameMonitorTotalScoreLabel : public Component {
public:
    static Ref<FrameMonitorTotalScoreLabel> Add(SceneObject& row, Kit::Box box, const Kit::Tone& tone);

    void Show(int total);
    void CountTo(int total) { _total = total; }
    bool IsShown(int total) const { return _shown == total; }

    void Update() override;

private:
    static constexpr float INCREMENT_DELTA_TIME = 0.025f;    // seconds a point

    Handle<Label> _label;
    int _shown = 0, _total = 0;
    float _waited = 0;
};

}    // namespace Game
