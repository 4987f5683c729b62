#pragma once

#include <vector>

#include "engine/render/line.h"

namespace Game {

/// The line on the lane that shows where the ball will roll. Its picture runs faster with more power.
class TrajectoryPredictionRenderer : public Component {
public:
    Handle<Line> Renderer;    // set by the scene, with a material of its own

    void Clear();
    void SetSpeedProgress(float progress);
    void SetPositions(const std::vector<Vector3>& positions);
    void SetBallPosition(Vector3 position);    // the line begins at the ball, also while it is moved sideways
    const std::vector<Vector3>& Positions() const { return _positions; }

    void Update() override;

private:
    void UpdateLine();

    float _textureOffset = 0;
    float _speedProgress = 0;
    bool _isScrolling = false;
    bool _hasPositions = false;    // since the start
    std::vector<Vector3> _positions;
    Vector3 _ballPosition;
};

}    // namespace Game
