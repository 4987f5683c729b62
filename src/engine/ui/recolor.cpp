#include "engine/ui/recolor.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/ui/paint_list.h"

namespace Engine {

Color Recolored(Color color, const ColorShift& shift, float greyShare) {
    if (!shift.IsNone()) {
        Hsv hsv = ToHsv(color);
        float distance = std::abs(hsv.H - ToHsv(shift.Target).H);
        distance = std::min(distance, 1 - distance) * 2;
        if (distance <= shift.Range) {
            hsv.H = hsv.H + shift.Hue - std::floor(hsv.H + shift.Hue);
            hsv.S = Clamp01(hsv.S + shift.Saturation);
            hsv.V = Clamp01(hsv.V + shift.Value);
            color = FromHsv(hsv, color.A);
        }
    }
    if (greyShare > 0) {
        const float light = color.R * 0.299f + color.G * 0.587f + color.B * 0.114f;
        color = Lerp(color, Color{light, light, light, color.A}, greyShare);
    }
    return color;
}

namespace {

struct Copy {
    Handle<Sprite> Of;
    ColorShift Shift;
    float Grey = 0;
    Ref<Sprite> Changed;
};

/// As below, but ten times as fast: pictures of whole rooms turn grey in the frame that opens their window.
std::uint32_t Greyed(std::uint32_t pixel, float share) {
    const int r = pixel & 255, g = pixel >> 8 & 255, b = pixel >> 16 & 255;
    const int light = (r * 77 + g * 150 + b * 29) >> 8, weight = int(share * 256);
    const auto mix = [&](int part) { return part + ((light - part) * weight >> 8); };
    return Picture::Pack(mix(r), mix(g), mix(b), int(pixel >> 24));
}

std::uint32_t Changed(std::uint32_t pixel, const ColorShift& shift, float grey) {
    if (shift.IsNone()) return Greyed(pixel, grey);
    const Color color = Recolored(UnpackColor(pixel), shift, grey);
    return PackColor(color);
}

Ref<Sprite> Change(const Ref<Sprite>& sprite, const ColorShift& shift, float grey) {
    const Picture& source = *sprite->Source;
    const int left = int(sprite->Area.Min.X), top = int(sprite->Area.Min.Y);
    const int width = int(std::ceil(sprite->Area.Width())), height = int(std::ceil(sprite->Area.Height()));
    auto picture = Make<Picture>(source.Name + " recoloured", width, height);
    picture->Pixels.reserve(std::size_t(width) * height);
    bool hasColor = false;
    for (int y = top; y < top + height; ++y) {
        for (int x = left; x < left + width; ++x) {
            const std::uint32_t pixel = source.Pixels[std::size_t(y) * source.Width + x];
            hasColor = hasColor || (pixel & 255) != (pixel >> 8 & 255) || (pixel & 255) != (pixel >> 16 & 255);
            picture->Pixels.push_back(Changed(pixel, shift, grey));
        }
    }
    if (!hasColor) return sprite;

    auto changed = Make<Sprite>(picture, Rect{{}, {float(width), float(height)}}, sprite->UnitsPerPixel);
    changed->Left = sprite->Left;
    changed->Right = sprite->Right;
    changed->Top = sprite->Top;
    changed->Bottom = sprite->Bottom;
    return changed;
}

}    // namespace

Ref<Sprite> Recolored(const Ref<Sprite>& sprite, const ColorShift& shift, float greyShare) {
    if (!sprite->Source) return sprite;

    static std::vector<Copy> copies;
    const float grey = std::round(greyShare * 16) / 16;    // a fade needs no more steps
    for (const Copy& copy : copies) {
        if (copy.Of == sprite.Get() && copy.Grey == grey && copy.Shift == shift)
            return copy.Changed ? copy.Changed : sprite;
    }
    if (sprite->Source->NeedPixels().empty()) return sprite;

    std::erase_if(copies, [](const Copy& copy) { return copy.Of.IsLost(); });
    Ref<Sprite> changed = Change(sprite, shift, grey);
    copies.push_back(
        {sprite, shift, grey, changed == sprite ? nullptr : changed});    // keeping itself, it would never go
    return changed;
}

}    // namespace Engine
