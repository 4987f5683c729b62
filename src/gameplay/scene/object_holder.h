#pragma once

#include "engine/render/camera.h"
#include "engine/ui/canvas.h"

namespace Engine {
class PhysicsMaterial;
}

namespace Game {

class Ball;
class BallFollow;
class CameraFollowController;
class GameAnimationsStateController;
class IngameFXManager;
class PindeckGlowBlink;
class PinHolder;
class SlingshotObject;
class TrackFriction;
class TrajectoryPredictorManager;
class UnitAnimator;

/// The working objects of the match scene. Every kind of match finds it on a root of the scene and
/// reaches the scene only through it.
class ObjectHolder : public Component {
public:
    Handle<Game::Ball> Ball;
    Handle<Game::PinHolder> PinHolder;
    Ref<Engine::PhysicsMaterial> PinTopMaterial;
    Handle<TrajectoryPredictorManager> TrajectoryPredictionManager;
    Handle<Game::TrackFriction> TrackFriction;
    Handle<Game::SlingshotObject> SlingshotObject;
    Handle<Camera> InGameCamera;
    Ref<InterfaceCamera> UICamera;
    Handle<CameraFollowController> FollowController;
    Handle<Game::IngameFXManager> IngameFXManager;
    Handle<GameAnimationsStateController> GameAnimationController;
    Handle<Game::UnitAnimator> UnitAnimator;
    Handle<Game::BallFollow> BallFollow;
    Handle<Game::PindeckGlowBlink> PindeckGlowBlink;

    SceneObject* BallObject() const;    // null: there is no ball
};

}    // namespace Game
