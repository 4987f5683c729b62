#pragma once

#include <algorithm>
#include <cmath>

#include "engine/render/in_parallel.h"
#include "engine/render/picture.h"

/// For pictures that are painted by code: wood, cloth, signs, icons. Shapes are distances: below 0
/// inside, above 0 outside, in the units of the point.
namespace Engine::Paint {

/// A smooth, random-looking value 0…1 that is always the same at the same point.
float Noise(Vector2 point, int seed = 0);
/// Several noises, each finer and weaker.
float Cloud(Vector2 point, int layers, int seed = 0);
/// A random-looking number 0…1 for a whole number.
float Chance(int number, int seed = 0);

inline float Smooth(float from, float to, float value) {
    const float share = Clamp01((value - from) / (to - from));
    return share * share * (3 - 2 * share);
}

/// What is behind the point, for patterns that repeat.
inline float Fraction(float value) { return value - std::floor(value); }

inline float Disc(Vector2 point, float radius) { return point.Length() - radius; }
inline float Box(Vector2 point, Vector2 half, float rounding = 0) {
    const Vector2 d{std::abs(point.X) - half.X + rounding, std::abs(point.Y) - half.Y + rounding};
    return Vector2{std::max(d.X, 0.0f), std::max(d.Y, 0.0f)}.Length() + std::min(std::max(d.X, d.Y), 0.0f) - rounding;
}
float Segment(Vector2 point, Vector2 from, Vector2 to, float radius);
float Polygon(Vector2 point, const std::vector<Vector2>& corners);
float Star(Vector2 point, int tips, float outer, float inner);
inline Vector2 Turned(Vector2 point, float degrees) {
    const float c = std::cos(degrees * DegreesToRadians), s = std::sin(degrees * DegreesToRadians);
    return {point.X * c + point.Y * s, point.Y * c - point.X * s};
}

/// Gives each pixel the colour of its middle; the point runs 0…1 from the top left corner. The work is
/// shared between threads, so the function must change nothing.
template <class ColorAt>
void Fill(Picture& picture, const ColorAt& colorAt) {
    picture.Pixels.resize(std::size_t(picture.Width) * picture.Height);
    const int threads = picture.Height < 128 ? 1 : AllHands;    // small ones are done before a thread has begun
    InParallel(picture.Height, threads, [&](int y) {
        for (int x = 0; x < picture.Width; ++x)
            picture.Pixels[std::size_t(y) * picture.Width + x] =
                PackColor(colorAt(Vector2{(x + 0.5f) / picture.Width, (y + 0.5f) / picture.Height}));
    });
    ++picture.Version;
}

/// One colour over another by its opacity.
Color Over(Color above, Color below);

}    // namespace Engine::Paint

namespace Paint = Engine::Paint;
