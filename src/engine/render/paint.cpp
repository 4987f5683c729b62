#include "engine/render/paint.h"

#include <cstdint>

namespace Engine::Paint {

float Chance(int number, int seed) {
    auto n = std::uint32_t(number) * 747796405u + std::uint32_t(seed) * 2891336453u + 12345u;
    n = ((n >> ((n >> 28) + 4)) ^ n) * 277803737u;
    return float((n >> 22) ^ n) * (1.0f / 4294967296.0f);
}

float Noise(Vector2 point, int seed) {
    const float left = std::floor(point.X), top = std::floor(point.Y);
    const float x = point.X - left, y = point.Y - top;
    const float sx = x * x * (3 - 2 * x), sy = y * y * (3 - 2 * y);
    const auto at = [&](int dx, int dy) { return Chance(int(left) + dx + (int(top) + dy) * 7919, seed); };
    const float upper = at(0, 0) + (at(1, 0) - at(0, 0)) * sx, lower = at(0, 1) + (at(1, 1) - at(0, 1)) * sx;
    return upper + (lower - upper) * sy;
}

float Cloud(Vector2 point, int layers, int seed) {
    float sum = 0, weight = 0.5f, whole = 0;
    for (int layer = 0; layer < layers; ++layer) {
        sum += Noise(point, seed + layer) * weight;
        whole += weight;
        point = point * 2.03f + Vector2{17.3f, 9.1f};
        weight *= 0.5f;
    }
    return sum / whole;
}

float Segment(Vector2 point, Vector2 from, Vector2 to, float radius) {
    const Vector2 way = to - from, on = point - from;
    const float share = Clamp01(Dot(on, way) / way.SquaredLength());
    return (on - way * share).Length() - radius;
}

float Polygon(Vector2 point, const std::vector<Vector2>& corners) {
    float distance = 1e9f;
    bool isInside = false;
    for (std::size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++) {
        const Vector2 a = corners[i], b = corners[last];
        distance = std::min(distance, Segment(point, a, b, 0));
        if ((a.Y > point.Y) != (b.Y > point.Y) && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
            isInside = !isInside;
    }
    return isInside ? -distance : distance;
}

float Star(Vector2 point, int tips, float outer, float inner) {
    std::vector<Vector2> corners;
    for (int i = 0; i < tips * 2; ++i) {
        const float angle = float(M_PI) * i / tips;
        const float radius = i % 2 ? inner : outer;
        corners.push_back({radius * std::sin(angle), -radius * std::cos(angle)});
    }
    return Polygon(point, corners);
}

Color Over(Color above, Color below) {
    const float alpha = above.A + below.A * (1 - above.A);
    if (alpha <= 0) return Color::Clear();
    const auto mix = [&](float a, float b) { return (a * above.A + b * below.A * (1 - above.A)) / alpha; };
    return {mix(above.R, below.R), mix(above.G, below.G), mix(above.B, below.B), alpha};
}

}    // namespace Engine::Paint
