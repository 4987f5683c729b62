#include "match_flow/hud/fame_monitor.h"

#include <algorithm>

#include "foundation/util/format.h"
#include "match_flow/hud/pop.h"

using namespace Kit;

namespace Game {

Ref<GameplayFamePointModule> GameplayFamePointModule::Add(SceneObject& sheet) {
    const Ref<GameplayFamePointModule> module = AddLayer(sheet, "Fame").Add<GameplayFamePointModule>();
    SceneObject& root = module->Host();
    SceneObject& panel = AddPlate(root, {24, 362, 460, 116}, Framed(Plum, 34, 4, 8))->Host();
    module->_bar = AddBar(panel, {106, 30, 330, 56}, Pink);
    AddPicture(panel, {6, 4, 108, 108}, "UI/Icons/heart");
    module->_panel = &panel;

    for (std::size_t i = 0; i < module->_lines.size(); ++i) {
        const float top = 1300 + static_cast<float>(i) * 112;    // below the pins
        SceneObject& plate = AddPlate(root, {210, top, 660, 104}, Raised(Pink, CardRelief))->Host();
        AddPicture(plate, {14, 4, 92, 92}, "UI/Icons/heart");
        const Ref<Label> words = AddText(plate, {112, 10, 530, 80}, "", Letters::Title, Pink);
        words->SetLeastSize(32);
        plate.SetActive(false);
        module->_lines[i] = words;
    }
    module->_sound = root.Add<SoundBehaviour>();
    return module;
}

void GameplayFamePointModule::Setup(std::int32_t mostFamePoints, bool isShown) {
    _most = std::max(mostFamePoints, 1);
    _isShown = isShown;
    _panel->SetActive(isShown);
    SetFame(0);
}

void GameplayFamePointModule::SetFame(std::int32_t famePoints) {
    _fame = famePoints;
    _bar->SetProgress(std::clamp(static_cast<float>(famePoints) / static_cast<float>(_most), 0.0f, 1.0f));
    _bar->SetProgressTitle(Format("{0} / {1}", famePoints, _most));
}

void GameplayFamePointModule::ShowFP(const FamepointsModule::ThrowFP& earned, const Callback<>& onEnded) {
    std::vector<Earned> reasons;
    for (const auto& entry : earned.OrEmpty()) reasons.push_back(entry.Value);
    if (!_isShown || reasons.empty()) return onEnded();
    StartRoutine(ShowEarned(std::move(reasons), onEnded));
}

/// Line by line, and all of them stay until the last can be read.
Routine GameplayFamePointModule::ShowEarned(std::vector<Earned> earned, Callback<> onEnded) {
    constexpr float SecondsApart = 0.3f, LastSeconds = 0.7f;
    for (std::size_t i = 0; i < earned.size(); ++i) {
        if (i > 0) co_await Seconds(SecondsApart);
        Label& line = *_lines[i % _lines.size()];
        SceneObject& plate = *line.Host().Parent();
        line.SetText(earned[i].DescriptionText);
        plate.SetActive(true);
        PopAgain(plate);
        const bool isResult = i + 1 == earned.size();    // all the others were for the way there
        _sound->Play(!isResult               ? SoundTypes::FPIncrement
                     : earned[i].FPValue > 0 ? SoundTypes::FPFinalizeSuccess
                                             : SoundTypes::FPFinalizeFail,
                     false);
        SetFame(_fame + earned[i].FPValue);
    }
    co_await Seconds(LastSeconds);
    for (const Handle<Label>& line : _lines) line->Host().Parent()->SetActive(false);
    onEnded();
}

}    // namespace Game
