/*
 * Lays out three frames beside their sum and hands a player's frames on to them. Show writes
 * everything at once. ShowNew starts the flights, and Update holds the sum back until no slot is
 * busy, then lets it count to the new total, which is added up afresh from the slots' frames.
 */
#include "match_flow/hud/frame_monitor_row.h"

#include <algorithm>

using namespace Kit;

namespace Game {

Ref<FrameMonitorRow> FrameMonitorRow::Add(SceneObject& parent, Box box, const Tone& tone) {
    SceneObject& root = AddPlate(parent, box, Framed(tone, 34, 4, 8))->Host();
    const Ref<FrameMonitorRow> row = root.Add<FrameMonitorRow>();
    // For a box 460 wide this is 308 / 3, about 102.7, so the last slot ends near 316 and the sum
    // begins at 320.
    const float width = (box.Width - 152) / static_cast<float>(row->_slots.size());
    float left = 14;
    for (Handle<FrameMonitorSlot>& slot : row->_slots) {
        slot = FrameMonitorSlot::Add(root, {left, 14, width - 6, 88}, tone);
        slot->OnScoreChanged.Attach(Bind<&FrameMonitorRow::OnScoreChanged>(row.Get()));
        left += width;
    }
    row->_slots.back()->ShouldShowAllResults = true;
    row->_total = FrameMonitorTotalScoreLabel::Add(root, {box.Width - 140, 10, 130, 96}, tone);
    row->_sound = root.Add<SoundBehaviour>();
    return row;
}

void FrameMonitorRow::AddFlights(SceneObject& layer) {
    const Vector2 corner = Rectangle::On(Host())->AnchoredPosition();
    for (const auto& slot : _slots) slot->AddFlight(layer, corner + Rectangle::On(slot->Host())->AnchoredPosition());
}

void FrameMonitorRow::Show(const std::vector<FrameInfo>& frames) {
    // Frames that the list does not hold yet are shown as empty, which also clears what stood
    // there before.
    for (std::size_t i = 0; i < _slots.size(); ++i) _slots[i]->Show(i < frames.size() ? frames[i] : FrameInfo{});
    _total->Show(Total());
}

void FrameMonitorRow::ShowNew(const std::vector<FrameInfo>& frames) {
    // The order from left to right matters: a slot that receives a bonus makes the next one hold
    // its own points back longer.
    bool hasBonusBefore = false;
    for (std::size_t i = 0; i < _slots.size(); ++i)
        hasBonusBefore = _slots[i]->ShowNew(i < frames.size() ? frames[i] : FrameInfo{}, hasBonusBefore);
}

void FrameMonitorRow::OnScoreChanged() {
    // A slot takes over its new frame before the points land, so Total() can already be ahead of
    // the shown sum.
    if (!_total->IsShown(Total())) _sound->Play(SoundTypes::AddTotalScore, false);
}

int FrameMonitorRow::Total() const {
    int total = 0;
    for (const auto& slot : _slots) total += slot->Frame().FullScore();
    return total;
}

void FrameMonitorRow::Finish() {
    for (const auto& slot : _slots) slot->Finish();
    _total->Show(Total());
}

bool FrameMonitorRow::IsBusy() const {
    return std::ranges::any_of(_slots, [](const auto& slot) { return slot->IsBusy(); });
}

/// The sum waits for the last of the points.
void FrameMonitorRow::Update() {
    if (!IsBusy()) _total->CountTo(Total());
}

}    // namespace Game
