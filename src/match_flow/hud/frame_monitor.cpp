#include "match_flow/hud/frame_monitor.h"

#include "engine/scene/time.h"
#include "match_flow/hud/lifts.h"
#include "match_flow/hud/pop.h"

using namespace Kit;
using Shared::Messages::ThrowResult;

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

// ---- A row

Ref<FrameMonitorRow> FrameMonitorRow::Add(SceneObject& parent, Box box, const Tone& tone) {
    SceneObject& root = AddPlate(parent, box, Framed(tone, 34, 4, 8))->Host();
    const Ref<FrameMonitorRow> row = root.Add<FrameMonitorRow>();
    const float cell = (box.Width - 152) / 3;
    for (std::size_t i = 0; i < row->_cells.size(); ++i) {
        const float left = 14 + static_cast<float>(i) * cell;
        AddPlate(root, {left, 14, cell - 6, 88}, Well(24));
        row->_cells[i] = AddText(root, {left, 14, cell - 6, 88}, "", Letters::Title, tone);
    }
    row->_lblTotal = AddText(root, {box.Width - 140, 10, 130, 96}, "0", Letters::Title, tone);
    row->_lblTotal->SetSize(70);
    row->_lblTotal->SetTint(WarmLetters);
    return row;
}

void FrameMonitorRow::Show(const std::vector<FrameInfo>& frames, bool isAnimated) {
    _total = 0;
    for (std::size_t i = 0; i < _cells.size(); ++i) {
        Label& cell = *_cells[i];
        const std::string words = i < frames.size() ? FrameScoreText(frames[i], i + 1 == _cells.size()) : "";
        if (i < frames.size()) _total += frames[i].FullScore();
        const bool isNew = cell.Written() != words;
        cell.SetText(words);
        if (isNew && isAnimated) PopAgain(cell.Host());
    }
    if (!isAnimated) Finish();
}

void FrameMonitorRow::Finish() {
    _shownTotal = _total;
    _lblTotal->SetText(std::to_string(_shownTotal));
}

void FrameMonitorRow::Update() {
    if (!IsCounting()) return;
    for (_waited += Time::FrameSeconds(); _waited >= INCREMENT_DELTA_TIME && IsCounting();
         _waited -= INCREMENT_DELTA_TIME)
        _shownTotal += _total > _shownTotal ? 1 : -1;
    _lblTotal->SetText(std::to_string(_shownTotal));
}

// ---- Both rows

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

void FrameMonitorScreen::SwitchForPractice(bool isPractice) {
    _opponent->Host().SetActive(!isPractice);
    _practicePlate->SetActive(isPractice);
}

void FrameMonitorScreen::Show(const Frames& infos, const Text& playerId, bool isAnimated) {
    for (const auto& entry : infos.Entries()) {
        const bool isPlayer = entry.Key == playerId;
        (isPlayer ? _player : _opponent)->Show(entry.Value, isAnimated);
    }
}

void FrameMonitorScreen::ApplyLastThrowInfos(const Frames& infos, const Text& playerId) {
    constexpr float LeastSeconds = 0.7f;    // so long one looks at the new number
    Switch(true);
    _btnSwitch->SetEnable(true);
    Show(infos, playerId, true);
    _isAnimated = true;
    _timeToEnd = LeastSeconds;
    _sound->Play(_player->IsCounting() ? SoundTypes::AddTotalScore : SoundTypes::SwitchFrameMonitor, false);
}

void FrameMonitorScreen::ForceEnd() {
    _player->Finish();
    _opponent->Finish();
    _timeToEnd = 0;
}

void FrameMonitorScreen::Update() {
    if (!_isAnimated) return;
    _timeToEnd -= Time::FrameSeconds();
    if (_timeToEnd > 0 || _player->IsCounting() || _opponent->IsCounting()) return;
    _isAnimated = false;
    OnScoreAnimationEnded.Raise();
}

// ---- When the rows are there

void FrameMonitorScreen::Unlock() {
    _btnSwitch->SetEnable(true);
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
