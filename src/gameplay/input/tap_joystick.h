#pragma once

#include <optional>
#include <vector>

#include "engine/ui/image.h"
#include "gameplay/input/gesture.h"

namespace Client::Control {

/// Reasons why a joystick does not work just now; several may hold at once.
enum class JoystickState { None = 0, Inactive = 1, Locked = 2, OnCooldown = 4, Blocked = 8, Disabled = 16 };

ENUM(InternalJoystickState, std::int32_t, Idle, Pressed, LongPresses, Moved, CanCancel, Disabled, Locked, Inactive)

/// How the button looks in one state. What has no sprite is hidden.
struct ButtonState {
    InternalJoystickState State = InternalJoystickState::Idle;
    Color Tint, IconColor;
    float Scale = 1, IconScale = 1;
    Ref<Engine::Sprite> Image;
};
/// How the stick looks in one state.
struct VisualState {
    InternalJoystickState State = InternalJoystickState::Idle;
    Color Tint;
    float Scale = 1;
    Ref<Engine::Sprite> Nub, Guide, Back;
};

/// Radii and offsets are in units of the canvas.
class JoystickConfig : public Object {
public:
    bool ActiveWhileDisabled = false;    // a finger that is down goes on after a cooldown …
    bool ActiveWhileLocked = false;      // … or after a block
    float TapTime = -1;                  // below 0: no taps
    float LongPressTime = -1;            // below 0: no long presses
    float DeathZoneRadius = 0, LongPressDeathZoneRadius = 0;
    bool JoystickCenterDeathZone = false;    // also when the finger comes back
    bool TouchBeganDeathZone = false;        // about the first touch instead of the centre
    bool FreeAnchor = false;                 // the stick stands where it was touched
    bool MovedNub = false;
    bool SlimeJoystick = false;    // its anchor creeps after a finger that has left it
    float SlimeAcceleration = 0, SlimeMaxAcceleration = 0;
    float GuideOffset = 0;
    std::vector<ButtonState> ButtonStates;
    std::vector<VisualState> JoystickStates;    // without any it is a plain button
};

class ITapJoystickHandler {
public:
    virtual void OnTap(int id, Vector2 position) = 0;
    virtual void OnPress(int id) = 0;
    virtual void OnLongPress(int id) = 0;
    virtual void OnMove(int id, float power, Vector2 direction, bool isInCancelZone) = 0;
    virtual void OnCancel(int id) = 0;
    virtual void OnRelease(int id, float power, Vector2 direction) = 0;

protected:
    ~ITapJoystickHandler() = default;
};

class TapJoystick;

/// Where letting go means "never mind": inside a square, or outside a circle about the joystick.
class JoystickCancelZone : public Component {
public:
    enum class CancelZoneType { Square, Circle };

    CancelZoneType ZoneType = CancelZoneType::Square;
    int ReserveCount = 1;
    float CircleZoneRadius = 450;    // pixels
    Handle<SceneObject> ZoneImage;

    bool TryReserveZone(TapJoystick& joystick);
    void ReleaseZone(TapJoystick& joystick);
    bool Contains(Vector2 position);

private:
    void ShowImage(bool isShown);

    std::vector<Handle<TapJoystick>> _holders;
    std::optional<Vector2> _holderCenter;
};

/// A button that can also be pulled in a direction.
class TapJoystick : public Component,
                    public ITapGestureHandler,
                    public ILongPressGestureHandler,
                    public IMetaGestureHandler {
public:
    // Set by the view; all but the controller and the back may be missing.
    Handle<Control::GestureController> GestureController;
    Handle<JoystickCancelZone> CancelZone;
    Handle<Image> Button, Icon, Back, Nub, Guide, Blocker;

    /// The handler is a component that implements ITapJoystickHandler.
    void Init(Component* handler, int id, Ref<JoystickConfig> config, Ref<Engine::Sprite> icon = nullptr);
    void Show();
    void Hide() { Host().SetActive(false); }

    void AddState(JoystickState state);
    void RemoveState(JoystickState state);
    void ResetJoystick();

    bool UseJoystick() const { return _config && !_config->JoystickStates.empty(); }
    InternalJoystickState CurrentState() const { return _internalState; }
    Vector2 ScreenCenter() const;

    void OnTap(Vector2 position, const Ref<InterfaceCamera>& camera) override;
    void OnLongPress(Vector2 position, const Ref<InterfaceCamera>& camera) override;
    void OnTouchBegan(Vector2 position, const Ref<InterfaceCamera>& camera) override;
    void OnTouchMoved(Vector2 position, const Ref<InterfaceCamera>& camera) override;
    void OnTouchEnded(Vector2 position, const Ref<InterfaceCamera>& camera) override;
    void OnTouchCanceled(Vector2 position, const Ref<InterfaceCamera>& camera) override;

private:
    bool Has(JoystickState state) const { return (_state & static_cast<int>(state)) != 0; }
    InternalJoystickState Effective(InternalJoystickState wanted) const;
    void Enter(InternalJoystickState wanted);
    void ShowLooks();
    void PlaceStick(Vector2 place);
    void AddGestures();
    void MoveOutOfDeathZone();
    void Pull();
    void CreepAfterFinger(float distance);
    void TellCancel();
    ITapJoystickHandler* Told() const;    // null while the handler is to hear nothing

    Handle<Component> _handler;
    int _id = 0;
    Ref<JoystickConfig> _config;
    int _state = 0;    // of JoystickState
    InternalJoystickState _internalState = InternalJoystickState::Idle;
    bool _canUpdateHandler = false;
    bool _isTouchInProgress = false;
    bool _isInDeathZone = true;

    Vector2 _startPosition, _localStartPosition, _currentPosition;    // screen
    Vector2 _joystickStartPosition;                                   // from the middle of the back image
    float _deathZoneRadius = 0, _joystickMaxMoveRadius = 1;
    float _slimeSpeed = 0;
    float _joystickPower = 0;    // 0…1
    Vector2 _joystickDirection;
};

}    // namespace Client::Control
