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

/// Shows as much from side to side as a phone of 9 to 16 does.
float FittedToWidth(float fieldOfView) {
    const float slimness = std::max(1.0f, Screen::Height() * 9.0f / (Screen::Width() * 16.0f));
    const float half = std::tan(fieldOfView / 2 * Engine::DegreesToRadians) * slimness;
    return 2 * std::atan(half) / Engine::DegreesToRadians;
}

}    // namespace

/// It comes a little nearer as the ball hits.
float PinsView::Closeness() const {
    constexpr float BeforeTheHit = 0.7f, SecondsNearing = 0.25f, SecondsBack = 0.8f;
    const float nearing = Engine::Eased(Ease::OutCubic, Engine::Clamp01(_secondsAmongPins / SecondsNearing));
    const float back = Engine::Eased(Ease::InOutSine, Engine::Clamp01(_secondsDrawingBack / SecondsBack));
    return Engine::Mix(BeforeTheHit, 1, nearing) * (1 - back);
}

void PinsView::AfterUpdate() {
    const float ball = Ball ? Ball->Position().Z : 0;
    const bool wasThrown = std::exchange(_isThrown, ball > HeadPin / 2);
    if (_isThrown) _ballPlace = ball;    // back at the foul line it leaves the view as it is
    if (_isThrown && !wasThrown) {
        _isDrawingBack = false;
        _secondsAmongPins = _secondsDrawingBack = 0;
    }
    if (_ballPlace >= HeadPin) _secondsAmongPins += Time::FrameSeconds();
    if (_isDrawingBack) _secondsDrawingBack += Time::FrameSeconds();

    const float closeness = Closeness();
    Vector3 place = Engine::Mix(Far.Place, Near.Place, closeness);
    place.Z -= Positive(place.Z + WayToBall - _ballPlace);
    Host().SetPosition(place);
    Host().SetRotation(Quaternion::LookRotation(Engine::Mix(Far.LooksAt, Near.LooksAt, closeness) - place));
    Host().Find<VirtualCamera>()->FieldOfView =
        FittedToWidth(Engine::Mix(Far.FieldOfView, Near.FieldOfView, closeness));
}

}    // namespace Game
