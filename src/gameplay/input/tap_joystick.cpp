/*
 * Turns touches, taps and long presses into a stick's state, its look and calls to its handler.
 * The gestures added in Init call the OnTouch methods, which work out power and direction and pass
 * a wanted state to Enter; there the blocking flags may overrule it before the stick is drawn and
 * placed. A non-zero _state turns new touches away, and _canUpdateHandler silences the handler.
 * Init has to come before any touch, since Enter reads the config.
 */
#include "gameplay/input/tap_joystick.h"

#include <algorithm>
#include <cmath>

namespace Client::Control {
namespace {

using State = InternalJoystickState;

/// What is shown in a state that has no look of its own.
std::vector<State> Fallbacks(State state) {
    switch (state) {
        case State::LongPresses:
        case State::Moved:
        case State::CanCancel:
            return {state, State::Pressed, State::Idle};
        case State::Locked:
            return {state, State::Disabled, State::Idle};
        default:
            return {state, State::Idle};
    }
}

// Walks the fallbacks outside and the looks inside, so the nearer state wins wherever it stands in
// the list: with looks for Idle and Pressed, Moved finds Pressed. With no match the look has no
// sprites and its images are hidden.
template <class Look>
Look LookFor(State state, const std::vector<Look>& looks) {
    for (const State tried : Fallbacks(state))
        for (const Look& look : looks)
            if (look.State == tried) return look;
    return {};
}

void Show(const Handle<Image>& image, const Ref<Engine::Sprite>& sprite, Color tint, float scale) {
    if (!image) return;
    image->Host().SetActive(static_cast<bool>(sprite));
    image->SetSource(sprite);
    image->SetTint(tint);
    image->Host().SetLocalScale(scale);
}

void MoveTo(const Handle<Image>& image, Vector2 place) {
    if (image) image->Area().SetAnchoredPosition(place);
}

bool IsTouched(State state) {
    return state == State::Pressed || state == State::LongPresses || state == State::Moved || state == State::CanCancel;
}

}    // namespace

// ---- The cancel zone

bool JoystickCancelZone::TryReserveZone(TapJoystick& joystick) {
    // A joystick holds at most one place, however often it asks; with ReserveCount 1 a second
    // joystick is refused until the first lets go.
    if (std::find(_holders.begin(), _holders.end(), Handle<TapJoystick>(&joystick)) != _holders.end()) return true;
    if (static_cast<int>(_holders.size()) >= ReserveCount) return false;
    _holders.push_back(&joystick);
    ShowImage(true);
    return true;
}

void JoystickCancelZone::ReleaseZone(TapJoystick& joystick) {
    std::erase(_holders, Handle<TapJoystick>(&joystick));
    if (!_holders.empty()) return;
    ShowImage(false);
    // Forgotten with the last holder, so that the next one's circle is measured about its own
    // centre.
    _holderCenter.reset();
}

bool JoystickCancelZone::Contains(Vector2 position) {
    if (_holders.empty()) return false;
    if (ZoneType == CancelZoneType::Square) {
        const Ref<Engine::Rectangle> area = Host().Find<Engine::Rectangle>();
        Vector2 local;
        return area && Engine::ScreenToLocal(*area, position, nullptr, local) && area->Area().Contains(local);
    }
    // Measured at the first question and kept until the zone is empty. With a radius of 450, a
    // finger 500 pixels away is in the zone, one at exactly 450 is not.
    if (!_holderCenter) _holderCenter = _holders.front()->ScreenCenter();
    return (position - *_holderCenter).Length() > CircleZoneRadius;
}

void JoystickCancelZone::ShowImage(bool isShown) {
    if (ZoneType == CancelZoneType::Square && ZoneImage) ZoneImage->SetActive(isShown);
}

// ---- The joystick: set-up

void TapJoystick::Init(Component* handler, int id, Ref<JoystickConfig> config, Ref<Engine::Sprite> icon) {
    _handler = handler;
    _id = id;
    _config = std::move(config);
    if (Icon && icon) Icon->SetSource(icon);
    if (Blocker) Blocker->Host().SetActive(false);

    const float nubWidth = _config->MovedNub && Nub ? Nub->Area().Width() : 0;
    // A back 200 wide and a moving nub 40 wide leave 100 - 40 = 60. The floor of 1 matters because
    // Pull divides by this.
    _joystickMaxMoveRadius = std::max(1.0f, Back->Area().Width() / 2 - nubWidth);
    if (Guide && Guide->Area().Width() > 0)
        Guide->Area().SetPivot({-_config->GuideOffset / Guide->Area().Width(), 0.5f});
    AddGestures();
    _canUpdateHandler = _state == 0;
    Enter(State::Idle);
}

void TapJoystick::AddGestures() {
    GestureController->RemoveGesturesForHandler(this);
    if (_config->TapTime >= 0) {
        const float failRadius = _config->DeathZoneRadius > 0 ? _config->DeathZoneRadius : 16;
        GestureController->AddGesture(Make<TapGesture>(this, _config->TapTime, failRadius));
    }
    if (_config->LongPressTime >= 0)
        GestureController->AddGesture(Make<LongPressGesture>(this, _config->LongPressTime));
    GestureController->AddGesture(Make<MetaGesture>(this));
}

void TapJoystick::Show() {
    Host().SetActive(true);
    ResetJoystick();
}

Vector2 TapJoystick::ScreenCenter() const { return Back->Area().WorldCenter().XY(); }

// Every call to the handler goes through here, and callers test for null: the handler may be
// muted, or its component may not implement the interface.
ITapJoystickHandler* TapJoystick::Told() const {
    return _canUpdateHandler ? dynamic_cast<ITapJoystickHandler*>(_handler.Get()) : nullptr;
}

// ---- States

InternalJoystickState TapJoystick::Effective(State wanted) const {
    // The order is a ranking: Inactive and OnCooldown together (1 + 4 = 5) show as Disabled, and
    // the wanted state counts only when no flag is set.
    if (Has(JoystickState::OnCooldown) || Has(JoystickState::Blocked) || Has(JoystickState::Disabled))
        return State::Disabled;
    if (Has(JoystickState::Inactive)) return State::Inactive;
    return Has(JoystickState::Locked) ? State::Locked : wanted;
}

void TapJoystick::Enter(State wanted) {
    _internalState = Effective(wanted);
    ShowLooks();

    switch (_internalState) {
        case State::Pressed:
            // Taken at the press, because Contains answers false while nobody holds the zone.
            if (CancelZone && _state == 0) CancelZone->TryReserveZone(*this);
            PlaceStick(_joystickStartPosition);
            MoveTo(Button, _joystickStartPosition);
            return;
        case State::LongPresses:
            // Holds until Idle is entered, which puts the normal radius back.
            _deathZoneRadius = _config->LongPressDeathZoneRadius;
            return;
        case State::Moved:
        case State::CanCancel:
            if (_config->MovedNub)
                MoveTo(Nub, _joystickStartPosition + _joystickDirection * _joystickPower * _joystickMaxMoveRadius);
            if (Guide)
                Guide->Host().SetLocalAngles(
                    {0, 0, std::atan2(_joystickDirection.Y, _joystickDirection.X) * Engine::RadiansToDegrees});
            return;
        case State::Idle:
            _deathZoneRadius = _config->DeathZoneRadius;
            _slimeSpeed = 0;
            MoveTo(Button, {});
            [[fallthrough]];
        default:
            _joystickStartPosition = {};
            PlaceStick({});
            _isInDeathZone = true;
            if (CancelZone) CancelZone->ReleaseZone(*this);
    }
}

void TapJoystick::ShowLooks() {
    const ButtonState button = LookFor(_internalState, _config->ButtonStates);
    Control::Show(Button, button.Image, button.Tint, button.Scale);
    if (Icon) {
        Icon->SetTint(button.IconColor);
        Icon->Host().SetLocalScale(button.IconScale);
    }
    if (!UseJoystick()) return;
    const VisualState stick = LookFor(_internalState, _config->JoystickStates);
    Control::Show(Nub, stick.Nub, stick.Tint, stick.Scale);
    Control::Show(Guide, stick.Guide, stick.Tint, stick.Scale);
    Control::Show(Back, stick.Back, stick.Tint, stick.Scale);
}

void TapJoystick::PlaceStick(Vector2 place) {
    MoveTo(Nub, place);
    MoveTo(Guide, place);
}

void TapJoystick::AddState(JoystickState state) {
    // Has to be read first: Enter replaces _internalState with a blocked one, and then nothing
    // would show that a cancel is due.
    const bool wasTouched = IsTouched(_internalState);
    _state |= static_cast<int>(state);
    if (Blocker) Blocker->Host().SetActive(Has(JoystickState::Blocked));
    Enter(_internalState);
    if (wasTouched) TellCancel();
    const bool isFingerKept = (state == JoystickState::OnCooldown && _config->ActiveWhileDisabled) ||
                              (state == JoystickState::Blocked && _config->ActiveWhileLocked);
    // Comes after TellCancel, so the handler hears of the cancelling once. A kept finger leaves
    // _isTouchInProgress set, on which RemoveState relies.
    if (!isFingerKept) GestureController->ResetGestures(this);
    _canUpdateHandler = false;
}

void TapJoystick::RemoveState(JoystickState state) {
    if (!Has(state)) return;
    _state &= ~static_cast<int>(state);
    if (Blocker) Blocker->Host().SetActive(Has(JoystickState::Blocked));
    if (_state != 0) return Enter(_internalState);

    _canUpdateHandler = true;
    if (!_isTouchInProgress) return Enter(State::Idle);
    // The finger outlasted the block. Entering the blocked state gave the zone back and Moved does
    // not reserve it, so that is done here. The finger must leave the dead zone anew before OnMove
    // is told.
    if (CancelZone) CancelZone->TryReserveZone(*this);
    Enter(State::Moved);
}

void TapJoystick::ResetJoystick() {
    if (!_config) return;
    if (IsTouched(_internalState)) TellCancel();
    GestureController->ResetGestures(this);
    _state = 0;
    _canUpdateHandler = true;
    if (Blocker) Blocker->Host().SetActive(false);
    Enter(State::Idle);
}

void TapJoystick::TellCancel() {
    if (auto* handler = Told()) handler->OnCancel(_id);
    _canUpdateHandler = false;    // the gestures' own cancelling tells nothing new
}

// ---- Touches

void TapJoystick::OnTouchBegan(Vector2 position, const Ref<InterfaceCamera>& camera) {
    // A touch that begins while blocked is ignored to its end, even if the block is lifted
    // meanwhile, as _isTouchInProgress stays false.
    if (_state != 0) return;
    _startPosition = _localStartPosition = _currentPosition = position;
    _joystickPower = 0;
    _joystickDirection = {};
    _isTouchInProgress = true;
    if (_config->FreeAnchor) {
        Engine::ScreenToLocal(Back->Area(), position, camera.Get(), _joystickStartPosition);
    } else {    // pulled from its middle, wherever it was touched
        _localStartPosition = ScreenCenter();
        if (!_config->TouchBeganDeathZone) _startPosition = _localStartPosition;
    }
    Enter(State::Pressed);
    if (auto* handler = Told()) handler->OnPress(_id);
}

void TapJoystick::OnTouchMoved(Vector2 position, const Ref<InterfaceCamera>&) {
    if (_state != 0 || !_isTouchInProgress) return;
    _currentPosition = position;
    if (_isInDeathZone)
        MoveOutOfDeathZone();
    else
        Pull();
}

void TapJoystick::MoveOutOfDeathZone() {
    if ((_currentPosition - _startPosition).Length() <= _deathZoneRadius) return;
    // From here the pull counts from the middle, even if the dead zone lay about the first touch.
    // Middle at x = 100, touch at 130, radius 20: a finger at 155 has gone 25 and is out, and its
    // pull is 55 long.
    if (!_config->SlimeJoystick) _startPosition = _localStartPosition;
    _isInDeathZone = false;
    Pull();
}

void TapJoystick::Pull() {
    const Vector2 way = _currentPosition - _startPosition;
    if (_config->JoystickCenterDeathZone && way.Length() <= _deathZoneRadius) {
        _isInDeathZone = true;
        return Enter(State::Pressed);
    }

    // Pixels become canvas units, like the move radius: 90 pixels at a scale of 0.5 are 45, and 45
    // / 60 gives a power of 0.75.
    const Vector2 pull = way * GestureController->Scale();
    const float distance = pull.Length();
    _joystickDirection = pull.Normalized();
    if (_config->FreeAnchor && _config->SlimeJoystick && distance > _joystickMaxMoveRadius) CreepAfterFinger(distance);
    _joystickPower = Engine::Clamp01(distance / _joystickMaxMoveRadius);

    const bool canCancel = CancelZone && CancelZone->Contains(_currentPosition);
    Enter(canCancel ? State::CanCancel : State::Moved);
    if (auto* handler = Told()) handler->OnMove(_id, _joystickPower, _joystickDirection, canCancel);
}

// Speeds up while the overshoot is at least twice the speed and slows down below that: with an
// acceleration of 2, an overshoot of 15 and a speed of 8, 15 < 16 brings the speed to 6. Pull has
// to set the direction first.
void TapJoystick::CreepAfterFinger(float distance) {
    const float left = distance - _joystickMaxMoveRadius;
    const float change = left < 2 * _slimeSpeed ? -_config->SlimeAcceleration : _config->SlimeAcceleration;
    _slimeSpeed = Engine::Clamp(_slimeSpeed + change, 0, _config->SlimeMaxAcceleration);

    const Vector2 step = _joystickDirection * std::min(_slimeSpeed, left), scale = GestureController->Scale();
    // The same step in two units: 6 of the canvas at a scale of 0.5 are 12 pixels. Moving only one
    // would part the drawn stick from the point the pull is counted from.
    _joystickStartPosition += step;
    _startPosition += Vector2{step.X / scale.X, step.Y / scale.Y};
}

void TapJoystick::OnTouchEnded(Vector2, const Ref<InterfaceCamera>&) {
    // The flag falls even while blocked; otherwise RemoveState would resume a pull with no finger
    // down.
    if (!std::exchange(_isTouchInProgress, false) || _state != 0) return;
    if (auto* handler = Told()) {
        // Asked before Enter, which would replace CanCancel with Idle.
        if (_internalState == State::CanCancel)
            handler->OnCancel(_id);
        else
            handler->OnRelease(_id, _joystickPower, _joystickDirection);
    }
    Enter(State::Idle);
}

void TapJoystick::OnTouchCanceled(Vector2, const Ref<InterfaceCamera>&) {
    if (!std::exchange(_isTouchInProgress, false)) return;
    if (auto* handler = Told()) handler->OnCancel(_id);
    Enter(State::Idle);
}

void TapJoystick::OnTap(Vector2 position, const Ref<InterfaceCamera>&) {
    if (_state != 0) return;
    if (auto* handler = Told()) handler->OnTap(_id, position);
    Enter(State::Idle);
}

void TapJoystick::OnLongPress(Vector2, const Ref<InterfaceCamera>&) {
    // A finger that is already pulling cannot become a long press.
    if (_state != 0 || !_isTouchInProgress || !_isInDeathZone) return;
    Enter(State::LongPresses);
    if (auto* handler = Told()) handler->OnLongPress(_id);
}

}    // namespace Client::Control
