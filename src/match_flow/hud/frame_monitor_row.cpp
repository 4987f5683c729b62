#include "match_flow/hud/frame_monitor_row.h"

#include <algorithm>

#include "engine/animation/ease.h"
#include "engine/scene/time.h"
#include "ui/kit/movement.h"

using namespace Kit;
using Shared::Messages::ThrowResult;
using Shared::Messages::Models::ThrowInfo;

namespace Game {

std::string FrameScoreText(const FrameInfo& frame, bool showAllResults) {
    if (!frame.IsValid()) return "";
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
class PointsFlight : public Engine::Appearance {
public:
    Event<> OnLanded;

    /// A ball that also pays a bonus waits until that has come over.
    void Start(const ThrowInfo& points, bool hasBonusBefore) {
        constexpr float NormalPause = 0.1f, LongPause = 0.25f;
        _isBonus = IsBonus(points);
        _fallsAfter = _isBonus ? 3 * Step : Step + (hasBonusBefore ? LongPause : NormalPause);
        _time = 0;
        Host().Find<Label>()->SetText(std::to_string(points.Score));
        Host().SetActive(true);
        Show();
    }
    void End() { Host().SetActive(false); }
    bool IsFlying() const { return Host().IsActiveSelf(); }

    void Update() override {
        _time += Time::FrameSeconds();
        Show();
        if (_time < _fallsAfter + Step) return;
        End();
        OnLanded.Raise();
    }

private:
    static constexpr float Step = 0.15f, Height = 125;

    void Show() {
        const float side = 1.15f * Rectangle::On(Host())->Width();
        const float grown = _time / Step, slid = grown - 1, fallen = (_time - _fallsAfter) / Step;
        Size = _isBonus ? (grown < 1 ? 0.01f : 1) : std::min(grown, 1.0f);
        Shift.X = _isBonus ? side * (1 - Engine::Clamp01(slid)) : 0;
        Shift.Y = Height * (1 - Engine::Clamp01(fallen));
    }

    bool _isBonus = false;
    float _fallsAfter = 0, _time = 0;
};

Ref<FrameMonitorRow> FrameMonitorRow::Add(SceneObject& parent, Box box, const Tone& tone) {
    SceneObject& root = AddPlate(parent, box, Framed(tone, 34, 4, 8))->Host();
    const Ref<FrameMonitorRow> row = root.Add<FrameMonitorRow>();
    const float width = (box.Width - 152) / FrameCount;
    for (std::size_t i = 0; i < FrameCount; ++i) {
        const Box place{14 + static_cast<float>(i) * width, 14, width - 6, 88};
        AddPlate(root, place, Well(24));
        SceneObject& flash = AddPlate(root, place, Raised(Gold, {24, 4, 0, 4, 0, 26}))->Host();
        ComeIn(flash, Way::Flashes);
        flash.SetActive(false);
        row->_cells[i].Flash = &flash;
        row->_cells[i].Words = AddText(root, place, "", Letters::Title, tone);
    }
    row->_lblTotal = AddText(root, {box.Width - 140, 10, 130, 96}, "0", Letters::Title, tone);
    row->_lblTotal->SetSize(70);
    row->_lblTotal->SetTint(WarmLetters);
    row->_sound = root.Add<SoundBehaviour>();
    return row;
}

void FrameMonitorRow::AddFlights(SceneObject& layer) {
    const Ref<Rectangle> row = Rectangle::On(Host());
    for (std::size_t i = 0; i < FrameCount; ++i) {
        const Ref<Rectangle> cell = Rectangle::On(_cells[i].Words->Host());
        const Vector2 corner = row->AnchoredPosition() + cell->AnchoredPosition();
        const Ref<Label> points =
            AddText(layer, {corner.X, -corner.Y, cell->Width(), cell->Size().Y}, "", Letters::Title, Gold);
        _cells[i].Flight = points->Host().Add<PointsFlight>();
        _cells[i].Flight->OnLanded.Attach(Bind(this, [this, i] { Land(i); }));
        _cells[i].Flight->End();
    }
}

void FrameMonitorRow::Take(const std::vector<FrameInfo>& frames) {
    _frames = {};
    std::copy_n(frames.begin(), std::min(frames.size(), FrameCount), _frames.begin());
}

void FrameMonitorRow::Show(const std::vector<FrameInfo>& frames) {
    Take(frames);
    Finish();
}

void FrameMonitorRow::ShowNew(const std::vector<FrameInfo>& frames) {
    const auto before = _frames;
    Take(frames);
    bool hasBonusBefore = false;
    for (std::size_t i = 0; i < FrameCount; ++i) {
        const ThrowInfo added = _frames[i].CalculateThrowInfoDelta(before[i]);
        const bool isSeenFlying = added.Score > 0 || IsBonus(added);
        if (isSeenFlying && _cells[i].Flight)
            _cells[i].Flight->Start(added, hasBonusBefore);
        else
            Land(i);
        hasBonusBefore = IsBonus(added);
    }
}

void FrameMonitorRow::Land(std::size_t cell) {
    const std::string before = _cells[cell].Words->Written();
    ShowFrame(cell);
    if (_cells[cell].Words->Written() == before) return;
    _cells[cell].Flash->SetActive(false);
    _cells[cell].Flash->SetActive(true);
    Pop(_cells[cell].Words->Host());
    if (_shownTotal < Total()) _sound->Play(SoundTypes::AddTotalScore, false);
}

void FrameMonitorRow::ShowFrame(std::size_t cell) {
    _cells[cell].Words->SetText(FrameScoreText(_frames[cell], cell + 1 == FrameCount));
}

int FrameMonitorRow::Total() const {
    int total = 0;
    for (const FrameInfo& frame : _frames) total += frame.FullScore();
    return total;
}

void FrameMonitorRow::Finish() {
    for (std::size_t i = 0; i < FrameCount; ++i) {
        if (_cells[i].Flight) _cells[i].Flight->End();
        ShowFrame(i);
    }
    _shownTotal = Total();
    _lblTotal->SetText(std::to_string(_shownTotal));
}

bool FrameMonitorRow::IsBusy() const {
    return std::ranges::any_of(_cells, [](const Cell& cell) { return cell.Flight && cell.Flight->IsFlying(); });
}

/// The sum waits for the last of the points.
void FrameMonitorRow::Update() {
    const int total = Total();
    if (_shownTotal == total) return;
    for (const Cell& cell : _cells)
        if (cell.Flight && cell.Flight->IsFlying()) return;
    for (_waited += Time::FrameSeconds(); _waited >= INCREMENT_DELTA_TIME && _shownTotal != total;
         _waited -= INCREMENT_DELTA_TIME)
        _shownTotal += total > _shownTotal ? 1 : -1;
    _lblTotal->SetText(std::to_string(_shownTotal));
}

}    // namespace Game
