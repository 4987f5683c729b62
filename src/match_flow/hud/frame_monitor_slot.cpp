/*
 * Turns a frame into the short text of its slot and lets new points fly into it. ShowNew works out
 * what the newest throw added and starts the flying label, whose landing calls Land to change the
 * text, flash and raise OnScoreChanged. A slot without a flight, or without points to show, lands
 * at once. The stored frame is new from the start of the flight; the written text follows on
 * landing.
 */
#include "match_flow/hud/frame_monitor_slot.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "ui/kit/movement.h"

using namespace Kit;
using Shared::Messages::ThrowResult;
using Shared::Messages::Models::ThrowInfo;

namespace Game {

std::string FrameScoreText(const FrameInfo& frame, bool showAllResults) {
    if (!frame.IsValid()) return "";
    // Must come before the signs: a strike or spare reads as "X" or "/" only until its frame is
    // completed, then as its full score.
    if (frame.IsCompleted) return std::to_string(frame.FullScore());
    const ThrowResult second = frame.Throws[1].Result;
    if (frame.IsClosed && frame.Throws[0].Result == ThrowResult::Strike)
        return showAllResults && second == ThrowResult::Strike ? "XX" : "X";
    if (frame.IsClosed && (second == ThrowResult::Spare || second == ThrowResult::SpareAfterSplit)) return "/";
    if (!frame.IsClosed && frame.GetLastThrowResult() == ThrowResult::Miss) return "-";
    return std::to_string(frame.FrameScore());
}

namespace {

bool IsBonus(const ThrowInfo& points) {
    return points.Type == ThrowInfo::ThrowScoreType::ExtraFromNextOneFrame ||
           points.Type == ThrowInfo::ThrowScoreType::ExtraFromNextSecondFrame;
}

}    // namespace

/// New points above their frame, until they fall into it. Those of its own ball grow out of nothing; a bonus comes over
/// from the frame in which it was thrown.
class FrameMonitorAnimatedLabel : public Engine::Appearance {
public:
    Event<> OnLanded;

    /// A ball that also pays a bonus waits until that has come over.
    void Start(const ThrowInfo& points, bool hasBonusBefore) {
        constexpr float NormalPause = 0.1f, LongPause = 0.25f;
        _isBonus = IsBonus(points);
        // A bonus starts to fall at 0.45 s and lands at 0.60 s. Points of the own ball fall at
        // 0.25 s and land at 0.40 s, or at 0.40 s and 0.55 s when the slot before receives a
        // bonus, which has finished sliding over by 0.30 s.
        _fallsAfter = _isBonus ? 3 * Step : Step + (hasBonusBefore ? LongPause : NormalPause);
        _time = 0;
        Host().Find<Label>()->SetText(std::to_string(points.Score));
        Host().SetActive(true);
        // Sets size and place for time zero, so that nothing of the previous flight is seen before
        // the first Update.
        Show();
    }
    void End() { Host().SetActive(false); }
    bool IsFlying() const { return Host().IsActiveSelf(); }

    void Update() override {
        _time += Time::FrameSeconds();
        Show();
        if (_time < _fallsAfter + Step) return;
        // Ends first, because being active is what counts as flying; whoever hears OnLanded finds
        // this label no longer busy.
        End();
        OnLanded.Raise();
    }

private:
    static constexpr float Step = 0.15f, Height = 125;

    void Show() {
        const float side = 1.15f * Rectangle::On(Host())->Width();
        const float grown = _time / Step, slid = grown - 1, fallen = (_time - _fallsAfter) / Step;
        Size = _isBonus ? (grown < 1 ? 0.01f : 1) : std::min(grown, 1.0f);
        // A bonus starts 1.15 widths to the right, over the next frame, and slides during the
        // second step: at 0.225 s it has half of the way left.
        Shift.X = _isBonus ? side * (1 - Engine::Clamp01(slid)) : 0;
        Shift.Y = Height * (1 - Engine::Clamp01(fallen));
    }

    bool _isBonus = false;
    float _fallsAfter = 0, _time = 0;
};

Ref<FrameMonitorSlot> FrameMonitorSlot::Add(SceneObject& row, Box box, const Tone& tone) {
    SceneObject& root = AddPlate(row, box, Well(24))->Host();
    const Box inside{0, 0, box.Width, box.Height};
    const Ref<FrameMonitorSlot> slot = root.Add<FrameMonitorSlot>();
    SceneObject& flash = AddPlate(root, inside, Raised(Gold, {24, 4, 0, 4, 0, 26}))->Host();
    ComeIn(flash, Way::Flashes);
    flash.SetActive(false);
    slot->_flash = &flash;
    slot->_words = AddText(root, inside, "", Letters::Title, tone);
    return slot;
}

void FrameMonitorSlot::AddFlight(SceneObject& layer, Vector2 corner) {
    const Vector2 size = Rectangle::On(Host())->Size();
    // The sign of Y is turned because anchored positions count upwards, while a box counts down
    // from the top.
    const Ref<Label> points = AddText(layer, {corner.X, -corner.Y, size.X, size.Y}, "", Letters::Title, Gold);
    _flight = points->Host().Add<FrameMonitorAnimatedLabel>();
    _flight->OnLanded.Attach(Bind<&FrameMonitorSlot::Land>(this));
    _flight->End();
}

void FrameMonitorSlot::Show(const FrameInfo& frame) {
    _frame = frame;
    Finish();
}

bool FrameMonitorSlot::ShowNew(const FrameInfo& frame, bool hasBonusBefore) {
    // Stores the new frame and compares it with the old one in a single step; the difference is
    // what flies.
    const ThrowInfo added = frame.CalculateThrowInfoDelta(std::exchange(_frame, frame));
    // A bonus flies even when it is worth 0, whereas a ball of the own frame needs at least one
    // point.
    if (_flight && (added.Score > 0 || IsBonus(added)))
        _flight->Start(added, hasBonusBefore);
    else
        Land();
    return IsBonus(added);
}

void FrameMonitorSlot::Land() {
    const std::string text = FrameScoreText(_frame, ShouldShowAllResults);
    // Unchanged text brings no flash and no event, so slots that the throw did not touch stay
    // quiet.
    if (_words->Written() == text) return;
    _words->SetText(text);
    // Off and on again, so that a flash still active from an earlier landing begins anew.
    _flash->SetActive(false);
    _flash->SetActive(true);
    Pop(_words->Host());
    OnScoreChanged.Raise();
}

void FrameMonitorSlot::Finish() {
    if (_flight) _flight->End();
    // Written without OnScoreChanged, so a skipped or plainly set score makes no sound.
    _words->SetText(FrameScoreText(_frame, ShouldShowAllResults));
}

bool FrameMonitorSlot::IsBusy() const { return _flight && _flight->IsFlying(); }

}    // namespace Game
