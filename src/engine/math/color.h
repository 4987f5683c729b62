/*
 * Holds a colour as four floats, with the arithmetic for tinting, fading, mixing and comparing.
 * Channels are not clamped, so a scaled colour can leave 0…1; only the share of Lerp is limited.
 */
#pragma once

#include "engine/math/vector.h"

namespace Engine {

/// Red, green, blue and opacity, each 0…1.
struct Color {
    float R = 1, G = 1, B = 1, A = 1;

    constexpr Color operator*(Color b) const { return {R * b.R, G * b.G, B * b.B, A * b.A}; }
    // Opacity is scaled too; WithAlpha afterwards sets it apart from the rest.
    constexpr Color operator*(float s) const { return {R * s, G * s, B * s, A * s}; }
    constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
    constexpr bool operator==(const Color&) const = default;

    static constexpr Color White() { return {}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
    /// 0xRRGGBB
    static constexpr Color FromHex(unsigned rgb, float alpha = 1) {
        // 0xFF8000 gives 1, 128 / 255 or about 0.502, and 0.
        return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
    }
};

constexpr Color Lerp(Color a, Color b, float share) {
    return {Lerp(a.R, b.R, share), Lerp(a.G, b.G, share), Lerp(a.B, b.B, share), Lerp(a.A, b.A, share)};
}
// Compares the squared distance over all four channels, so opacity counts as much as red.
constexpr bool IsNear(Color a, Color b) {
    const float r = a.R - b.R, g = a.G - b.G, blue = a.B - b.B, alpha = a.A - b.A;
    return r * r + g * g + blue * blue + alpha * alpha < 9.9999994e-11f;
}

/// Hue, saturation and value, each 0…1.
struct Hsv {
    float H = 0, S = 0, V = 0;
};
Hsv ToHsv(Color color);
Color FromHsv(Hsv hsv, float alpha = 1);

}    // namespace Engine

using Engine::Color;
