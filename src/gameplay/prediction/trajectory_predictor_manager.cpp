/*
 * Loads the physics scene beside the present one, waits until it is there, and joins its predictor
 * to that scene's own space and to the line renderer. Until LoadScene has run to its end,
 * TrajectoryPredictor has nothing to give.
 */
#include "gameplay/prediction/trajectory_predictor_manager.h"

#include "engine/physics/physics_space.h"
#include "gameplay/prediction/trajectory_physic_predictor.h"
#include "gameplay/prediction/trajectory_prediction_renderer.h"

using namespace Engine;

namespace Game {

void TrajectoryPredictorManager::OnCreated() { PredictionRenderer->Clear(); }

void TrajectoryPredictorManager::LoadPhysics(const Callback<>& onLoaded) { StartRoutine(LoadScene(onLoaded)); }

// Takes the callback by value, since a reference could dangle once the routine waits.
Routine TrajectoryPredictorManager::LoadScene(Callback<> onLoaded) {
    const Ref<SceneLoad> load = Scenes::LoadAdditive(PHYSIC_SCENE_NAME);
    const auto isDone = [load] { return load->IsDone(); };
    co_await Until(isDone);

    const Ref<TrajectoryPhysicPredictor> predictor = load->Loaded()->FindOnRoots<TrajectoryPhysicPredictor>();
    predictor->SetPhysicScene(&predictor->Host().Find<SeparateSpace>()->Space());
    predictor->SetTrajectoryRenderer(PredictionRenderer.Lock());
    _trajectoryPredictor = predictor;
    // Comes last, so that the callback can already use TrajectoryPredictor.
    onLoaded();
}

Ref<TrajectoryPhysicPredictor> TrajectoryPredictorManager::TrajectoryPredictor() const {
    return _trajectoryPredictor.Lock();
}

void TrajectoryPredictorManager::UnloadPhysics() { Scenes::Unload(PHYSIC_SCENE_NAME); }

}    // namespace Game
