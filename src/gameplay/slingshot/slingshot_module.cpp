/*
 * Runs the aiming part of a turn: it prepares the slingshot, ball and pads, opens them for the
 * player and turns input into angle, spin and touch steps. A drag needs two gates open:
 * _isTouchEnabled, once the camera has arrived, and _isTouchEnabledExternal, once a ball is there.
 * Pad moves are first sent out as commands and then applied; ApplyCommand feeds recorded commands
 * into the same applying methods, so a replay follows the path of live play. Setters may come
 * before or after activation, and those that replace something heard subscribe anew when the
 * module is live.
 */
#include "gameplay/slingshot/slingshot_module.h"

#include "common/constants.h"
#include "engine/math/whole.h"
#include "foundation/scheduling/director.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_select_module.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "gameplay/slingshot/slingshot_help_hand.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "gameplay/slingshot/slingshot_throw_result.h"
#include "gameplay/turn/extra_effect_helper.h"

using namespace Engine;

namespace Game {
namespace {

using Core::SlingshotMode;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

// StartPull compares the steepness of the first step with this: 0.4 back and 0.1 aside gives 4 and
// picks the ball up, while 0.2 back and 0.1 aside gives 2 and rolls it aside.
constexpr float CONTROL_SENS = 3;

// A list with fewer than three numbers gives the origin instead of being read past its end.
Vector3 PointOf(const List<float>& parameters) {
    return parameters.OrEmpty().size() < 3 ? Vector3::Zero() : Vector3{parameters[0], parameters[1], parameters[2]};
}

}    // namespace

// ---- On and off

void SlingshotModule::OnActivated() {
    if (_lane.Slingshot) _lane.Slingshot->ObjSlingshotBallForGirlAnimation->FreezeXPosition = false;
    _pointerID = INVALID_POINTER_ID;
    _controlSens = CONTROL_SENS;
    _mode.Set(SlingshotMode::None);
    _speedProgress.Set(0);
    SetUpSlingshot();
    ControlHolder->ResetControls();
    ControlHolder->SwitchControl(false);
    _isTouchEnabledExternal = HasBallTemplate();
    // Stays shut until OnTurnTransitionEnded, even if a ball is already chosen.
    _isTouchEnabled = false;
    if (_lane.Bowler) _lane.Bowler->ResetUnit();
    AddConsoleCommands();

    // Straightens the aim and sends that as a command too. It has to follow SetUpSlingshot, which
    // enables aim deviation; while that is off, the call would be ignored.
    OnDirectionPadMoved(0);
    if (_lane.Ball) _lane.Ball->SwitchForAim(true);
    Listen();
    // If the camera arrived before Listen, its event will not come again for this turn, so the
    // handler is called directly.
    if (_cameraController && _cameraController->IsTurnTransitionEnded()) OnTurnTransitionEnded();
}

/// While it is on; anew when one of those that it hears is replaced.
void SlingshotModule::Listen() {
    // Ending the old subscriptions first keeps a repeated call from hearing the same event twice.
    _heard.End();
    _heard.Listen(ControlHolder->OnAnyControlStarted, Bind<&SlingshotModule::OnPadTouchStarted>(this));
    _heard.Listen(ControlHolder->OnDirectionProgressChanged, Bind<&SlingshotModule::OnDirectionPadMoved>(this));
    _heard.Listen(ControlHolder->OnTwistProgressChagned, Bind<&SlingshotModule::OnTwistPadMoved>(this));
    _heard.Listen(ControlHolder->OnAllControlStopped, Bind<&SlingshotModule::OnPadTouchEnded>(this));
    _heard.Listen(Rectangle::On(Host())->OnResized(), Bind<&SlingshotModule::PlaceControls>(this));
    if (_playerData) _heard.Listen(_playerData->BallModel.MaxSpin, Bind<&SlingshotModule::OnMaxSpinChanged>(this));
    if (_ballSelectModule)
        _heard.Listen(_ballSelectModule->OnBallSelected, Bind<&SlingshotModule::OnBallSelected>(this));
    if (_cameraController)
        _heard.Listen(_cameraController->OnTurnTransitionEnded, Bind<&SlingshotModule::OnTurnTransitionEnded>(this));
}

void SlingshotModule::OnDeactivated() {
    if (_lane.Slingshot) _lane.Slingshot->Host().SetActive(false);
    if (_lane.Ball) _lane.Ball->SwitchForAim(false);
    _consoleCommands.Clear();
    if (_pointerID != INVALID_POINTER_ID) {
        // Pointer and mode are cleared before EndTouch. Outside swipe control, a mode other than
        // Aim makes it put the ball back instead of throwing it.
        _pointerID = INVALID_POINTER_ID;
        _mode.Set(SlingshotMode::None);
        _speedProgress.Set(0);
        if (_lane.Ball && _lane.Slingshot && HelpHand && ControlHolder) EndTouch();    // else the whole scene is going
    }
    // Comes after EndTouch, which starts the help timer again.
    if (HelpHand) HideHelpHand();
    _heard.End();
}

void SlingshotModule::SetUpSlingshot() {
    if (_lane.Slingshot) {
        _lane.Slingshot->Host().SetActive(false);
        _lane.Slingshot->AimFlow->SwitchState(false);
        _lane.Slingshot->ActiveRoot().SetRootYRotation(_directionAngle);
        _lane.Slingshot->ActiveRoot().SwitchMaxLoft(false);
        _lane.Slingshot->SwitchToControl(_swing.Control);
        if (_lane.Ball) _lane.Slingshot->AimFlow->SetRootTransform(&_lane.Ball->Host());
    }
    // Runs even without a slingshot, and again when SetSlingshotRoot replaces it, so limits on
    // moving or aiming must be set after either.
    _isMoveModeEnabled = _isAimModeEnabled = _isAimDeviationEnabled = true;
}

// ---- What the match sets

void SlingshotModule::SetSlingshotRoot(const Ref<SlingshotObject>& root) {
    _lane.Slingshot = root;
    SetUpSlingshot();
}

void SlingshotModule::SetBall(const Ref<Ball>& ball) {
    // The previous ball must no longer open the touch when its roll ends.
    if (_lane.Ball) _lane.Ball->OnRollAnimationEnded.Detach(Bind<&SlingshotModule::OnRollAnimationEnded>(this));
    _lane.Ball = ball;
    if (!ball) return;
    ball->OnRollAnimationEnded.Attach(Bind<&SlingshotModule::OnRollAnimationEnded>(this));
    ball->SwitchForAim(true);
    if (_lane.Slingshot) _lane.Slingshot->AimFlow->SetRootTransform(&ball->Host());
}

void SlingshotModule::SetPlayerData(const Ref<Client::IPlayerData>& playerData) {
    _playerData = playerData;
    // Before activation the data is only stored; OnActivated subscribes and checks the ball
    // itself.
    if (!IsLive()) return;
    Listen();
    if (HasBallTemplate() && _isTouchEnabled) ControlHolder->SwitchControl(true);
    _isTouchEnabledExternal = HasBallTemplate();
}

void SlingshotModule::SetBallSelectModule(const Ref<BallSelectModule>& module) {
    _ballSelectModule = module;
    if (IsLive()) Listen();
}

void SlingshotModule::SetCameraController(const Ref<GameAnimationsStateController>& controller) {
    _cameraController = controller;
    if (IsLive()) Listen();
}

void SlingshotModule::SetUnitAnimator(const Ref<UnitAnimator>& animator) { _lane.Bowler = animator; }
void SlingshotModule::SetExtraEffectHelper(const Ref<ExtraEffectHelper>& helper) { _extraEffectHelper = helper; }

void SlingshotModule::SetBallFollow(const Ref<BallFollow>& follow) {
    _lane.BallFollow = follow;
    // A new follower takes over the angle already aimed at, without waiting for the next pad move.
    if (follow) follow->ApplyYRotation(_directionAngle);
}

void SlingshotModule::SwitchControl(ControlType type) {
    _swing.Control = type;
    if (_lane.Slingshot) _lane.Slingshot->SwitchToControl(type);
}

void SlingshotModule::SwitchBallSetupControlsForPlayerTurn(bool isPlayerTurn) {
    ControlHolder->SetPlayerTurn(isPlayerTurn);
}
void SlingshotModule::SwitchHelpHand(bool isEnabled) { HelpHand->Host().SetActive(isEnabled); }
void SlingshotModule::SwitchSpinControl(bool isEnabled) { ControlHolder->SwitchTwistControl(isEnabled); }
void SlingshotModule::SwitchDirectionControl(bool isEnabled) { ControlHolder->SwitchDirectionControl(isEnabled); }
void SlingshotModule::SwitchTwistLogic(bool isEnabled) { ControlHolder->SwitchTwistLogic(isEnabled); }
void SlingshotModule::SetTwistControlMask(bool isPositive, bool isNegative) {
    ControlHolder->SetTwistMask(isPositive ? 1 : 0, isNegative ? 1 : 0);
}
void SlingshotModule::SwitchShowMaxTwistValue(bool shouldShow) { ControlHolder->ShouldModifyTwistToMax = shouldShow; }
void SlingshotModule::ShowHelpHand(float delay) { HelpHand->StartTimer(delay); }

void SlingshotModule::SetDirectionProgress(float progress) {
    ControlHolder->SetDirectionProgress(progress);
    // Uses the handler of the pad itself, so a direction set by code is also sent as a command,
    // and is also dropped while aim deviation is off.
    OnDirectionPadMoved(progress);
}

bool SlingshotModule::HasBallTemplate() const {
    // A player whose template id is blank counts as having no ball, which keeps both the touch and
    // the pads closed.
    return _playerData && !_playerData->BallModel.TemplateId.Value().IsBlank();
}

// ---- The turn and the rack

void SlingshotModule::OnTurnTransitionEnded() {
    // Has to be set before PlaceControls and TryStartHelpTimer, since both return at once without
    // it.
    _isTouchEnabled = true;
    _zoom.Start(_cameraController->GetLiveCamera());
    if (HasBallTemplate()) ControlHolder->SwitchControl(true);
    // ResetControls left the twist pad at zero with its full range; this brings back the player's
    // own spin and limit.
    if (_playerData) OnMaxSpinChanged(_playerData->BallModel.MaxSpin.Value());

    PlaceControls();
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::TurnDuration, true);
    TryStartHelpTimer();
}

