#include "ui/kit/plates.h"

namespace Kit {

namespace {

constexpr Color White(float opacity) { return Color::White().WithAlpha(opacity); }
constexpr Color Black(float opacity) { return Color::Black().WithAlpha(opacity); }
constexpr Color RimColor = Color::FromHex(0xfff7d8);

}    // namespace

PlateStyle Flat(float rounding, Color top, Color bottom) {
    constexpr float Middle = 0.5f;
    return {rounding, top, Engine::Lerp(top, bottom, Middle), bottom, Middle};
}

PlateStyle Raised(const Tone& tone, const Relief& relief) {
    PlateStyle style{relief.Rounding, tone.Top, tone.Middle, tone.Bottom};
    style.Inside = {{White(0.55f), relief.Light}};
    style.Behind = {{tone.Foot, relief.Foot}};
    if (relief.Rim > 0) {
        style.Behind.push_back({RimColor, 0, 0, relief.Rim});
        style.Behind.push_back({RimColor, relief.Foot, 0, relief.Rim});
    }
    style.Behind.push_back({tone.Outline, 0, 0, relief.Rim + relief.Line});
    style.Behind.push_back({tone.Outline, relief.Foot, 0, relief.Rim + relief.Line});
    style.Behind.push_back({Black(0.45f), relief.Drop, relief.Blur});
    return style;
}

PlateStyle Framed(const Tone& tone, float rounding, float edge, float foot) {
    PlateStyle style{rounding, tone.Top, tone.Middle, tone.Bottom, 0.32f};
    style.Inside = {{tone.Edge, 0, 0, edge}, {White(0.14f), edge + 6}};
    style.Behind = {{tone.Foot, foot}, {Black(0.5f), foot * 2.5f, foot * 4}};
    return style;
}

PlateStyle Ribbon(const Tone& tone) { return Raised(tone, RibbonRelief); }

PlateStyle RibbonEnd(const Tone& tone) {
    PlateStyle style = Flat(18, tone.Bottom, tone.Foot);
    style.Behind = {{tone.Outline, 0, 0, 5}};
    return style;
}

PlateStyle Row(const Tone& tone) {
    PlateStyle style{32, tone.Top, tone.Middle, tone.Bottom};
    style.Inside = {{White(0.35f), 4}};
    style.Behind = {{tone.Foot, 7}, {Black(0.25f), 14, 18}};
    return style;
}

PlateStyle Well(float rounding) {
    constexpr Color deep = Color::FromHex(0x0f062a);
    PlateStyle style = Flat(rounding, deep.WithAlpha(0.5f), deep.WithAlpha(0.34f));
    style.Inside = {{Black(0.33f), 4}};
    style.Behind = {{White(0.15f), 2}};
    return style;
}

PlateStyle ChosenTab(const Tone& tone) {
    PlateStyle style{27, tone.Top, tone.Middle, tone.Bottom};
    style.Inside = {{White(0.5f), 4}};
    style.Behind = {{tone.Foot, 5}};
    return style;
}

PlateStyle Paper(float rounding) {
    PlateStyle style = Flat(rounding, Cream.Top, Cream.Bottom);
    style.Inside = {{Color::White(), 4}};
    style.Behind = {{Cream.Outline, 0, 0, 5}, {Black(0.45f), 16, 24}};
    return style;
}

PlateStyle TypedLine() {
    PlateStyle style{30, Cream.Bottom, Cream.Top, Cream.Top, 0.2f};
    style.Inside = {{Cream.Foot.WithAlpha(0.5f), 5}};
    style.Behind = {{Plum.Outline, 0, 0, 4}};
    return style;
}

PlateStyle Spot(float size, const Tone& tone) {
    PlateStyle style = Flat(size / 2, tone.Top, tone.Middle);
    style.Behind = {{Color::White(), 0, 0, 5}, {Black(0.4f), 6, 10, 4}};
    return style;
}

PlateStyle Knob(float height) {
    PlateStyle style = Flat(height / 2, Color::White(), Grey.Top);
    style.Behind = {{Grey.Bottom, 4}, {Black(0.4f), 8, 10}};
    return style;
}

PlateStyle Pill(float height) {
    PlateStyle style = Flat(height / 2, Color::FromHex(0x150a31, 0.88f), Color::FromHex(0x2c1a58, 0.88f));
    style.Inside = {{White(0.25f), 0, 0, 3}};
    style.Behind = {{Black(0.4f), 6, 12}};
    return style;
}

PlateStyle Track(float height) {
    constexpr Color dark = Color::FromHex(0x10062b);
    PlateStyle style = Flat(height / 2, dark, Color::FromHex(0x2a1850));
    style.Inside = {{dark, 0, 0, 4}};
    style.Behind = {{White(0.35f), 0, 0, 3}, {Black(0.4f), 6, 12}};
    return style;
}

PlateStyle Fill(const Tone& tone, float height) {
    PlateStyle style{height / 2, tone.Top, tone.Middle, tone.Bottom};
    style.Inside = {{White(0.55f), height / 9}};
    return style;
}

}    // namespace Kit
