#pragma once

#include <array>

#include "common/fame_points_values_types.h"
#include "engine/math/curve.h"
#include "engine/render/particles.h"
#include "engine/scene/scene_object.h"

namespace Game {

/// Hearts that rise around the ball while the player aims, the more the better the throw would please the hall. They
/// follow the ball along the lane.
class FamePointFXHolder : public Component {
public:
    using Kind = Constants::FamePointsValuesTypes;

    static Ref<FamePointFXHolder> Add(SceneObject& parent);

    void Setup(SceneObject& ball) { _ball = &ball; }
    void ShowPredictedFP(Kind kind, float progress);    // of the most that this kind gives
    void ResetScores();
    void StopEmittion();    // what flies flies on
    void Clear();

    void AfterUpdate() override;
    void OnDestroy() override;

private:
    struct FamePointFX {
        Kind Type;
        Handle<Particles> Hearts;
        float Score = 0;
    };

    std::array<FamePointFX, 3> _effects;
    Handle<SceneObject> _ball;
};

}    // namespace Game
