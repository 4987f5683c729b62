#pragma once

#include "engine/scene/scene.h"

namespace Game {

class TrajectoryPhysicPredictor;
class TrajectoryPredictionRenderer;

/// Loads the lane that the prediction rolls its ball on.
class TrajectoryPredictorManager : public Component {
public:
    static constexpr std::string_view PHYSIC_SCENE_NAME = "PhysicScene";

    Handle<TrajectoryPredictionRenderer> PredictionRenderer;    // set by the scene

    void LoadPhysics(const Callback<>& onLoaded);    // takes some frames
    void UnloadPhysics();
    Ref<TrajectoryPhysicPredictor> TrajectoryPredictor() const;    // none until loaded

    void OnCreated() override;

private:
    Routine LoadScene(Callback<> onLoaded);

    Handle<TrajectoryPhysicPredictor> _trajectoryPredictor;
};

}    // namespace Game
