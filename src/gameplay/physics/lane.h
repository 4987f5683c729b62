#pragma once

#include "engine/physics/physics_material.h"
#include "gameplay/ball/ball.h"
#include "gameplay/physics/experiment_scene_holder.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/pins/pin_holder.h"

/// The solid things of a lane: what the ball rolls on, the pins and the box around them. How they look is
/// added by others. The surfaces were tuned together: change one and the pin action changes.
namespace Game::Lane {

/// How the boards can grip the ball: the presets of `TrackFriction`. On dry ones it curves from the start.
enum Boards { HouseOil, DryBoards };

/// The boards under the ball. A second lane that only the prediction uses has its own.
Ref<PhysicsMaterial> MakeTrackMaterial();

/// The boards and, as a child that can be switched, the borders of a beginner's lane, which comes back.
Ref<SceneObject> BuildTrack(SceneObject& parent, const Ref<PhysicsMaterial>& track);
void BuildGutters(SceneObject& parent);
/// Deck, side walls and back wall; the pit behind is open.
Ref<ExperimentSceneHolder> BuildPinBox(SceneObject& parent, const Ref<PhysicsMaterial>& deck);
Ref<PhysicsMaterial> MakeDeckMaterial();

Ref<Ball> BuildBall(SceneObject& parent);
/// A ball's body alone, as it lies on the lane.
Ref<Body> AddBallBody(SceneObject& object);
Ref<PinHolder> BuildPins(SceneObject& parent, const Ref<PhysicsMaterial>& pinTop);
Ref<PhysicsMaterial> MakePinTopMaterial();
Ref<TrackFriction> BuildFriction(SceneObject& parent, const Ref<PhysicsMaterial>& track,
                                 const Ref<PhysicsMaterial>& deck, const Ref<SceneObject>& borders,
                                 const Ref<Ball>& ball);

}    // namespace Game::Lane
