/*
 * Shows the score of both sides and reports when a newly counted throw has been seen. Plain
 * setting writes the scores at once, while applying the last throw brings the rows back, lets them
 * play their new points and leaves Update to raise OnScoreAnimationEnded. Switch moves the rows
 * and whatever lies below them through their Lifts. Lock and Unlock work around the player's own
 * choice of shown or hidden, which is kept in between.
 */
#include "match_flow/hud/frame_monitor.h"

#include "engine/scene/time.h"
#include "match_flow/hud/lifts.h"

using namespace Kit;

namespace Game {

Ref<FrameMonitorScreen> FrameMonitorScreen::Add(SceneObject& sheet) {
    SceneObject& root = AddLayer(sheet, "FrameMonitor");
    const Ref<FrameMonitorScreen> monitor = root.Add<FrameMonitorScreen>();
    SceneObject& rows = AddLayer(root, "Rows");
    monitor->_player = FrameMonitorRow::Add(rows, {24, 218, 460, 116}, Lagoon);
    monitor->_opponent = FrameMonitorRow::Add(rows, {596, 218, 460, 116}, Wine);
    SceneObject& practice = AddPlate(rows, {596, 218, 460, 116}, Framed(Night, 34, 4, 8))->Host();
    AddText(practice, {20, 14, 420, 88}, "PRACTICE", Letters::Head, Night);
    practice.SetActive(false);
    monitor->_practicePlate = &practice;
    monitor->AddBelow(rows);
    // Find succeeds because AddBelow has just added the Lifts. The rows fade while they rise;
    // objects added later keep the default and just move.
    rows.Find<Lifts>()->FadesAbove = true;
    monitor->_btnSwitch = AddSignButton(root, {498, 234, 84, 84}, Violet, "");
    monitor->_switchSign = AddPicture(monitor->_btnSwitch->Face->Host(), {18, 14, 48, 48}, "UI/Icons/arrow_up");
    monitor->_btnSwitch->Command().OnClick().Attach(Bind<&FrameMonitorScreen::OnSwitchPressed>(monitor.Get()));
    monitor->_sound = root.Add<SoundBehaviour>();
    return monitor;
}

void FrameMonitorScreen::AddBelow(SceneObject& object) {
    object.Add<Lifts>();
    _moved.push_back(&object);
}

void FrameMonitorScreen::SwitchPracticePlate(bool isPractice) {
    _opponent->Host().SetActive(!isPractice);
    _practicePlate->SetActive(isPractice);
}

void FrameMonitorScreen::AddFlights(SceneObject& sheet) { _player->AddFlights(AddLayer(sheet, "Points")); }

void FrameMonitorScreen::SetThrowInfos(const Frames& infos, const Text& playerId) {
    // Any key other than playerId goes to the opponent's row.
    for (const auto& entry : infos.OrEmpty()) (entry.Key == playerId ? _player : _opponent)->Show(entry.Value);
}

void FrameMonitorScreen::ApplyLastThrowInfos(const Frames& infos, const Text& playerId) {
    constexpr float LeastSeconds = 0.35f;    // the new number stays while followers are counted
    Switch(true);
    _btnSwitch->SetEnable(true);
    for (const auto& entry : infos.OrEmpty()) (entry.Key == playerId ? _player : _opponent)->ShowNew(entry.Value);
    _isAnimated = true;
    _timeToEnd = LeastSeconds;
    _sound->Play(SoundTypes::SwitchFrameMonitor, false);
}

// Raises nothing itself: with no time left and no flight under way, the next Update raises the
// event.
void FrameMonitorScreen::ForceEnd() {
    _player->Finish();
    _opponent->Finish();
    _timeToEnd = 0;
}

void FrameMonitorScreen::Update() {
    if (!_isAnimated) return;
    _timeToEnd -= Time::FrameSeconds();
    // Busy means points in flight, so a sum may still be counting when the event is raised.
    if (_timeToEnd > 0 || _player->IsBusy() || _opponent->IsBusy()) return;
    _isAnimated = false;
    OnScoreAnimationEnded.Raise();
}

// ---- When the rows are there

void FrameMonitorScreen::Unlock() {
    _btnSwitch->SetEnable(true);
    // Returns to the player's last choice, since neither Lock nor a newly applied throw changes
    // _isWanted.
    Switch(_isWanted);
}

void FrameMonitorScreen::Lock() {
    _btnSwitch->SetEnable(false);
    Switch(false);
}

void FrameMonitorScreen::OnSwitchPressed(UISystem::UIButton&) {
    if (_isAnimated) return ForceEnd();    // who has seen enough goes on
    _isWanted = !_isWanted;
    _sound->Play(SoundTypes::SwitchFrameMonitor, false);
    Switch(_isWanted);
}

void FrameMonitorScreen::Switch(bool isShown) {
    for (const auto& moved : _moved) moved->Find<Lifts>()->SwitchTo(!isShown);
    _switchSign->SetSource(PictureAt(isShown ? "UI/Icons/arrow_up" : "UI/Icons/arrow_down"));
}

}    // namespace Game
