/*
 * Paints streaks that fly outwards around the middle of the area, and fades them in and out. Play
 * and Stop only say which way the strength goes; Update moves the strength and the clock, and
 * Paint works out each streak from the clock, the power and its index, so no list of streaks is
 * kept.
 */
#include "match_flow/hud/speed_streaks.h"

#include "engine/animation/tween.h"
#include "engine/render/paint.h"
#include "engine/scene/time.h"

namespace Game {

void SpeedStreaks::Play(float throwPower) {
    _power = Engine::Clamp01(throwPower);
    _isPlaying = true;
}

void SpeedStreaks::Stop() { _isPlaying = false; }

void SpeedStreaks::Update() {
    constexpr float Strongest = 0.35f, Seconds = 0.25f;
    // 0.35 in 0.25 s is 1.4 a second, so a full fade takes as long at any frame rate.
    const float step = Strongest / Seconds * Time::FrameSeconds();
    _strength = std::clamp(_strength + (_isPlaying ? step : -step), 0.0f, Strongest);
    _time += Time::FrameSeconds();
}

void SpeedStreaks::Paint(const Engine::Painting& painting) {
    if (_strength <= 0) return;
    constexpr int Count = 34;
    constexpr float Widest = 16, FlightSeconds = 0.3f;
    const Rect area = Area().Area();
    // The hole left free shrinks with the power: 95% of the reach at 0, 40% at 1.
    const float reach = area.Size().Length() / 2, hole = reach * Engine::Mix(0.95f, 0.4f, _power);
    const Color clear = Color::White().WithAlpha(0), white = Color::White().WithAlpha(_strength);
    for (int i = 0; i < Count; ++i) {
        // Each flight has its own direction.
        const float flown = _time / FlightSeconds * (0.7f + 0.6f * Paint::Chance(i, 1)) + Paint::Chance(i, 2);
        // A number for each flight that no other streak shares: streak 3 has 3, then 37, then 71,
        // and so gets a new direction and width each time.
        const int flight = i + Count * static_cast<int>(flown);
        const float from = Engine::Mix(hole, reach, Paint::Fraction(flown)), length = reach * 0.3f;
        Engine::Painting turned = painting;
        const float degrees = 360 * Paint::Chance(flight, 3);
        turned.Place = painting.Place *
                       Engine::Affine{Paint::Turned({1, 0}, degrees), Paint::Turned({0, 1}, degrees), area.Center()};
        const float half = Widest * (0.3f + 0.7f * Paint::Chance(flight, 4)) / 2;
        turned.AddPlain({{from, -half}, {from + length, half}}, {clear, clear, white, white});
    }
}

}    // namespace Game
