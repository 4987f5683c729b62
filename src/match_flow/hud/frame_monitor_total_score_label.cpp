/*
 * Shows a number that walks towards its target one point at a time, up or down, at a pace that
 * does not depend on the frame rate.
 */
#include "match_flow/hud/frame_monitor_total_score_label.h"

#include "engine/scene/time.h"

using namespace Kit;

namespace Game {

Ref<FrameMonitorTotalScoreLabel> FrameMonitorTotalScoreLabel::Add(SceneObject& row, Box box, const Tone& tone) {
    const Ref<Label> label = AddText(row, box, "0", Letters::Title, tone);
    label->SetSize(70);
    label->SetTint(WarmLetters);
    const Ref<FrameMonitorTotalScoreLabel> total = label->Host().Add<FrameMonitorTotalScoreLabel>();
    total->_label = label;
    return total;
}

void FrameMonitorTotalScoreLabel::Show(int total) {
    // With both values equal, Update has nothing left to count.
    _shown = _total = total;
    _label->SetText(std::to_string(total));
}

void FrameMonitorTotalScoreLabel::Update() {
    if (_shown == _total) return;
    // A frame of 0.06 s moves two points and carries 0.01 s over to the next frame.
    for (_waited += Time::FrameSeconds(); _waited >= INCREMENT_DELTA_TIME && _shown != _total;
         _waited -= INCREMENT_DELTA_TIME)
        _shown += _total > _shown ? 1 : -1;
    _label->SetText(std::to_string(_shown));
}

}    // namespace Game
