#include "match_flow/hud/turn_notifier.h"

#include <utility>

#include "engine/animation/tween.h"
#include "engine/scene/time.h"
#include "foundation/util/format.h"

using namespace Kit;

namespace Game {

namespace {
constexpr float Left = 44, Top = 800, Width = 992, Height = 250;
constexpr float PreviewWidth = 250, PreviewHeight = 276;
}    // namespace

Ref<TurnNotifier> TurnNotifier::Add(SceneObject& sheet) {
    const Ref<TurnNotifier> notifier = AddLayer(sheet, "TurnNotifier").Add<TurnNotifier>();
    notifier->_plate = AddPlate(notifier->Host(), {Left, Top, Width, Height}, Raised(Blue, PlayRelief));
    notifier->_banner = &notifier->_plate->Host();
    notifier->_lblTurn = AddText(*notifier->_banner, {}, "", Letters::Huge, Blue);
    notifier->_lblTurn->SetLeastSize(40);
    notifier->_pinPreview = PinMonitorScreen::Add(*notifier->_banner, {0, 0, PreviewWidth, PreviewHeight});
    notifier->_banner->SetActive(false);
    return notifier;
}

void TurnNotifier::SetupNicks(const Text& playerNick, const Text& opponentNick) {
    _playerWords = Format("{0}, your turn!", playerNick.OrEmpty());
    _opponentWords = Format("{0}’s turn", opponentNick.OrEmpty());
}

void TurnNotifier::SetupPinLayout(const Text& pinLayout) { _pinPreview->SetupPinLayout(pinLayout); }

void TurnNotifier::SwitchPinLayoutPreview(bool shouldShow) {
    _pinPreview->Host().SetActive(shouldShow);
    Arrange();
}

/// The pins lie on the side where the banner comes from last, the words have the rest.
void TurnNotifier::Arrange() {
    constexpr float Edge = 40, PinsEdge = 28;
    const bool hasPins = _pinPreview->Host().IsActiveSelf();
    const float taken = hasPins ? PreviewWidth + PinsEdge : 0;
    const auto place = [](Component& thing, Vector2 corner, Vector2 size) {
        Rectangle::On(thing.Host())->Place({0, 1}, {corner.X, -corner.Y}, size);
    };
    place(*_pinPreview, {_isPlayer ? Width - PreviewWidth - PinsEdge : PinsEdge, -20}, {PreviewWidth, PreviewHeight});
    place(*_lblTurn, {Edge + (_isPlayer ? 0 : taken), 24}, {Width - 2 * Edge - taken, Height - 60});
}

void TurnNotifier::SwitchToTurn(bool isPlayerTurn, const Callback<>& onTouchable, const Callback<>& onHidden) {
    _onTouchable = onTouchable;
    _onHidden = onHidden;
    _time = 0;
    _isUp = true;
    _isPlayer = isPlayerTurn;
    _lblTurn->SetText(isPlayerTurn ? _playerWords : _opponentWords);
    _plate->SetStyle(Raised(isPlayerTurn ? Blue : Pink, PlayRelief));
    Arrange();
    _banner->SetActive(true);
    Slide(isPlayerTurn ? -1100.0f : 1100, 0);
}

void TurnNotifier::Slide(float from, float to) {
    const auto area = Rectangle::On(*_banner);
    const auto slide = Engine::TweenValue<float>(
        area.Get(), [] { return 0.0f; },
        [area = area.Get()](float x) {
            area->SetAnchoredPosition({Left + x, -Top});
        },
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
