#pragma once

#include "engine/math/vector.h"

namespace Engine {

/// A rotation. `a * b` applies b first. Angles are degrees.
struct Quaternion {
    float X = 0, Y = 0, Z = 0, W = 1;

    static constexpr Quaternion Identity() { return {}; }
    static Quaternion AngleAxis(float degrees, Vector3 axis);
    /// Yaw (y) after pitch (x) after roll (z).
    static Quaternion FromEuler(Vector3 degrees);
    /// The rotation that turns forward to `forward` with `up` as nearly up as it can be.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::Up());

    /// Each angle in 0…360. Pitch stays within 90 degrees of level, so an upright pin that has spun
    /// all the way round still reads as upright.
    Vector3 ToEuler() const;

    Quaternion operator*(const Quaternion& b) const;
    Vector3 operator*(Vector3 v) const;
    constexpr Quaternion Inverse() const { return {-X, -Y, -Z, W}; }    // of a unit rotation
    Quaternion Normalized() const;
    constexpr bool operator==(const Quaternion&) const = default;
};

constexpr float Dot(const Quaternion& a, const Quaternion& b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W; }
float AngleBetween(const Quaternion& a, const Quaternion& b);               // 0 when nearly equal
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float share);    // constant turning speed
Quaternion Nlerp(const Quaternion& a, const Quaternion& b, float share);    // straight, normalised

}    // namespace Engine

using Engine::Quaternion;