/// Around the ball at the foul line.
void SlingshotModule::PlaceControls() {
    // A resize before the camera has arrived is skipped, as OnTurnTransitionEnded places the
    // controls anyway.
    if (!_isTouchEnabled) return;
    const Vector2 ball = OnScreen(Constants::BallPosition);
    ControlHolder->SetupPosition(ball);
    ThrowResultDisplay->SetupPosition(ball);
}

Vector2 SlingshotModule::OnScreen(Vector3 place) const {
    Vector2 local;
    // Two steps: the world place becomes a screen point through the scene camera, then a point in
    // this object's rectangle through the interface camera.
    const Vector3 onScreen = _checkCamera->WorldToScreenPoint(place);
    ScreenToLocal(*Rectangle::On(Host()), onScreen.XY(), _uiCamera.Get(), local);
    return local;
}

void SlingshotModule::OnBallSelected(const Text& ballId) {
    if (!ballId.IsBlank()) {
        // Touch and pads are not opened here but in OnRollAnimationEnded, when the ball has come
        // to its place.
        _lane.Ball->RollOut();
        return;
    }
    _isTouchEnabledExternal = false;
    ControlHolder->SwitchControl(false);
    TryStartHelpTimer();
}

void SlingshotModule::OnRollAnimationEnded(bool isRollOut) {
    // The rack may have opened again before the ball was out; then none is chosen.
    _isTouchEnabledExternal = isRollOut && HasBallTemplate();
    if (_isTouchEnabledExternal && _isTouchEnabled) ControlHolder->SwitchControl(true);
    TryStartHelpTimer();
}

