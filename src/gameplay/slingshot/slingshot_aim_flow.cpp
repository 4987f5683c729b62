/*
 * Redraws the band between two objects in each update, from their present places and the speed
 * progress last set. Align rebuilds points, widths, colour and transparency, and Update then
 * slides the picture along the band. Without a ball from SetRootTransform both do nothing.
 */
#include "gameplay/slingshot/slingshot_aim_flow.h"

#include <algorithm>

#include "common/game_parameters.h"
#include "engine/scene/time.h"

using namespace Engine;

namespace Game {
namespace {

constexpr float MAX_OFFSET_SPEED = 3;
constexpr float MIN_POSITION_STEP = 0.05f;    // metres
constexpr float MIN_FLOW_WIDTH = 0.02f, MAX_FLOW_WIDTH = 0.2f;
constexpr float FadeFrom = 0.09f, FadeTo = 0.13f;    // metres from each end

}    // namespace

void SlingshotAimFlow::OnActivated() {
    _speedProgress = 1;
    _textureOffset = 0;
    Renderer->OwnMaterial();
    Align();
}

void SlingshotAimFlow::Align() {
    if (!_ball) return;
    const Vector3 start = IsInversed ? MovedObject->Position() : _ball->Position();
    const Vector3 end = IsInversed ? _ball->Position() : MovedObject->Position();
    const float length = (start - end).Length();
    const Vector3 direction = (start - end).Normalized();

    std::vector<Vector3> points;
    std::vector<Vector2> widths;
    // Power 0 gives 0.2 m, 0.5 gives 0.11 and 1 gives 0.02; the clamp keeps overpower from making
    // it thinner still.
    const float middleWidth = MAX_FLOW_WIDTH - (MAX_FLOW_WIDTH - MIN_FLOW_WIDTH) * Clamp01(_speedProgress);
    for (float at = 0; at < length; at += MIN_POSITION_STEP) {
        points.push_back(end + direction * at);
        // Runs from -1 at one end over 0 in the middle to 1 at the other; squared, it leaves the
        // ends at full width and narrows the band between them.
        const float fromMiddle = 2 * at / length - 1;
        const float share = std::min(fromMiddle * fromMiddle, 1.0f);
        widths.push_back({at / length, middleWidth + share * (MAX_FLOW_WIDTH - middleWidth)});
    }
    if (points.empty()) points.push_back(end);
    // The steps stop short of the start, so this puts the last point right on it; a band without
    // length still gets two points.
    points.push_back(end + direction * length);
    std::vector<Curve::Key> keys;
    for (const Vector2 width : widths) keys.push_back({width.X, width.Y});
    Renderer->SetPoints(std::move(points));
    Renderer->Width = Curve(std::move(keys));

    Renderer->Colors.Colors = {{0, GameParameters::GetColorForAimProgress(_speedProgress)}};
    // The keys are shares of the length, and a length of 0 would be divided by. A band of 1 m is
    // opaque from 0.13 to 0.87.
    if (length > 0)
        Renderer->Colors.Alphas = {{FadeFrom / length, 0},
                                   {FadeTo / length, 1},
                                   {(length - FadeTo) / length, 1},
                                   {(length - FadeFrom) / length, 0}};
}

void SlingshotAimFlow::Update() {
    if (!_ball) return;
    Align();
    Renderer->OwnMaterial()->SetMainTextureOffset({_textureOffset, 0});
    _textureOffset -= _speedProgress * MAX_OFFSET_SPEED * Time::FrameSeconds();
    // The picture repeats, so a shift by a whole one is not seen, and the offset stays small.
    if (_textureOffset < -1) _textureOffset += 1;
}

}    // namespace Game
