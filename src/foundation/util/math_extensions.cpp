#include "foundation/util/math_extensions.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <string>
#include <vector>

#include "engine/core/error.h"

namespace {

std::vector<float> ParseFloats(std::string_view text) {
    std::vector<float> numbers;
    for (;;) {
        const std::size_t comma = std::min(text.find(','), text.size());
        std::string_view part = text.substr(0, comma);
        while (part.starts_with(' ')) part.remove_prefix(1);
        while (part.ends_with(' ')) part.remove_suffix(1);

        float number = 0;
        const auto [end, failure] = std::from_chars(part.data(), part.data() + part.size(), number);
        if (failure != std::errc() || end != part.data() + part.size())
            throw Error("\"" + std::string(part) + "\" is no number");
        numbers.push_back(number);
        if (comma == text.size()) return numbers;
        text.remove_prefix(comma + 1);
    }
}

std::vector<float> ParseVector(std::string_view text, std::size_t count) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    if (text.size() < 2) throw Error("the text is no vector");
    std::vector<float> numbers = ParseFloats(text.substr(1, text.size() - 2));    // without its brackets
    if (numbers.size() < count) throw Error("the vector has too few numbers");
    return numbers;
}

}    // namespace

namespace MathExtensions {

float MathExtensionMethods::MapValue(float value, float fromSource, float toSource, float fromTarget, float toTarget) {
    const float clamped = std::min(std::max(value, fromSource), toSource);
    return (clamped - fromSource) / (toSource - fromSource) * (toTarget - fromTarget) + fromTarget;
}

float MathExtensionMethods::MapValue(float value, const List<float>& sources, const List<float>& target) {
    const auto &x = sources.OrEmpty(), &y = target.OrEmpty();
    if (x.size() < 2 || x.size() != y.size()) return value;

    value = std::min(std::max(value, x.front()), x.back());
    std::size_t i = 0;
    while (i + 2 < x.size() && value > x[i + 1]) ++i;
    return y[i] + (value - x[i]) / (x[i + 1] - x[i]) * (y[i + 1] - y[i]);
}

Vector2 MathExtensionMethods::ConvertVector2ByAngle(Vector2 base, float radians) {
    return {base.X * std::cos(radians), base.Y * std::sin(radians)};
}

List<float> MathExtensionMethods::ToFloatArray(Vector3 value) { return {value.X, value.Y, value.Z}; }
List<float>& MathExtensionMethods::FillFloatArray(Vector3 value, List<float>& outArray) {
    outArray[0] = value.X;
    outArray[1] = value.Y;
    outArray[2] = value.Z;
    return outArray;
}
Vector3 MathExtensionMethods::FloatArrayToVector(const List<float>& array) { return {array[0], array[1], array[2]}; }
Quaternion MathExtensionMethods::FloatArrayToQuaternion(const List<float>& array) {
    return Quaternion::FromEuler(FloatArrayToVector(array));
}

Vector3 MathExtensionMethods::ToVector3(std::string_view from) {
    const std::vector<float> numbers = ParseVector(from, 3);
    return {numbers[0], numbers[1], numbers[2]};
}
Vector2 MathExtensionMethods::ToVector2(std::string_view from) {
    const std::vector<float> numbers = ParseVector(from, 2);
    return {numbers[0], numbers[1]};
}

}    // namespace MathExtensions

Color ColorExtensions::ParseColor(std::string_view text) {
    Color color = Color::Black();
    float* const components[] = {&color.R, &color.G, &color.B, &color.A};
    const std::vector<float> numbers = ParseFloats(text);
    if (numbers.size() > std::size(components)) throw Error("a colour has four numbers at most");
    for (std::size_t i = 0; i < numbers.size(); ++i) *components[i] = numbers[i];
    return color;
}
