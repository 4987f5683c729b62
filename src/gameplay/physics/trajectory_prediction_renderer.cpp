#include "gameplay/physics/trajectory_prediction_renderer.h"

#include "engine/scene/time.h"
#include "gameplay/physics/game_parameters.h"

using namespace Engine;

namespace Game {
namespace {

constexpr float MAX_OFFSET_SPEED = 5;    // pictures a second at power 1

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
    Renderer->Colors.Alphas = {{0, 0}, {0.05f, 1}, {0.7f, 1}, {1, 0}};
}

void TrajectoryPredictionRenderer::SetPositions(const std::vector<Vector3>& positions) {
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
    for (Vector3& point : _positions) point.X += aside;
    Renderer->SetPoints(_positions);
}

void TrajectoryPredictionRenderer::Update() {
    if (!_isScrolling) return;
    if (const Ref<Material>& material = Renderer->SharedMaterial()) material->SetMainTextureOffset({_textureOffset, 0});
    _textureOffset -= _speedProgress * MAX_OFFSET_SPEED * Time::FrameSeconds();
    if (_textureOffset < -1) _textureOffset += 1;
}

}    // namespace Game
