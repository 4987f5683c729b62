#include "gameplay/cameras/pins_view.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "common/constants.h"
#include "engine/animation/ease.h"
#include "engine/animation/tween.h"
#include "engine/render/screen.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Game {
namespace {

constexpr float HeadPin = Constants::TRACK_LENGTH - Constants::BallRadius;    // the ball's middle as it comes there
constexpr float WayToBall = 1.9f;                                             // so far the view stays behind it

/// The larger one of the value and 0, without a corner: the view comes to a halt softly.
float Positive(float value) { return (value + std::sqrt(value * value + 0.25f)) / 2; }

/// Half the height of the picture, one metre away.
float HalfHeight(float fieldOfView) { return std::tan(fieldOfView / 2 * Engine::DegreesToRadians); }

/// Shows as much from side to side as a phone of 9 to 16 does.
float FittedToWidth(float fieldOfView) {
    const float slimness = std::max(1.0f, Screen::Height() * 9.0f / (Screen::Width() * 16.0f));
    return 2 * std::atan(HalfHeight(fieldOfView) * slimness) / Engine::DegreesToRadians;
}

}    // namespace

/// It comes a little nearer as the ball hits.
float PinsView::Closeness() const {
    constexpr float BeforeTheHit = 0.7f, SecondsNearing = 0.25f;
    const float nearing = Engine::Eased(Ease::OutCubic, Engine::Clamp01(_secondsAmongPins / SecondsNearing));
    return Engine::Mix(BeforeTheHit, 1, nearing) * (1 - BackShare());
}

float PinsView::BackShare() const {
    constexpr float SecondsBack = 0.8f;
    return Engine::Eased(Ease::InOutSine, Engine::Clamp01(_secondsDrawingBack / SecondsBack));
}

/// As far as a ball at the edge needs to be whole in the picture, but for the pins at the other edge.
float PinsView::Aside(const Framing& framing, Vector3 ball) {
    constexpr float BackRow = 19.08f, OuterPin = 0.52f, Margin = 0.02f;    // metres
    const auto reach = [&](float z) {
        return HalfHeight(framing.FieldOfView) * 9 / 16 * (z - framing.Place.Z) - Margin;
    };
    if (_isThrown && ball.Z < HeadPin)
        _ballBeyond = std::copysign(std::max(0.0f, std::abs(ball.X) + Constants::BallRadius - reach(ball.Z)), ball.X);
    const float most = std::max(0.0f, reach(BackRow) - OuterPin);
    return std::clamp(_ballBeyond, -most, most) * (1 - BackShare());
}

void PinsView::AfterUpdate() {
    const Vector3 ball = Ball ? Ball->Position() : Vector3{};
    const bool wasThrown = std::exchange(_isThrown, ball.Z > HeadPin / 2);
    if (_isThrown) _ballPlace = ball.Z;    // back at the foul line it leaves the view as it is
    if (_isThrown && !wasThrown) {
        _isDrawingBack = false;
        _secondsAmongPins = _secondsDrawingBack = 0;
    }
    if (_ballPlace >= HeadPin) _secondsAmongPins += Time::FrameSeconds();
    if (_isDrawingBack) _secondsDrawingBack += Time::FrameSeconds();

    const float closeness = Closeness();
    Framing framing{Engine::Mix(Far.Place, Near.Place, closeness), Engine::Mix(Far.LooksAt, Near.LooksAt, closeness),
                    Engine::Mix(Far.FieldOfView, Near.FieldOfView, closeness)};
    framing.Place.Z -= Positive(framing.Place.Z + WayToBall - _ballPlace);
    Host().SetRotation(Quaternion::LookRotation(framing.LooksAt - framing.Place));
    Host().SetPosition(framing.Place + Vector3{Aside(framing, ball), 0, 0});
    Host().Find<VirtualCamera>()->FieldOfView = FittedToWidth(framing.FieldOfView);
}

}    // namespace Game
