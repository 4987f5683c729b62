/*
 * Builds, joins, applies and blends rotations kept as quaternions. Angles enter and leave in
 * degrees and are turned into radians only for the trigonometry. ToEuler undoes the turning order
 * of FromEuler, so the two must change together. Turning a vector, measuring an angle and Slerp
 * count on rotations of length 1, which Normalized restores.
 */
#include "engine/math/quaternion.h"

#include <cmath>

namespace Engine {
namespace {

// std::fmod keeps the sign, so −450 becomes −90 and then 270.
float ToFullCircle(float degrees) {
    degrees = std::fmod(degrees, 360.0f);
    return degrees < 0 ? degrees + 360.0f : degrees;
}

}    // namespace

// A quaternion holds half the angle: 90 degrees about up gives (0, 0.707, 0, 0.707).
Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
    const Vector3 unit = axis.Normalized();
    const float half = degrees * 0.5f * DegreesToRadians;
    const float s = std::sin(half);
    return {unit.X * s, unit.Y * s, unit.Z * s, std::cos(half)};
}

Quaternion Quaternion::FromEuler(Vector3 degrees) {
    return AngleAxis(degrees.Y, Vector3::Up()) * AngleAxis(degrees.X, Vector3::Right()) *
           AngleAxis(degrees.Z, Vector3::Forward());
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
    const Vector3 z = forward.Normalized();
    if (z == Vector3::Zero()) return Identity();
    Vector3 x = Cross(up, z).Normalized();
    if (x == Vector3::Zero()) x = Cross(Vector3::Forward(), z).Normalized();    // looking straight up or down
    // Reached when both `up` and the direction lie along the forward axis, so neither cross
    // product has a length.
    if (x == Vector3::Zero()) x = Vector3::Right();
    const Vector3 y = Cross(z, x);

    // The columns x, y, z of a rotation matrix; the largest diagonal keeps the root away from 0.
    const float trace = x.X + y.Y + z.Z;
    // Each branch takes the root for one component, where s is four times that component, and
    // divides the others by s. A half turn about up has a trace of −1 and a largest y.Y, so s is 4
    // and the result (0, 1, 0, 0).
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(y.Z - z.Y) / s, (z.X - x.Z) / s, (x.Y - y.X) / s, s / 4};
    }
    if (x.X > y.Y && x.X > z.Z) {
        const float s = std::sqrt(1 + x.X - y.Y - z.Z) * 2;
        return {s / 4, (y.X + x.Y) / s, (z.X + x.Z) / s, (y.Z - z.Y) / s};
    }
    if (y.Y > z.Z) {
        const float s = std::sqrt(1 + y.Y - x.X - z.Z) * 2;
        return {(y.X + x.Y) / s, s / 4, (z.Y + y.Z) / s, (z.X - x.Z) / s};
    }
    const float s = std::sqrt(1 + z.Z - x.X - y.Y) * 2;
    return {(z.X + x.Z) / s, (z.Y + y.Z) / s, s / 4, (x.Y - y.X) / s};
}

Vector3 Quaternion::ToEuler() const {
    // Rounding can carry the sine just past 1, where std::asin would give not-a-number.
    const float sinPitch = Clamp(2 * (W * X - Y * Z), -1, 1);
    float yaw, roll;
    if (std::abs(sinPitch) > 0.999999f) {    // looking straight up or down: yaw and roll are one turn
        // The forward axis has no level part left here, so yaw is read from where the right axis
        // points.
        yaw = std::atan2(-2 * (X * Z - W * Y), 1 - 2 * (Y * Y + Z * Z));
        roll = 0;
    } else {
        yaw = std::atan2(2 * (X * Z + W * Y), 1 - 2 * (X * X + Y * Y));
        roll = std::atan2(2 * (X * Y + W * Z), 1 - 2 * (X * X + Z * Z));
    }
    // std::asin gives −90…90, so a pitch of −10 is returned as 350.
    return {ToFullCircle(std::asin(sinPitch) * RadiansToDegrees), ToFullCircle(yaw * RadiansToDegrees),
            ToFullCircle(roll * RadiansToDegrees)};
}

Quaternion Quaternion::operator*(const Quaternion& b) const {
    return {W * b.X + X * b.W + Y * b.Z - Z * b.Y, W * b.Y - X * b.Z + Y * b.W + Z * b.X,
            W * b.Z + X * b.Y - Y * b.X + Z * b.W, W * b.W - X * b.X - Y * b.Y - Z * b.Z};
}

Vector3 Quaternion::operator*(Vector3 v) const {
    const Vector3 axis{X, Y, Z};
    // Gives the same as multiplying by the rotation on one side and its inverse on the other, with
    // two cross products; it holds only for length 1.
    const Vector3 t = Cross(axis, v) * 2;
    return v + t * W + Cross(axis, t);
}

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(Dot(*this, *this));
    return length > 1e-10f ? Quaternion{X / length, Y / length, Z / length, W / length} : Identity();
}

float AngleBetween(const Quaternion& a, const Quaternion& b) {
    // A quaternion and its negative are the same rotation, so the sign is dropped. Turns below
    // about 0.16 degrees then count as 0.
    const float dot = std::abs(Dot(a, b));
    return dot > 0.999999f ? 0 : std::acos(dot) * 2 * RadiansToDegrees;
}

Quaternion Nlerp(const Quaternion& a, const Quaternion& b, float share) {
    const float near = Dot(a, b) < 0 ? -1.0f : 1.0f;    // the shorter way round
    const float t = Clamp01(share);
    const auto mix = [t, near](float from, float to) { return from + (to * near - from) * t; };
    return Quaternion{mix(a.X, b.X), mix(a.Y, b.Y), mix(a.Z, b.Z), mix(a.W, b.W)}.Normalized();
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float share) {
    const float dot = Dot(a, b);
    const float angle = std::acos(Clamp(std::abs(dot), 0, 1));
    // The sine of a tiny angle is a poor divisor, and over so short a way the straight blend is as
    // good.
    if (angle < 1e-3f) return Nlerp(a, b, share);

    const float t = Clamp01(share);
    const float fromWeight = std::sin((1 - t) * angle) / std::sin(angle);
    const float toWeight = std::sin(t * angle) / std::sin(angle) * (dot < 0 ? -1.0f : 1.0f);
    return Quaternion{a.X * fromWeight + b.X * toWeight, a.Y * fromWeight + b.Y * toWeight,
                      a.Z * fromWeight + b.Z * toWeight, a.W * fromWeight + b.W * toWeight}
        .Normalized();
}

}    // namespace Engine
