/*
 * Shows the points won in a match as a bar and lists, after a throw, what points were earned for.
 * Add builds the panel and the hidden plates for the reasons, and Setup sets the maximum. ShowFP
 * starts a routine that shows the reasons in turn and raises the pending bar; the sum goes into
 * _fame only after the last of them. SetCurrentFP stops that routine and sets the count from
 * outside.
 */
#include "match_flow/hud/fame_monitor.h"

#include <algorithm>

#include "foundation/util/format.h"
#include "match_flow/hud/pop.h"

using namespace Kit;

namespace Game {

Ref<GameplayFamePointModule> GameplayFamePointModule::Add(SceneObject& sheet, SceneObject& reasons) {
    const Ref<GameplayFamePointModule> module = AddLayer(sheet, "Fame").Add<GameplayFamePointModule>();
    SceneObject& root = module->Host();
    SceneObject& panel = AddPlate(root, {24, 362, 460, 116}, Framed(Plum, 34, 4, 8))->Host();
    module->_pendingBar = AddBar(panel, {106, 30, 330, 56}, Gold);
    module->_bar = AddBar(panel, {106, 30, 330, 56}, Pink);
    // Both bars have the same place, so the back of this one has to be off, or it would cover the
    // pending share.
    module->_bar->ImgBack->SetEnabled(false);
    AddPicture(panel, {6, 4, 108, 108}, "UI/Icons/heart");
    module->_panel = &panel;

    SceneObject& table = AddLayer(reasons, "Reasons");
    module->_table = &table;
    for (std::size_t i = 0; i < module->_lines.size(); ++i) {
        const float left = i % 2 == 0 ? 24 : 548, top = 1630 + static_cast<float>(i / 2) * 118;    // two to a row
        SceneObject& plate = AddPlate(table, {left, top, 508, 92}, Raised(Pink, CardRelief))->Host();
        AddPicture(plate, {16, 4, 80, 80}, "UI/Icons/heart");
        const Ref<Label> words = AddText(plate, {104, 4, 390, 76}, "", Letters::Title, Pink);
        words->SetLeastSize(32);
        plate.SetActive(false);
        module->_lines[i] = words;
    }
    module->_fans = &AddArea(reasons, {290, 560, 500, 80}, "Fans");    // as the view of the pins has them
    module->_sound = root.Add<SoundBehaviour>();
    return module;
}

void GameplayFamePointModule::Setup(std::int32_t mostFamePoints, bool isShown) {
    // At least 1, because ShareOf divides by it.
    _most = std::max(mostFamePoints, 1);
    _isShown = isShown;
    _panel->SetActive(isShown);
    SetFame(0);
}

float GameplayFamePointModule::ShareOf(std::int32_t famePoints) const {
    return std::clamp(static_cast<float>(famePoints) / static_cast<float>(_most), 0.0f, 1.0f);
}

void GameplayFamePointModule::SetCurrentFP(std::int32_t famePoints) {
    // Stopped first, or the routine could go on and add its pending points to the count set here.
    _telling.Stop();
    HideReasons();
    SetFame(famePoints);
}

void GameplayFamePointModule::HideReasons() {
    for (const Handle<Label>& shown : _lines) shown->Host().Parent()->SetActive(false);
}

void GameplayFamePointModule::SetFame(std::int32_t famePoints) {
    _fame = famePoints;
    _bar->SetProgress(ShareOf(famePoints));
    // Brings the pending bar level with the other and also writes the title, which is why SetFame
    // does not.
    SetPending(0);
}

void GameplayFamePointModule::SetPending(std::int32_t famePoints) {
    // With 40 won, 10 pending and 200 at most, this bar stands at 0.25 and the other at 0.2, so
    // the 10 show as a strip; the title reads 50 / 200.
    _pendingBar->SetProgress(ShareOf(_fame + famePoints));
    _bar->SetProgressTitle(Format("{0} / {1}", _fame + famePoints, _most));
}

void GameplayFamePointModule::ShowFP(const FamepointsModule::ThrowFP& earned, const Callback<>& onEnded) {
    if (!_isShown || earned.IsBlank()) return onEnded();
    // ShowEarned takes its arguments by value, since it runs on over later frames, when what the
    // references point to may be gone.
    _telling = StartRoutine(ShowEarned(earned, onEnded));
}

/// Line by line, the result last, and all of them stay until they can be read or the next turn begins. Only the result
/// makes the points the player's own; a miss takes them back.
Routine GameplayFamePointModule::ShowEarned(FamepointsModule::ThrowFP earned, Callback<> onEnded) {
    using enum Constants::FamePointsValuesTypes;
    constexpr float SecondsApart = 0.2f, LastSeconds = 0.9f;
    co_await NextFrame();    // the end of the throw closes the table
    SwitchTable(true);
    std::int32_t pending = 0;
    auto line = _lines.begin();
    for (const auto kind : EnumValues<FamepointsModule::Kind>()) {
        const auto* reason = earned.Find(kind);
        // Kinds that were not earned take up neither a line nor waiting time.
        if (!reason || line == _lines.end()) continue;
        if (line != _lines.begin()) co_await Seconds(SecondsApart);
        const bool isWon = kind == ThrowResultSuccess, isLost = kind == ThrowResultFail;
        Label& words = **line++;
        SceneObject& plate = *words.Host().Parent();
        const Tone& tone = isLost ? Grey : Pink;
        words.SetText(reason->DescriptionText);
        words.SetOutlineColor(tone.Outline);
        plate.Find<Plate>()->SetStyle(Raised(tone, CardRelief));
        plate.SetActive(true);
        PopAgain(plate);
        _sound->Play(isWon    ? SoundTypes::FPFinalizeSuccess
                     : isLost ? SoundTypes::FPFinalizeFail
                              : SoundTypes::FPIncrement,
                     false);
        // A fail drops all that was gathered: 5 and 3 make 8, then a fail makes 0, and SetFame
        // below leaves the count unchanged.
        pending = isLost ? 0 : pending + reason->FPValue;
        SetPending(pending);
    }
    if (pending > 0) FlyTo(*_fans, *_panel, "UI/Icons/heart", 5);
    SetFame(_fame + pending);
    // Called before the last wait, so the caller can go on while the lines are still on the
    // screen.
    onEnded();
    co_await Seconds(LastSeconds);
    HideReasons();
}

}    // namespace Game