void SlingshotModule::TryStartHelpTimer() {
    if (!_isTouchEnabled) return;
    // The hand is for a player who has a ball and does nothing: without a chosen ball, or with a
    // pad held, it is hidden instead.
    if (_ballSelectModule && _ballSelectModule->GetLastSelectedBall() && !ControlHolder->IsAnyControlActive())
        HelpHand->StartTimer();
    else
        HideHelpHand();
}

void SlingshotModule::HideHelpHand() {
    // The timer stops first, or it could bring the hand back later.
    HelpHand->StopTimer();
    HelpHand->HideHand();
}

// ---- The pads

void SlingshotModule::OnDirectionPadMoved(float progress) {
    if (!_isAimDeviationEnabled) return;
    // The sign is turned before sending, so ApplyCommand can hand the recorded value to
    // ApplyDirection as it is. A pad at 0.5 sends -0.5, which becomes minus half of the clamp
    // angle.
    Send(ReplayCommandType::ChangeAimDirection, ReplayCommandState::Execute, {-progress});
    ApplyDirection(-progress);
}

void SlingshotModule::ApplyDirection(float progress) {
    _directionAngle = progress * Constants::AIM_CLAMP_ANGLE_DEGREE;
    if (_lane.Slingshot) _lane.Slingshot->ActiveRoot().SetRootYRotation(_directionAngle);
    if (_lane.BallFollow) _lane.BallFollow->ApplyYRotation(_directionAngle);
    OnAimDirectionChanged.Raise(_directionAngle);
}

void SlingshotModule::OnTwistPadMoved(float progress) {
    Send(ReplayCommandType::ChangeAimTwist, ReplayCommandState::Execute, {progress});
    ApplyTwist(progress);
}

void SlingshotModule::ApplyTwist(float progress) {
    // Spin is stored in whole hundredths: 0.25 becomes 25, and OnMaxSpinChanged divides by 100
    // again for the pad.
    if (_playerData) _playerData->BallModel.Spin.Set(ToWhole<std::int32_t>(progress * 100));
}

