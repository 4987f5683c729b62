/*
 * Registers the scene in which throws are predicted: a separate physics space with its own track,
 * borders and mock ball, all wired into a TrajectoryPhysicPredictor.
 */
#include "engine/physics/physics_space.h"
#include "gameplay/physics/lane.h"
#include "gameplay/prediction/trajectory_physic_predictor.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"

namespace Game {
namespace {

const RegisterScene PhysicScene{TrajectoryPredictorManager::PHYSIC_SCENE_NAME, [] {
                                    const Ref<SceneObject> root = SceneObject::Create("Prediction");
                                    root->Add<SeparateSpace>();
                                    // The same material goes to the track and to the predictor,
                                    // which rewrites its friction before each step of a roll.
                                    const auto track = Lane::MakeTrackMaterial();
                                    const Ref<SceneObject> borders = Lane::BuildTrack(*root, track);
                                    // The borders stay off until SwitchBorders turns them on.
                                    borders->SetActive(false);
                                    const Ref<Body> mock = Lane::AddBallBody(*root->AddChild("MockBall"));
                                    // The mock is held still here; Predict releases it for the
                                    // length of a roll.
                                    mock->SetKinematic(true);
                                    root->Add<TrajectoryPhysicPredictor>([&](TrajectoryPhysicPredictor& predictor) {
                                        predictor.MockObject = mock;
                                        predictor.TrackMaterial = track;
                                        predictor.BorderHolder = borders;
                                    });
                                }};

}    // namespace
}    // namespace Game
