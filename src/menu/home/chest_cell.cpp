/*
 * Draws one won chest in its slot and counts its unlock time down by the clock. Setup stores the
 * contents and passes on to SwitchState, which picks the look of the slot and the buttons that
 * show. While the state is InProgress, Update rewrites the time when its seconds change and raises
 * OnChestTimerEnded at zero. Taps leave through OnChestClicked, and the listener decides what they
 * do. Setting _shownSeconds to -1 makes the next Update write again.
 */
#include "menu/home/chest_cell.h"

#include "foundation/util/time_helper.h"
#include "foundation/util/ui_utils.h"
#include "model/economy/placements.h"
#include "ui/kit/bare_button.h"
#include "ui/meta_shell/frame/countdown.h"

using namespace Kit;

namespace UISystem {

// SwitchState comes last, since it uses _slot and both buttons. The start button leaves 16 units
// free on each side: in a box 200 wide it is 168 wide.
Ref<ChestMMCell> ChestMMCell::Add(SceneObject& parent, Box box) {
    const Ref<ChestSlot> slot = ChestSlot::Add(parent, box);
    const Ref<ChestMMCell> cell = slot->Host().Add<ChestMMCell>();
    cell->_slot = slot;
    SceneObject& all = AddLayer(slot->Host(), "All");
    all.Add<Touchable>();
    cell->_btnAll = AddBareButton(all);
    ShrinkWhenPressed(slot->Host(), cell->_btnAll.Lock());
    all.SetSiblingIndex(0);
    cell->_btnStart = AddButton(slot->Host(), {16, box.Height - 100, box.Width - 32, 80}, Green, "UNLOCK");
    cell->SwitchState(ChestStatesMM::Empty);
    return cell;
}

void ChestMMCell::OnActivated() {
    if (!_slot) return;
    // The five buttons raise the same event, so a listener goes by the state of the cell and not
    // by the button that was hit. The casts give the braced list one element type.
    for (UIButton* button :
         {_btnAll.Get(), _btnStart.Get(), static_cast<UIButton*>(_slot->BtnHurry.Get()),
          static_cast<UIButton*>(_slot->BtnWatchAd.Get()), static_cast<UIButton*>(_slot->BtnOpen.Get())})
        button->Command().OnClick().Attach(Bind<&ChestMMCell::HandleClick>(this));
}

void ChestMMCell::HandleClick(UIButton&) { OnChestClicked.Raise(*this); }

// The contents go in first, because SwitchState reads the chest, the picture and CanSpeedUp from
// them.
void ChestMMCell::Setup(Contents contents, ChestStatesMM state) {
    _contents = std::move(contents);
    SwitchState(state);
}

void ChestMMCell::SwitchState(ChestStatesMM state) {
    if (state == ChestStatesMM::None) return;
    _state = state;
    _shownSeconds = -1;
    const std::string origin =
        _contents.Chest ? Format(Game::Vocabulary::ROOM_NUMBER_FORMAT, _contents.Chest->RoomId) : "";
    const ChestSlot::Chest chest{_contents.Picture, origin};
    const bool isWaiting = state == ChestStatesMM::ReadyToStart || state == ChestStatesMM::Locked;
    if (state == ChestStatesMM::Empty) _slot->ShowEmpty();
    if (state == ChestStatesMM::ReadyToOpen) _slot->ShowReady(chest);
    if (isWaiting) _slot->ShowLocked(chest, DurationText(_contents.Chest->UnlockTimeInSeconds));
    if (state == ChestStatesMM::InProgress) ShowTimeLeft(_shownSeconds = SecondsLeft());

    // An empty slot takes no tap, and a running one only if it may be sped up.
    const bool canTap = state != ChestStatesMM::Empty && (state != ChestStatesMM::InProgress || _contents.CanSpeedUp);
    _btnAll->Host().SetActive(canTap);
    _btnStart->Host().SetActive(state == ChestStatesMM::ReadyToStart);
    _slot->BtnHurry->Host().SetActive(_contents.CanSpeedUp);
}

void ChestMMCell::SetAdPlacement(const Ref<Placement>& placement) {
    _adPlacement = placement;
    _shownSeconds = -1;
}

void ChestMMCell::Update() {
    if (_state != ChestStatesMM::InProgress || !_contents.Chest) return;
    const std::int64_t left = SecondsLeft();
    if (left == _shownSeconds) return;
    _shownSeconds = left;
    ShowTimeLeft(left);
    if (left <= 0) OnChestTimerEnded.Raise(*this);
}

// The chest must be set. An OpenDate of 1000 with the clock at 940 gives 60; without a date the
// result is the full unlock time, so the shown time stands still.
std::int64_t ChestMMCell::SecondsLeft() const {
    const auto openDate = _contents.Chest->OpenDate();    // not before the server has answered
    return openDate ? std::int64_t(*openDate) - TimeHelper::UnixNow() : _contents.Chest->UnlockTimeInSeconds;
}

void ChestMMCell::ShowTimeLeft(std::int64_t seconds) {
    const std::string origin = Format(Game::Vocabulary::ROOM_NUMBER_FORMAT, _contents.Chest->RoomId);
    const std::string price =
        UIUtils::KiloFormatWithoutSpace(float(_contents.Chest->GetUnlockPrice(TimeHelper::UnixNow())));
    _slot->ShowOpening({_contents.Picture, origin}, CountdownText(std::max<std::int64_t>(seconds, 0)), price);
    // Whole minutes count: with UnskippableMinutes at 5, 300 seconds give 5 and pass, while 299
    // give 4 and hide the button.
    const bool isSkippable = seconds / 60 >= _contents.UnskippableMinutes;
    _slot->BtnWatchAd->Host().SetActive(isSkippable && _contents.CanSpeedUp && _adPlacement &&
                                        _adPlacement->HasShowsLeft());
}

}    // namespace UISystem
