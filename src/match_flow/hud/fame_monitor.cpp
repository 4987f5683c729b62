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

    SceneObject& earned = AddPlate(root, {70, 1340, 940, 220}, Raised(Pink, PlayRelief))->Host();
    AddPicture(earned, {36, 14, 180, 180}, "UI/Icons/heart");
    module->_lblEarned = AddText(earned, {226, 40, 690, 130}, "", Letters::Huge, Pink);
    module->_lblEarned->SetLeastSize(48);
    earned.SetActive(false);
    module->_earned = &earned;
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

Routine GameplayFamePointModule::ShowEarned(std::vector<Earned> earned, Callback<> onEnded) {
    constexpr float SecondsEach = 0.55f, LastSeconds = 0.4f;
    for (const Earned& reason : earned) {
        _earned->SetActive(true);
        _lblEarned->SetText(reason.DescriptionText);
        PopAgain(_lblEarned->Host());
        _sound->Play(SoundTypes::FPIncrement, false);
        SetFame(_fame + reason.FPValue);
        co_await Seconds(SecondsEach);
    }
    co_await Seconds(LastSeconds);
    _earned->SetActive(false);
    onEnded();
}

}    // namespace Game
