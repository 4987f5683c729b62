/*
 * Normalizes vectors, measures the angle between them and prints them.
 */
#include "engine/math/vector.h"

namespace Engine {
namespace {

constexpr float ShortestLength = 1e-5f;

template <class V>
V Normalize(V v) {
    const float length = v.Length();
    // Too short a vector gives exact zeros, so callers can compare the result with Zero().
    return length > ShortestLength ? v / length : V{};
}

}    // namespace

Vector2 Vector2::Normalized() const { return Normalize(*this); }
Vector3 Vector3::Normalized() const { return Normalize(*this); }

float AngleBetween(Vector3 a, Vector3 b) {
    const float lengths = std::sqrt(a.SquaredLength() * b.SquaredLength());
    if (lengths < 1e-15f) return 0;
    // Rounding can lift the cosine of parallel vectors just above 1, where std::acos gives
    // not-a-number.
    return std::acos(Clamp(Dot(a, b) / lengths, -1, 1)) * RadiansToDegrees;
}

std::ostream& operator<<(std::ostream& out, Vector2 v) { return out << '(' << v.X << ", " << v.Y << ')'; }
std::ostream& operator<<(std::ostream& out, Vector3 v) {
    return out << '(' << v.X << ", " << v.Y << ", " << v.Z << ')';
}

}    // namespace Engine