void SlingshotModule::OnMaxSpinChanged(std::int32_t maxSpin) {
    // Needs player data: Listen subscribes this only when there is some, and OnTurnTransitionEnded
    // checks before calling.
    ControlHolder->SetTwistProgress(_playerData->BallModel.Spin.Value() / 100.0f, maxSpin / 100.0f);
}

void SlingshotModule::OnPadTouchStarted() {
    HideHelpHand();
    OnAnyControlTouchStarted.Raise();
}

void SlingshotModule::OnPadTouchEnded() {
    TryStartHelpTimer();
    OnAllControlTouchEnded.Raise();
}

// ---- Commands

void SlingshotModule::Send(ReplayCommandType type, ReplayCommandState state, List<float> parameters) {
    const auto command = Make<Replayer::ReplayCommand>(ReplayCommandSource::AimBallWindow);
    command->Type = type;
    command->State = state;
    command->Parameters = std::move(parameters);
    OnCommandSended.Raise(command);
}

void SlingshotModule::ApplyCommand(const Ref<Replayer::ReplayCommand>& command) {
    // Commands from other sources share the type but are not meant for the slingshot.
    if (command->Source != ReplayCommandSource::AimBallWindow) return;
    const std::vector<float>& parameters = command->Parameters.OrEmpty();
    if (command->Type == ReplayCommandType::AimBall) {
        switch (command->State) {
            case ReplayCommandState::Start:
                // The recorded sensitivity replaces the local one, so that StartPull decides
                // between rolling and pulling as it did in the recorded turn.
                if (parameters.size() >= 4) _controlSens = parameters[3];
                StartTouch(PointOf(command->Parameters));
                break;
            case ReplayCommandState::Execute:
                MoveTouch(PointOf(command->Parameters));
                break;
            case ReplayCommandState::Stop:
                if (!parameters.empty()) {
                    // The recorded verdict replaces the one measured from replayed moves. For a
                    // flick the mode becomes Aim, since EndTouch may otherwise put the ball back.
                    // A stop without parameters, as sent by PickUpAfterRolling, changes neither.
                    _flick.Overrule(parameters[0] > 0, _speedProgress.Value());
                    if (_flick.IsOne()) _mode.Set(SlingshotMode::Aim);
                }
                if (parameters.size() >= 2) {
                    // Set before EndTouch, which may throw the ball at once. Parameters of 1 and
                    // 0.4 mean a flick let go at swing progress 0.4.
                    _swing.Progress = parameters[1];
                    ShowAimAngle();
                }
                EndTouch();
                break;
            default:
                break;
        }
        return;
    }

    // The remaining types read the first parameter, so an empty list must not get past here.
    if (parameters.empty()) return;    // damaged
    if (command->Type == ReplayCommandType::ChangeAimDirection) ApplyDirection(parameters[0]);
    if (command->Type == ReplayCommandType::ChangeAimTwist) ApplyTwist(parameters[0]);
    if (command->Type == ReplayCommandType::SetThrowVisual)
        _throwVisual = static_cast<ThrowVisualVariant>(ToWhole<std::int32_t>(parameters[0]));
}

// ---- For developers

void SlingshotModule::AddConsoleCommands() {
    using namespace Console;
    const auto add = [this](const Ref<ConsoleCommandBase>& command, std::function<std::string()> value) {
        command->SetLiveValue(this, std::move(value));
        // Kept so that OnDeactivated can clear them; the next activation adds them anew. Their
        // callbacks use this module.
        _consoleCommands.Add({command});
    };
    add(Make<ConsoleCommand>("SlingshotProgress", "Slingshot progress (only show)"),
        [this] { return std::to_string(_speedProgress.Value()); });
    // A value typed here lasts until the next activation sets CONTROL_SENS, or until a replayed
    // start brings its own.
    add(Make<ConsoleCommandWithArgument<float>>("ControlSens", "",
                                                Bind(this, [this](float value) { _controlSens = value; })),
        [this] { return std::to_string(_controlSens); });
    // While swipe is on, a flick can throw the ball even if it is no longer pulled back far
    // enough. Activation does not reset this switch.
    add(Make<ConsoleCommand>("SwipeSwitch", "Enable/Disable swipe",
                             Bind(this, [this] { _enableSwipe = !_enableSwipe; })),
        [this] { return _enableSwipe ? "True" : "False"; });
    add(Make<ConsoleCommandWithArgument<float>>("SwipeSens", "Change sensitivity for swipe trigger",
                                                Bind(this, [this](float value) { _flick.LeastStep = value; })),
        [this] { return std::to_string(_flick.LeastStep); });
}

}    // namespace Game
