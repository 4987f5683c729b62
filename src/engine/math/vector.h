/*
 * Defines the two vector types and the small float functions that the other maths headers build
 * on. Operators work on copies and return new values, and the compound ones are written through
 * them, so a rule lives in one place. Nearly everything is constexpr; what needs a root or an arc
 * cosine is not. Dividing by 0 is not caught, while Normalized and AngleBetween have their own
 * answer for vectors without length.
 */
#pragma once

#include <cmath>
#include <ostream>

/// x points to the bowler's right, y up, z towards the pins. Metres, unless a name says otherwise.
namespace Engine {

// Results are built by position, as in {X + b.X, Y + b.Y}, so the order of the fields must stay.
struct Vector2 {
    float X = 0, Y = 0;

    constexpr Vector2 operator+(Vector2 b) const { return {X + b.X, Y + b.Y}; }
    constexpr Vector2 operator-(Vector2 b) const { return {X - b.X, Y - b.Y}; }
    constexpr Vector2 operator-() const { return {-X, -Y}; }
    constexpr Vector2 operator*(float s) const { return {X * s, Y * s}; }
    constexpr Vector2 operator/(float s) const { return {X / s, Y / s}; }
    constexpr Vector2 operator*(Vector2 b) const { return {X * b.X, Y * b.Y}; }    // member by member
    constexpr Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    constexpr Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    constexpr Vector2& operator*=(float s) { return *this = *this * s; }
    constexpr bool operator==(const Vector2&) const = default;    // exact; IsNear for positions

    // Enough for comparing lengths, since squares keep the order, and it saves the root.
    constexpr float SquaredLength() const { return X * X + Y * Y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector2 Normalized() const;    // zero when shorter than 0.00001

    static constexpr Vector2 Zero() { return {}; }
    static constexpr Vector2 One() { return {1, 1}; }
};

// Has the same rules as Vector2, with the depth as third field.
struct Vector3 {
    float X = 0, Y = 0, Z = 0;

    constexpr Vector3 operator+(Vector3 b) const { return {X + b.X, Y + b.Y, Z + b.Z}; }
    constexpr Vector3 operator-(Vector3 b) const { return {X - b.X, Y - b.Y, Z - b.Z}; }
    constexpr Vector3 operator-() const { return {-X, -Y, -Z}; }
    constexpr Vector3 operator*(float s) const { return {X * s, Y * s, Z * s}; }
    constexpr Vector3 operator/(float s) const { return {X / s, Y / s, Z / s}; }
    constexpr Vector3 operator*(Vector3 b) const { return {X * b.X, Y * b.Y, Z * b.Z}; }    // member by member
    constexpr Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    constexpr Vector3& operator-=(Vector3 b) { return *this = *this - b; }
    constexpr Vector3& operator*=(float s) { return *this = *this * s; }
    // Exact as well. Testing a result of Normalized against Zero() still works, because short
    // vectors come back as true zeros.
    constexpr bool operator==(const Vector3&) const = default;

    constexpr float SquaredLength() const { return X * X + Y * Y + Z * Z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector3 Normalized() const;    // zero when shorter than 0.00001
    constexpr Vector2 XY() const { return {X, Y}; }

    static constexpr Vector3 Zero() { return {}; }
    static constexpr Vector3 One() { return {1, 1, 1}; }
    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    // The three axes follow one another: Cross(Right(), Up()) is Forward(), and Cross(Up(),
    // Forward()) is Right().
    static constexpr Vector3 Forward() { return {0, 0, 1}; }
};

constexpr Vector2 operator*(float s, Vector2 v) { return v * s; }
constexpr Vector3 operator*(float s, Vector3 v) { return v * s; }

constexpr float Dot(Vector2 a, Vector2 b) { return a.X * b.X + a.Y * b.Y; }
// For two vectors of length 1 this is the cosine of the angle between them; it is 0 at a right
// angle and negative beyond.
constexpr float Dot(Vector3 a, Vector3 b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }
// Swapping the arguments turns the result round. Parallel vectors give zero, which is how
// LookRotation notices that it needs another `up`.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
}
float AngleBetween(Vector3 a, Vector3 b);    // degrees; 0 when one has no length

/// Positions closer than 0.00001 count as equal.
constexpr bool IsNear(Vector2 a, Vector2 b) { return (a - b).SquaredLength() < 1e-10f; }
// The limit is the square of that distance, so no root is taken.
constexpr bool IsNear(Vector3 a, Vector3 b) { return (a - b).SquaredLength() < 1e-10f; }

// Expects low not to exceed high. Not-a-number fails both comparisons and is passed on unchanged.
constexpr float Clamp(float value, float low, float high) { return value < low ? low : value > high ? high : value; }
constexpr float Clamp01(float value) { return Clamp(value, 0, 1); }
// The share is held to 0…1, so this never runs on past an end: Lerp(10, 20, 1.5) is 20.
constexpr float Lerp(float a, float b, float share) { return a + (b - a) * Clamp01(share); }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float share) { return a + (b - a) * Clamp01(share); }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float share) { return a + (b - a) * Clamp01(share); }

// Multiply by these to convert: 180 degrees become about 3.14159 radians.
constexpr float DegreesToRadians = 0.017453292519943295f;
constexpr float RadiansToDegrees = 57.29577951308232f;

std::ostream& operator<<(std::ostream& out, Vector2 v);
std::ostream& operator<<(std::ostream& out, Vector3 v);

}    // namespace Engine

using Engine::Vector2;
using Engine::Vector3;
