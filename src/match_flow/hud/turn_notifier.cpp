/*
 * Slides a banner in, holds it and slides it out again, all on one clock. SwitchToTurn sets the
 * words, colours, layout and callbacks and starts the clock at 0; Update advances it, places the
 * banner by it, and calls first the touch callback and later the hidden one. SetupNicks has to
 * come before the first turn, or the banner has no words.
 */
#include "match_flow/hud/turn_notifier.h"

#include <algorithm>
#include <utility>

#include "engine/animation/tween.h"
#include "engine/scene/time.h"
#include "foundation/util/format.h"

using namespace Kit;

namespace Game {

namespace {
constexpr float Left = 44, Top = 800, Width = 992, Height = 250;
constexpr float PreviewWidth = 250, PreviewHeight = 276;
constexpr float SlideSeconds = 0.25f;

/// How far from its place the banner is seen: it comes a little too far, and goes back the same way.
float DistanceAt(float seconds) {
    constexpr float Way = 1100, TooFar = 20, Landed = 0.75f;
    // Counts down to the end at 1.25 s, so taking the smaller of the two times mirrors the way in:
    // 0.1 s and 1.15 s both give a share of 0.4.
    const float left = TurnNotifier::HideDelay + SlideSeconds - seconds;
    const float share = Engine::Clamp01(std::min(seconds, left) / SlideSeconds);
    // Both branches give -20 at a share of 0.75, so the banner does not jump where they meet.
    return share < Landed ? Engine::Mix(Way, -TooFar, Engine::Eased(Engine::Ease::OutCubic, share / Landed))
                          : Engine::Mix(-TooFar, 0, (share - Landed) / (1 - Landed));
}
}    // namespace

Ref<TurnNotifier> TurnNotifier::Add(SceneObject& sheet) {
    const Ref<TurnNotifier> notifier = AddLayer(sheet, "TurnNotifier").Add<TurnNotifier>();
    notifier->_plate = AddPlate(notifier->Host(), {Left, Top, Width, Height}, Raised(Blue, PlayRelief));
    notifier->_banner = &notifier->_plate->Host();
    notifier->_lblTurn = AddText(*notifier->_banner, {}, "", Letters::Huge, Blue);
    notifier->_lblTurn->SetLeastSize(40);
    notifier->_pinPreview = PinMonitorScreen::Add(*notifier->_banner, {0, 0, PreviewWidth, PreviewHeight});
    notifier->_slide = notifier->_banner->Add<Engine::Appearance>();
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
    // With pins the words get 992 - 80 - 278 = 634 units, starting at 40 on the player's turn and
    // at 318 on the opponent's.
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
    const Tone& tone = isPlayerTurn ? Blue : Pink;
    _plate->SetStyle(Raised(tone, PlayRelief));
    _lblTurn->SetOutlineColor(tone.Outline);
    // Needs _isPlayer from above, since the side of the pins depends on it.
    Arrange();
    _banner->SetActive(true);
    ShowSlide();
}

void TurnNotifier::ShowSlide() { _slide->Shift.X = DistanceAt(_time) * (_isPlayer ? -1.0f : 1); }

void TurnNotifier::Update() {
    if (!_isUp) return;
    _time += Time::FrameSeconds();
    ShowSlide();
    // Emptied before the call, so a callback that starts another turn can store new callbacks
    // without losing them.
    if (_time >= TouchableDelay && _onTouchable) std::exchange(_onTouchable, {})();
    if (_time < HideDelay + SlideSeconds) return;
    // Cleared before the callback, so a turn started from there keeps its banner.
    _isUp = false;
    _banner->SetActive(false);
    if (_onHidden) std::exchange(_onHidden, {})();
}

}    // namespace Game
