#pragma once

#include <array>
#include <vector>

#include "foundation/sound/sound_behaviour.h"
#include "match_flow/hud/frame_monitor_slot.h"
#include "match_flow/hud/frame_monitor_total_score_label.h"

namespace Game {

/// One player's frames and their sum.
class FrameMonitorRow : public Component {
public:
    static Ref<FrameMonitorRow> Add(SceneObject& parent, Kit::Box box, const Kit::Tone& tone);

    /// For ShowNew: the layer that the points are drawn on, above what surrounds the row. It lies as the row's parent.
    void AddFlights(SceneObject& layer);

    void Show(const std::vector<FrameInfo>& frames);
    /// The points of the newest throw fall into their frames, then the sum counts up.
    void ShowNew(const std::vector<FrameInfo>& frames);
    void Finish();    // at once
    bool IsBusy() const;

    void Update() override;

private:
    void OnScoreChanged();
    int Total() const;

    std::array<Handle<FrameMonitorSlot>, 3> _slots;
    Handle<FrameMonitorTotalScoreLabel> _total;
    Handle<SoundBehaviour> _sound;
};

}    // namespace Game
