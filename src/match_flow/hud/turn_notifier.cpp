#include "match_flow/hud/turn_notifier.h"

#include <utility>

#include "engine/animation/tween.h"
#include "engine/scene/time.h"
#include "foundation/util/format.h"

using namespace Kit;

namespace Game {

Ref<TurnNotifier> TurnNotifier::Add(SceneObject& sheet) {
    const Ref<TurnNotifier> notifier = AddLayer(sheet, "TurnNotifier").Add<TurnNotifier>();
    notifier->_plate = AddPlate(notifier->Host(), {44, 800, 992, 210}, Raised(Blue, PlayRelief));
    notifier->_banner = &notifier->_plate->Host();
    notifier->_lblTurn = AddText(*notifier->_banner, {30, 34, 932, 130}, "", Letters::Huge, Blue);
    notifier->_lblTurn->SetLeastSize(40);
    notifier->_banner->SetActive(false);
    return notifier;
}

void TurnNotifier::SetupNicks(const Text& playerNick, const Text& opponentNick) {
    _playerWords = Format("{0}, your turn!", playerNick.OrEmpty());
    _opponentWords = Format("{0}’s turn", opponentNick.OrEmpty());
}

void TurnNotifier::SwitchToTurn(bool isPlayerTurn, const Callback<>& onTouchable, const Callback<>& onHidden) {
    _onTouchable = onTouchable;
    _onHidden = onHidden;
    _time = 0;
    _isUp = true;
    _lblTurn->SetText(isPlayerTurn ? _playerWords : _opponentWords);
    _plate->SetStyle(Raised(isPlayerTurn ? Blue : Pink, PlayRelief));
    _banner->SetActive(true);
    Slide(isPlayerTurn ? -1100.0f : 1100, 0);
}

void TurnNotifier::Slide(float from, float to) {
    const auto area = Rectangle::On(*_banner);
    constexpr float Left = 44, Top = -800;
    const auto slide = Engine::TweenValue<float>(
        area.Get(), [] { return 0.0f; }, [area = area.Get()](float x) { area->SetAnchoredPosition({Left + x, Top}); },
        to, 0.25f, Engine::Ease::OutCubic);
    slide->SetStart(from);
    slide->Play();
}

void TurnNotifier::Update() {
    if (!_isUp) return;
    _time += Time::FrameSeconds();
    if (_time >= TouchableDelay && _onTouchable) std::exchange(_onTouchable, {})();
    if (_time < HideDelay) return;
    _isUp = false;
    _banner->SetActive(false);
    if (_onHidden) std::exchange(_onHidden, {})();
}

}    // namespace Game
