/*
 * Converts colours to hue, saturation and value and back. Both ways count hue in sixths of a
 * circle: red at 0, green at 2, blue at 4.
 */
#include "engine/math/color.h"

#include <algorithm>
#include <cmath>

namespace Engine {

Hsv ToHsv(Color color) {
    const float high = std::max({color.R, color.G, color.B});
    const float low = std::min({color.R, color.G, color.B});
    const float range = high - low;
    // Greys have no hue, and going on would divide by 0.
    if (range <= 0) return {0, 0, high};

    float sixths;
    if (high == color.R)
        sixths = (color.G - color.B) / range;
    else if (high == color.G)
        sixths = 2 + (color.B - color.R) / range;
    else
        sixths = 4 + (color.R - color.G) / range;
    // Reds leaning to blue come out negative: −0.5 wraps to 5.5.
    return {(sixths < 0 ? sixths + 6 : sixths) / 6, range / high, high};
}

Color FromHsv(Hsv hsv, float alpha) {
    const auto channel = [&](float offset) {
        const float k = std::fmod(offset + hsv.H * 6, 6.0f);
        return hsv.V - hsv.V * hsv.S * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f);
    };
    return {channel(5), channel(3), channel(1), alpha};
}

}    // namespace Engine
