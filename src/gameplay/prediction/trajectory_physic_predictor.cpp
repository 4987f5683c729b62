/*
 * Predicts the way of a throw by simulating it in a separate physics space within a single frame.
 * The setters store what the prediction reads and subscribe to its changes. The handlers and
 * Update drop changes that are too small and otherwise only raise a request, which AfterUpdate
 * turns into one call of Predict. That takes launch values from the DataProvider or the player,
 * lets RollMock step the space, and passes the points to the renderer. The physics space and the
 * track friction must be set before the first roll.
 */
#include "gameplay/prediction/trajectory_physic_predictor.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "common/constants.h"
#include "engine/core/log.h"
#include "engine/physics/physics_space.h"
#include "gameplay/ball/ball_select_module.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/prediction/trajectory_prediction_renderer.h"
#include "gameplay/turn/launch.h"
#include "model/configs/match/throw_tuning.h"
#include "network/data/config_system.h"

using namespace Engine;

namespace Game {
namespace {

using Core::SlingshotMode;

constexpr int EXPECTED_ITERATION_COUNT = 50;    // for the whole lane
constexpr int MAX_ITERATION_COUNT = 600;
constexpr float CLAMP_BALL_X_POSITION = 0.6f;
constexpr float MAX_BALL_Z_POSITION = 17.5f;
constexpr float SPEED_PROGRESS_MIN_DELTA = 0.05f;
constexpr std::int32_t TILT_MIN_DELTA = 1;
constexpr float BALL_POSITION_MIN_SQR_DELTA = 0.00001f;
constexpr int PREDICTION_DELAY_TICK_COUNT = 1;    // frames without a prediction after each

/// x and z on the lane.
using LanePoint = Vector2;

LanePoint CrossingAtX(LanePoint from, LanePoint to, float x) {
    // From (0.5, 4) to (0.7, 6), the crossing at x = 0.6 has z = 5. The two points must differ in
    // x.
    return {x, from.Y + (to.Y - from.Y) * (x - from.X) / (to.X - from.X)};
}
LanePoint CrossingAtZ(LanePoint from, LanePoint to, float z) {
    return {from.X + (to.X - from.X) * (z - from.Y) / (to.Y - from.Y), z};
}

/// Where the ball leaves the lane, the line ends at its edge. None when the way has ended there already.
std::optional<LanePoint> CutAtEdge(LanePoint previous, LanePoint point) {
    if (std::abs(point.X) < CLAMP_BALL_X_POSITION) return point;
    const float edge = std::copysign(CLAMP_BALL_X_POSITION, point.X);
    // The exact comparison holds because CrossingAtX returns the edge value itself, and RollMock
    // keeps that cut point as the previous one.
    if (previous.X == edge) return std::nullopt;
    return CrossingAtX(previous, point, edge);
}

/// Seconds until a ball thrown like this is back at its height.
float FallTime(Vector3 velocity, float gravity) { return 2 * std::max(velocity.Y, 0.0f) / gravity; }

}    // namespace

// ---- Wiring

void TrajectoryPhysicPredictor::SetTrajectoryRenderer(const Ref<TrajectoryPredictionRenderer>& renderer) {
    _trajectoryRenderer = renderer;
    if (renderer) renderer->Clear();
}

void TrajectoryPhysicPredictor::SetTargetObject(const Ref<SceneObject>& target) {
    _targetTransform = target;
    // Both positions start at the target's place, so Update does not take the assignment for a
    // movement.
    if (target) _cachedTargetPosition = _prevBallPosition = target->Position();
}

void TrajectoryPhysicPredictor::SetTrackFriction(const Ref<TrackFriction>& trackFriction) {
    _trackFriction = trackFriction;
}

void TrajectoryPhysicPredictor::SetPlayerData(const Ref<Client::IPlayerData>& playerData) {
    _playerData = playerData;
    _heard.Listen(playerData->BallModel.Spin, Bind<&TrajectoryPhysicPredictor::OnSpinChanged>(this));
}

void TrajectoryPhysicPredictor::SetSlingshotModule(const Ref<ISlingshot>& slingshot) {
    _slingshotModule = slingshot;
    _heard.Listen(slingshot->OnAimDirectionChanged, Bind<&TrajectoryPhysicPredictor::OnAimDirectionChanged>(this));
    _heard.Listen(slingshot->Mode(), Bind<&TrajectoryPhysicPredictor::OnModeChanged>(this));
    _heard.Listen(slingshot->SpeedProgress(), Bind<&TrajectoryPhysicPredictor::OnSpeedProgressChanged>(this));
}

void TrajectoryPhysicPredictor::SetBallSelectModule(const Ref<BallSelectModule>& ballSelectModule) {
    _ballSelectModule = ballSelectModule;
    _heard.Listen(ballSelectModule->OnBallSelected, Bind<&TrajectoryPhysicPredictor::OnBallSelected>(this));
}

void TrajectoryPhysicPredictor::SetExtraEffectHelper(const Ref<ExtraEffectHelper>& effectHelper) {
    _effectHelper = effectHelper;
    _heard.Listen(effectHelper->EffectType(), Bind<&TrajectoryPhysicPredictor::OnEffectChanged>(this));
}

void TrajectoryPhysicPredictor::ClearPredictor() {
    _aimMode = SlingshotMode::None;
    // No real spin is expected near this value, so the next one counts as a change.
    _spin = std::numeric_limits<std::int32_t>::max();
    _previousAimDirection = Vector3::Forward();
    _speedProgress = 0;
    _isPredictionRequested = false;

    // The subscriptions end before the handles are dropped, since handlers such as
    // OnAimDirectionChanged use them without a check.
    _heard.End();
    _playerData = nullptr;
    _slingshotModule = nullptr;
    _ballSelectModule = nullptr;
    _effectHelper = nullptr;
    _trajectoryRenderer = nullptr;
    _targetTransform = nullptr;
    _trackFriction = nullptr;
}

void TrajectoryPhysicPredictor::SetTracked(bool isTracked) {
    _isTracked = isTracked;
    if (isTracked) {
        // Only the player's throw needs the config; a provider brings its own spin. Switching
        // tracking on does not itself ask for a prediction, but a request made earlier is still
        // served.
        if (!DataProvider)
            _statConversionConfig =
                Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::StatConversionConfig>();
        return;
    }
    if (_trajectoryRenderer) _trajectoryRenderer->Clear();
}

void TrajectoryPhysicPredictor::Reset() {
    _isPredictionRequested = false;
    if (_trajectoryRenderer) _trajectoryRenderer->Clear();
}

// ---- What asks for a new prediction

void TrajectoryPhysicPredictor::OnAimDirectionChanged(float) {
    const Vector3 direction = _slingshotModule->AimDirection();
    // Compares with the last direction that was accepted, not the last one heard, so a slow drift
    // adds up until it passes the threshold.
    if (AngleBetween(_previousAimDirection, direction) <= Constants::AIM_DIRECTION_CHANGE_THRESHOLD) return;
    _previousAimDirection = direction;
    RequestPrediction();
}

/// From the release on the last line stays until the throw takes it away.
void TrajectoryPhysicPredictor::OnModeChanged(SlingshotMode mode) {
    _aimMode = mode;
    // Sets the flag directly, because SetTracked(false) would clear the line as well.
    if (mode == SlingshotMode::Swing || mode == SlingshotMode::Toss) _isTracked = false;
}

void TrajectoryPhysicPredictor::OnSpeedProgressChanged(float progress) {
    if (_trajectoryRenderer) _trajectoryRenderer->SetSpeedProgress(progress);
    // Zero always gets through and is stored, so the next pull is measured from there: 0.03 is
    // then still ignored, 0.06 is not.
    if (progress > 0 && std::abs(_speedProgress - progress) <= SPEED_PROGRESS_MIN_DELTA) return;
    _speedProgress = progress;
    if (progress > 0) RequestPrediction();
}

void TrajectoryPhysicPredictor::OnSpinChanged(std::int32_t spin) {
    // Widened to 64 bits, as the starting value minus a negative spin would overflow 32.
    if (std::abs(static_cast<std::int64_t>(_spin) - spin) <= TILT_MIN_DELTA) return;
    _spin = spin;
    RequestPrediction();
}

void TrajectoryPhysicPredictor::OnEffectChanged(ExtraEffectHelper::ExtraEffectType effect) {
    if (effect == ExtraEffectHelper::ExtraEffectType::Critical) RequestPrediction();
}

void TrajectoryPhysicPredictor::OnBallSelected(const Text&) {
    // Changes the mass only; the next prediction picks it up.
    if (_playerData) MockObject->SetMass(_playerData->BallModel.Mass.Value());
}

void TrajectoryPhysicPredictor::Update() {
    if (!_isTracked || !_targetTransform || (_aimMode != SlingshotMode::None && _aimMode != SlingshotMode::Move))
        return;
    _cachedTargetPosition = _targetTransform->Position();
    if (_trajectoryRenderer) _trajectoryRenderer->SetBallPosition(_cachedTargetPosition);
    // The limit is squared, so the ball has to move by more than about 0.003.
    if ((_cachedTargetPosition - _prevBallPosition).SquaredLength() <= BALL_POSITION_MIN_SQR_DELTA) return;
    _prevBallPosition = _cachedTargetPosition;
    RequestPrediction();
}

void TrajectoryPhysicPredictor::AfterUpdate() {
    if (!_isTracked || !_isPredictionRequested) return;
    // The delay runs down only while a request waits. With requests in every frame, one frame
    // predicts, the next counts down and the third predicts again.
    if (_predictionDelay > 0) {
        --_predictionDelay;
        return;
    }
    Predict();
    // The request is spent even when Predict gave up early.
    _isPredictionRequested = false;
    _predictionDelay = PREDICTION_DELAY_TICK_COUNT;
}

// ---- The prediction

Vector3 TrajectoryPhysicPredictor::LinearForce() const {
    if (DataProvider) return DataProvider->GetLinearForce();
    if (!_slingshotModule || !_playerData || !_ballSelectModule || !_effectHelper) return Vector3::Zero();

    const Client::DummyPlayerModel& player = _playerData->PlayerIngameModel;
    const float speed = Launch::Speed(player.Speed.Value(), *_effectHelper, _ballSelectModule->GetLastSelectedBall());
    // The pull scales the loft and not the speed: a loft of 20 at progress 0.5 launches at 10.
    return Launch::Velocity(_slingshotModule->AimDirection(), speed, player.LoftAngle.Value() * _speedProgress);
}

Vector3 TrajectoryPhysicPredictor::AngularForce() const {
    if (DataProvider) return DataProvider->GetAngularForce();
    if (!_playerData || !_statConversionConfig) return Vector3::Zero();
    return Launch::Spin(_playerData->BallModel.Spin.Value(), *_statConversionConfig);
}

void TrajectoryPhysicPredictor::Predict() {
    if (DataProvider && _trajectoryRenderer) _trajectoryRenderer->SetSpeedProgress(1);
    const Vector3 velocity = LinearForce();
    // RollMock divides by the speed to find its step, so a throw that hardly moves must stop here.
    // The line shown before then stays.
    if (!_targetTransform || velocity.SquaredLength() < 1e-10f) return;

    // The mock still lies where the last roll ended, so place, velocity and spin are all set anew.
    MockObject->Host().SetPosition(_cachedTargetPosition);
    MockObject->SetKinematic(false);
    MockObject->SetVelocity(velocity);
    MockObject->SetAngularVelocity(AngularForce());
    const std::vector<Vector3> way = RollMock(velocity);
    MockObject->SetKinematic(true);
    if (!way.empty() && _trajectoryRenderer) _trajectoryRenderer->SetPositions(way);
}

/// The way that the line shows: from the foul line as far as the player may see, or to the edge of the lane.
std::vector<Vector3> TrajectoryPhysicPredictor::RollMock(Vector3 velocity) {
    // A trajectory value of 0.6 shows the way up to z = 10.5; without player data it is the full
    // 17.5.
    const float farthest = (_playerData ? _playerData->BallModel.Trajectory.Value() : 1) * MAX_BALL_Z_POSITION;
    // An upward speed of 3 under a gravity of 9.81 gives about 0.61 seconds. A level throw gives
    // 0, and landsNow then never holds.
    const float fallTime = FallTime(velocity, _physicScene->World().Gravity().Length());
    // The step shrinks as the speed grows, so fast and slow throws get points at similar
    // distances: speed 10 gives 0.035 seconds, or about 0.35 of lane per step at launch.
    const float baseStep = MAX_BALL_Z_POSITION / velocity.Length() / EXPECTED_ITERATION_COUNT;
    const SceneObject& mock = MockObject->Host();
    std::vector<Vector3> way;
    LanePoint previous;
    float elapsed = 0;
    for (int i = 0; i <= MAX_ITERATION_COUNT; ++i) {
        const Vector3 place = mock.Position();
        const std::optional<LanePoint> point = CutAtEdge(previous, {place.X, place.Z});
        // A point beyond the farthest z is dropped rather than cut, so the line may end up to a
        // step short of it.
        if (place.Z >= farthest || !point) return way;

        if (point->Y >= 0) {
            // The first point past the foul line is replaced by the crossing itself: from (0,
            // -0.1) to (0.02, 0.3) the line starts at x = 0.005.
            const LanePoint shown = previous.Y < 0 ? CrossingAtZ(previous, *point, 0) : *point;
            way.push_back({shown.X, Constants::TRAJECTORY_RENDER_Y_POSITION, shown.Y});
        }
        const bool landsNow = elapsed < fallTime && fallTime < elapsed + baseStep;
        const float step = landsNow ? elapsed + baseStep - fallTime : baseStep;
        // The whole track shares one material, so its friction has to follow the ball and be set
        // before each step.
        TrackMaterial->Friction = _trackFriction->GetFrictionForPosition(place);
        _physicScene->Simulate(step);
        elapsed += step;
        previous = *point;
    }
    // Reached when the ball neither gets far enough nor leaves the lane in 601 steps, for example
    // because it stops. The points gathered so far are still shown.
    LogWarning("gameplay", "OVERFLOW ITERATION COUNT!!");
    return way;
}

}    // namespace Game
