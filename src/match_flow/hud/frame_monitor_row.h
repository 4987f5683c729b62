#pragma once

#include <array>
#include <vector>

#include "foundation/sound/sound_behaviour.h"
#include "match_rules/records/frame_info.h"
#include "ui/kit/pieces.h"

namespace Game {

using Shared::Messages::Models::FrameInfo;

/// "X", "/", "-" or the pins; the sum as soon as it is final. The last frame of a row shows two strikes as "XX".
std::string FrameScoreText(const FrameInfo& frame, bool showAllResults);

class PointsFlight;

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
    static constexpr std::size_t FrameCount = 3;
    static constexpr float INCREMENT_DELTA_TIME = 0.025f;    // a point each

    struct Cell {
        Handle<Label> Words;
        Handle<SceneObject> Flash;
        Handle<PointsFlight> Flight;
    };

    void Take(const std::vector<FrameInfo>& frames);
    void Land(std::size_t cell);
    void ShowFrame(std::size_t cell);
    int Total() const;

    std::array<Cell, FrameCount> _cells;
    Handle<Label> _lblTotal;
    Handle<SoundBehaviour> _sound;
    std::array<FrameInfo, FrameCount> _frames;    // those that have not begun are empty
    int _shownTotal = 0;
    float _waited = 0;
};

}    // namespace Game
