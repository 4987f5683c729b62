/*
 * Draws the predicted path as a line that begins at the ball, with a picture that runs along it.
 * SetPositions and SetBallPosition both go through UpdateLine, which moves the stored points
 * sideways under the ball and gives the renderer a copy with a hook at its end. Update runs the
 * picture from the first path that has points until Clear.
 */
#include "gameplay/prediction/trajectory_prediction_renderer.h"

#include <algorithm>
#include <cmath>

#include "common/constants.h"
#include "common/game_parameters.h"
#include "engine/scene/time.h"

using namespace Engine;

namespace Game {
namespace {

constexpr float MAX_OFFSET_SPEED = 5;    // pictures a second at power 1

/// A ball that spins leaves its straight way mostly beyond the end of the line. There the line bends much more than the
/// ball does, so that one sees to which side it will go, and how much. It ends at the edge of the lane.
void AddHook(std::vector<Vector3>& line) {
    constexpr float Length = 1.8f, Exaggeration = 40, MostDegrees = 60, LeastDegrees = 3;
    constexpr int Steps = 12;
    // With three points both directions below would come from the same pair, and the bend would be
    // zero.
    if (line.size() < 4 || std::abs(line.back().X) > Constants::TRACK_WIDTH_HALF) return;
    const auto direction = [&line](std::size_t from) {
        const Vector3 step = line[from + 1] - line[from];
        return std::atan2(step.X, step.Z);
    };
    const float start = direction(1), end = direction(line.size() - 2);
    const float most = MostDegrees * DegreesToRadians;
    // A line that turns by 1 degree gets a hook of 40, one that turns by 2 is held at 60 instead
    // of 80, and below 0.075 degrees there is none.
    const float bend = std::clamp((end - start) * Exaggeration, -most, most);
    if (std::abs(bend) < LeastDegrees * DegreesToRadians) return;
    for (int i = 1; i <= Steps; ++i) {
        const float angle = end + bend * static_cast<float>(i) / Steps;
        const Vector3 next = line.back() + Vector3{std::sin(angle), 0, std::cos(angle)} * (Length / Steps);
        if (std::abs(next.X) > Constants::TRACK_WIDTH_HALF) return;
        line.push_back(next);
    }
}

}    // namespace

void TrajectoryPredictionRenderer::Clear() {
    _positions.clear();
    Renderer->SetPoints({});
    _isScrolling = false;
    _textureOffset = _speedProgress = 0;
}

void TrajectoryPredictionRenderer::SetSpeedProgress(float progress) {
    _speedProgress = progress;
    const Color color = GameParameters::GetColorForAimProgress(progress);
    Renderer->Colors.Colors = {{0, color}};
    Renderer->Colors.Alphas = {{0, 0}, {0.05f, 1}, {0.8f, 1}, {1, 0}};
}

void TrajectoryPredictionRenderer::SetPositions(const std::vector<Vector3>& positions) {
    // Until a ball position is known the path's own start stands in for it, so the first line is
    // not shifted.
    if (!_hasPositions && !positions.empty()) _ballPosition = positions[0];
    _hasPositions = true;
    _positions = positions;
    UpdateLine();
    if (!positions.empty()) _isScrolling = true;
}

void TrajectoryPredictionRenderer::SetBallPosition(Vector3 position) {
    if (IsNear(position, _ballPosition)) return;
    _ballPosition = position;
    UpdateLine();
}

void TrajectoryPredictionRenderer::UpdateLine() {
    if (_positions.empty()) return;
    const float aside = _ballPosition.X - _positions[0].X;
    // The stored points move themselves, so the next call adds only what is still lacking: with
    // the ball at 0.3 and the start at 0.1 they move by 0.2, then by 0.
    for (Vector3& point : _positions) point.X += aside;
    std::vector<Vector3> line = _positions;
    AddHook(line);
    Renderer->SetPoints(line);
}

void TrajectoryPredictionRenderer::Update() {
    if (!_isScrolling) return;
    if (const Ref<Material>& material = Renderer->SharedMaterial()) material->SetMainTextureOffset({_textureOffset, 0});
    _textureOffset -= _speedProgress * MAX_OFFSET_SPEED * Time::FrameSeconds();
    // Keeps the offset small; on a repeating picture -1.02 and -0.02 look the same.
    if (_textureOffset < -1) _textureOffset += 1;
}

}    // namespace Game
