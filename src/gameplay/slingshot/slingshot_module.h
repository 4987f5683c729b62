#pragma once

#include <vector>

#include "engine/render/camera.h"
#include "engine/ui/pointers.h"
#include "foundation/console/command_list.h"
#include "foundation/state/subscriptions.h"
#include "gameplay/replay/replay_command_provider.h"
#include "gameplay/slingshot/aim_swing.h"
#include "gameplay/slingshot/aim_zoom.h"
#include "gameplay/slingshot/ball_pull.h"
#include "gameplay/slingshot/flick.h"
#include "gameplay/slingshot/release_path.h"
#include "gameplay/slingshot/slingshot_mode.h"
#include "gameplay/slingshot/slingshot_throw_status.h"
#include "gameplay/slingshot/throw_visual_variant.h"
#include "match_rules/records/match_meta_data.h"
#include "player/player_data.h"

class SoundBehaviour;

namespace Game {

class BallSelectModule;
class ExtraEffectHelper;
class GameAnimationsStateController;
class SlingshotControlHolder;
class SlingshotHelpHand;
class SlingshotThrowResult;

/// Turns one finger that drags the ball into a throw: aside, back, and let go while the aim swings past the
/// middle. Everything that the finger does also goes out as commands; a recorded turn sends them back in
/// and plays the same throw, whatever the screen and the frame rate.
class SlingshotModule : public Component,
                        public Engine::TakesPointerDown,
                        public Engine::TakesDrag,
                        public Engine::TakesPointerUp,
                        public Replayer::IReplayCommandSender,
                        public Replayer::IReplayCommandReceiver {
public:
    using ControlType = Shared::Messages::Models::ControlType;

    // Set by the scene.
    Handle<SlingshotControlHolder> ControlHolder;
    Handle<SlingshotHelpHand> HelpHand;
    Handle<SlingshotThrowResult> ThrowResultDisplay;
    Handle<SoundBehaviour> ThrowSound;
    Handle<SceneObject> AimHelpHand, SpinHelpHand;    // of the tutorial

    // What the rest of the match sees.
    IReadOnlyBindType<Core::SlingshotMode>& Mode() { return _mode; }
    IReadOnlyBindType<Core::SlingshotThrowStatus>& ThrowStatus() { return _throwStatus; }    // told at each release
    IReadOnlyBindType<float>& SpeedProgress() { return _speedProgress; }    // the power; above 1 with overpower
    Event<Vector3> OnBallThrow;                                             // the direction, as long as the power
    Event<float> OnAimDirectionChanged;
    Event<> OnAnyControlTouchStarted;
    Event<> OnAllControlTouchEnded;
    Event<> OnAimEnded;
    Vector3 ThrowForce() const;
    Vector3 AimDirection() const;
    float AnimatedThrowSpeed() const;    // of the ball on the screen, at the release

    void SwitchState(bool isEnabled) { Host().SetActive(isEnabled); }
    void SwitchControl(ControlType type);
    void SwitchBallSetupControlsForPlayerTurn(bool isPlayerTurn);
    void SwitchHelpHand(bool isEnabled);
    void SwitchSpinControl(bool isEnabled);

    // Once a match, in this order.
    void SetCheckCamera(const Ref<Camera>& camera) { _checkCamera = camera; }
    void SetUICamera(const Ref<InterfaceCamera>& camera) { _uiCamera = camera; }
    void SetSlingshotRoot(const Ref<SlingshotObject>& root);
    void SetBall(const Ref<Ball>& ball);
    void SetPlayerData(const Ref<Client::IPlayerData>& playerData);
    void SetBallSelectModule(const Ref<BallSelectModule>& module);
    void SetCameraController(const Ref<GameAnimationsStateController>& controller);
    void SetUnitAnimator(const Ref<UnitAnimator>& animator);
    void SetBallFollow(const Ref<BallFollow>& follow);
    void SetExtraEffectHelper(const Ref<ExtraEffectHelper>& helper);
    // Factors of the aim's swing: the room's and the thrower's.
    void SetAccuracyMultiplier(float multiplier) { _swing.RoomSpeed = multiplier; }
    void SetPlayerAccuracyMultiplier(float multiplier) { _swing.ThrowerSpeed = multiplier; }

    // For scripted lessons. The three modes are allowed again each time the slingshot is switched on.
    void SwitchMoveMode(bool isEnabled) { _isMoveModeEnabled = isEnabled; }
    void SwitchAimMode(bool isEnabled) { _isAimModeEnabled = isEnabled; }
    void SwitchAimDeviation(bool isEnabled) { _isAimDeviationEnabled = isEnabled; }
    void SetSnapAngleMultiplier(float multiplier) { _swing.LessonSnap = multiplier; }
    void SetAimSpeedMultiplier(float multiplier) { _swing.LessonSpeed = multiplier; }
    void SetDirectionProgress(float progress);
    void SwitchDirectionControl(bool isEnabled);
    void SwitchTwistControl(bool isEnabled) { SwitchSpinControl(isEnabled); }
    void SwitchTwistLogic(bool isEnabled);
    void SetTwistControlMask(bool isPositive, bool isNegative);
    void SwitchShowMaxTwistValue(bool shouldShow);
    void ShowHelpHand(float delay);
    void SwitchAimHelpHand(bool isShown) { AimHelpHand->SetActive(isShown); }
    void SwitchSpinHelpHand(bool isShown) { SpinHelpHand->SetActive(isShown); }

    void ApplyCommand(const Ref<Replayer::ReplayCommand>& command) override;

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

    void OnActivated() override;
    void OnDeactivated() override;
    void OnApplicationPause(bool isPaused) override;    // the finger is lost
    void Update() override;

private:
    static constexpr int INVALID_POINTER_ID = -100;

    // The finger on the ball.
    Vector3 ProjectToPlane(Vector2 screenPoint) const;
    void SendStart(Vector3 point);
    void SendMove(Vector3 point);
    void PickUpAfterRolling(Vector3 point);
    void LetGo();

    // What it does there, live and recorded.
    void StartTouch(Vector3 point);
    void MoveTouch(Vector3 point);
    void StartPull(Vector3 point);
    void RollAside(Vector3 point);
    void MoveWhileReady(Vector3 point);
    void MoveWhileAiming(Vector3 point);
    void EndTouch();
    void ResetBall();
    void NoteTouch(Vector3 point);

    // The aim.
    void StartAim();
    void UpdateProgress();
    void ShowAim();
    void ShowAimAngle();

    // The release, until physics takes over.
    void ThrowBall();
    void StartRelease();
    void StartToss();
    void MoveInToss(float seconds);
    void EndToss();

    // The pads.
    void OnDirectionPadMoved(float progress);
    void OnTwistPadMoved(float progress);
    void ApplyDirection(float progress);
    void ApplyTwist(float progress);
    void OnMaxSpinChanged(std::int32_t maxSpin);
    void OnPadTouchStarted();
    void OnPadTouchEnded();

    // The turn and the rack.
    void Listen();
    void SetUpSlingshot();
    void OnTurnTransitionEnded();
    void PlaceControls();
    Vector2 OnScreen(Vector3 place) const;    // in the module's own rectangle
    void OnBallSelected(const Text& ballId);
    void OnRollAnimationEnded(bool isRollOut);
    bool HasBallTemplate() const;
    void TryStartHelpTimer();
    void HideHelpHand();

    void Send(Shared::Messages::ReplayCommandType type, Shared::Messages::ReplayCommandState state,
              List<float> parameters);
    void AddConsoleCommands();

    LaneThings _lane;
    Handle<Camera> _checkCamera;
    Ref<InterfaceCamera> _uiCamera;
    Handle<ExtraEffectHelper> _extraEffectHelper;
    Handle<Client::IPlayerData> _playerData;
    Handle<GameAnimationsStateController> _cameraController;
    Handle<BallSelectModule> _ballSelectModule;

    BindType<Core::SlingshotMode> _mode;
    BindType<Core::SlingshotThrowStatus> _throwStatus;
    BindType<float> _speedProgress;

    bool _isMoveModeEnabled = true, _isAimModeEnabled = true, _isAimDeviationEnabled = true;
    bool _isTouchEnabled = false;            // the turn is ready for it
    bool _isTouchEnabledExternal = false;    // there is a ball to touch
    int _pointerID = INVALID_POINTER_ID;
    float _controlSens = 0;    // how steep the first step back must be
    bool _enableSwipe = true;

    Vector3 _lastPlanePosition;    // of the finger
    BallPull _pull;
    Flick _flick;
    AimSwing _swing;
    float _directionAngle = 0;    // degrees, set with the pad
    ThrowVisualVariant _throwVisual = ThrowVisualVariant::WithAnimation;
    AimZoom _zoom;
    ReleasePath _release{_lane};    // the present or the last one

    Subscriptions _heard;
    Console::CommandList _consoleCommands;
};

using ISlingshot = SlingshotModule;
using ITutorialSlingshot = SlingshotModule;

}    // namespace Game
