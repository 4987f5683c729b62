/*
 * Covers the lane with an unseen button while the opponent throws and answers a tap with a notice,
 * a sound and a vibration. Activate switches the cover on or off, a tap shows the notice, and
 * Update hides it again when its time is over.
 */
#include "match_flow/hud/opponent_turn_notice.h"

#include "engine/scene/time.h"
#include "foundation/sound/sound_behaviour.h"
#include "gameplay/input/vibration.h"
#include "match_flow/hud/pop.h"
#include "ui/kit/bare_button.h"

using namespace Kit;

namespace Game {

Ref<OpponentTurnController> OpponentTurnController::Add(SceneObject& root) {
    const Ref<OpponentTurnController> notice = AddLayer(root, "OpponentTurn").Add<OpponentTurnController>();
    SceneObject& lane = AddLayer(notice->Host(), "Lane");
    lane.Add<Touchable>();
    AddBareButton(lane)->Command().OnClick().Attach(Bind<&OpponentTurnController::OnLaneTapped>(notice.Get()));
    // Takes the sound component that is already there, if any, instead of adding a second one.
    lane.GetOrAdd<SoundBehaviour>()->DefaultSoundType = SoundTypes::OpponentTurnWarning;
    notice->_lane = &lane;
    SceneObject& sheet = AddSheet(notice->Host(), Edge::Middle);
    notice->_notice = &AddPlate(sheet, {190, 1180, 700, 150}, Raised(Pink, PlayRelief))->Host();
    AddText(*notice->_notice, {30, 8, 640, 120}, "WAIT YOUR TURN!", Letters::Title, Pink);
    notice->_notice->SetActive(false);
    // Has to come last, since it reaches for both the lane and the notice.
    notice->Activate(false);
    return notice;
}

void OpponentTurnController::Activate(bool isActive) {
    _lane->SetActive(isActive);
    // Either way the notice goes, so none is left over from an earlier turn.
    _notice->SetActive(false);
    _timeLeft = 0;
}

void OpponentTurnController::OnLaneTapped(UISystem::UIButton&) {
    constexpr float Seconds = 1.1f;
    _notice->SetActive(true);
    PopAgain(*_notice);
    // Another tap starts the full time again instead of adding to it.
    _timeLeft = Seconds;
    Vibration::Taptic(Vibration::PresetType::Failure);
}

void OpponentTurnController::Update() {
    if (_timeLeft <= 0) return;
    _timeLeft -= Time::FrameSeconds();
    if (_timeLeft <= 0) _notice->SetActive(false);
}

}    // namespace Game
