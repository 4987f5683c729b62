#pragma once

#include <string_view>

#include "engine/core/list.h"
#include "engine/math/color.h"
#include "engine/math/quaternion.h"
#include "engine/math/vector.h"

namespace MathExtensions::MathExtensionMethods {

/// From one range to another; a value outside the source range counts as its nearest end.
float MapValue(float value, float fromSource, float toSource, float fromTarget, float toTarget);
/// Along a line through the points (sources[i], target[i]), ascending. Without two points, or with
/// lists of different lengths, the value comes back unchanged.
float MapValue(float value, const List<float>& sources, const List<float>& target);

constexpr Vector2 Convert3Dto2DByCut(Vector3 point) { return {point.X, point.Y}; }
Vector2 ConvertVector2ByAngle(Vector2 base, float radians);    // (x cos, y sin)

// Recorded throws hold vectors and angles (degrees) as three floats.
List<float> ToFloatArray(Vector3 value);
List<float>& FillFloatArray(Vector3 value, List<float>& outArray);
Vector3 FloatArrayToVector(const List<float>& array);
Quaternion FloatArrayToQuaternion(const List<float>& array);

/// "(1, 2.5, -3)". Anything else throws Error.
Vector3 ToVector3(std::string_view from);
Vector2 ToVector2(std::string_view from);

}    // namespace MathExtensions::MathExtensionMethods

namespace ColorExtensions {

/// "1,0.5,0": red, green, blue and opacity; missing ones stay those of black.
Color ParseColor(std::string_view text);

}    // namespace ColorExtensions
