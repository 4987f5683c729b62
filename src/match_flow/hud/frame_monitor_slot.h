#pragma once

#include "match_rules/records/frame_info.h"
#include "ui/kit/pieces.h"

namespace Game {

using Shared::Messages::Models::FrameInfo;

/// "X", "/", "-" or the pins; the sum as soon as it is final. The last frame of a row shows two strikes as "XX".
std::string FrameScoreText(const FrameInfo& frame, bool showAllResults);

class FrameMonitorAnimatedLabel;

/// One frame of a row. New points may be seen falling into it.
class FrameMonitorSlot : public Component {
public:
    static Ref<FrameMonitorSlot> Add(SceneObject& row, Kit::Box box, const Kit::Tone& tone);

    bool ShouldShowAllResults = false;    // the last one of its row

    Event<> OnScoreChanged;    // in what is read here

    /// For ShowNew: where the points are drawn, above what surrounds the row.
    void AddFlight(SceneObject& layer, Vector2 corner);

    const FrameInfo& Frame() const { return _frame; }
    void Show(const FrameInfo& frame);
    /// Whether the new points are a bonus, which comes over from the next frame.
    bool ShowNew(const FrameInfo& frame, bool hasBonusBefore);
    void Finish();    // at once
    bool IsBusy() const;

private:
    void Land();

    FrameInfo _frame;    // empty until it has begun
    Handle<Label> _words;
    Handle<SceneObject> _flash;
    Handle<FrameMonitorAnimatedLabel> _flight;
};

}    // namespace Game
