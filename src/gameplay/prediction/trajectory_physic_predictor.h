#pragma once

#include <limits>
#include <vector>

#include "engine/physics/body.h"
#include "engine/physics/physics_space.h"
#include "foundation/state/subscriptions.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "player/player_data.h"

namespace Game {

class BallSelectModule;
class TrackFriction;
class TrajectoryPredictionRenderer;

/// Launch values for a prediction that belongs to no player.
class IPredictorDataProvider : public Object {
public:
    virtual Vector3 GetLinearForce() = 0;
    virtual Vector3 GetAngularForce() = 0;
};

/// Rolls a second ball down a lane of its own, as the real one would roll if it were thrown now, and gives
/// its way to the line on the real lane. It predicts when something has changed, every second frame at most.
class TrajectoryPhysicPredictor : public Component {
public:
    // Set by the scene.
    Handle<Body> MockObject;
    Ref<PhysicsMaterial> TrackMaterial;
    Handle<SceneObject> BorderHolder;

    Ref<IPredictorDataProvider> DataProvider;    // none: the player's throw

    // Once a match.
    void SetPhysicScene(const Ref<PhysicsSpace>& space) { _physicScene = space; }
    void SetTrajectoryRenderer(const Ref<TrajectoryPredictionRenderer>& renderer);
    void SetTargetObject(const Ref<SceneObject>& target);
    void SetTrackFriction(const Ref<TrackFriction>& trackFriction);
    void SetPlayerData(const Ref<Client::IPlayerData>& playerData);
    void SetSlingshotModule(const Ref<ISlingshot>& slingshot);
    void SetBallSelectModule(const Ref<BallSelectModule>& ballSelectModule);
    void SetExtraEffectHelper(const Ref<ExtraEffectHelper>& effectHelper);
    void SwitchBorders(bool areShown) { BorderHolder->SetActive(areShown); }
    void ClearPredictor();

    bool IsTracked() const { return _isTracked; }
    void SetTracked(bool isTracked);    // switched off, the line goes
    void RequestPrediction() { _isPredictionRequested = true; }
    void Reset();

    void Update() override;
    void AfterUpdate() override;

private:
    void Predict();
    std::vector<Vector3> RollMock(Vector3 velocity);
    Vector3 LinearForce() const;
    Vector3 AngularForce() const;

    void OnAimDirectionChanged(float directionAngle);
    void OnModeChanged(Core::SlingshotMode mode);
    void OnSpeedProgressChanged(float progress);
    void OnSpinChanged(std::int32_t spin);
    void OnEffectChanged(ExtraEffectHelper::ExtraEffectType effect);
    void OnBallSelected(const Text& ballId);

    Handle<SceneObject> _targetTransform;    // the real ball
    Handle<ISlingshot> _slingshotModule;
    Handle<BallSelectModule> _ballSelectModule;
    Handle<ExtraEffectHelper> _effectHelper;
    Handle<TrackFriction> _trackFriction;
    Handle<Client::IPlayerData> _playerData;
    Handle<TrajectoryPredictionRenderer> _trajectoryRenderer;
    Handle<PhysicsSpace> _physicScene;
    Ref<Shared::Messages::Configs::StatConversionConfig> _statConversionConfig;
    Subscriptions _heard;    // of what is set once a match

    Vector3 _prevBallPosition, _cachedTargetPosition;
    bool _isPredictionRequested = false;
    int _predictionDelay = 0;    // frames
    Core::SlingshotMode _aimMode = Core::SlingshotMode::None;
    std::int32_t _spin = std::numeric_limits<std::int32_t>::max();
    float _speedProgress = 0;
    Vector3 _previousAimDirection = Vector3::Forward();
    bool _isTracked = false;
};

}    // namespace Game
