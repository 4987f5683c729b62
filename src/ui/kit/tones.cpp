#include "ui/kit/tones.h"

namespace Kit {

Tone BrightTone(Color color) {
    Tone tone;
    tone.Top = Lerp(color, Color::White(), 0.48f);
    tone.Middle = color;
    tone.Bottom = Lerp(color, Color::FromHex(0x501070), 0.25f);
    tone.Foot = Lerp(color, Color::FromHex(0x200640), 0.6f);
    tone.Outline = Lerp(color, Color::FromHex(0x200630), 0.75f);
    tone.Edge = Color::White().WithAlpha(0.55f);
    return tone;
}

Tone DeepTone(Color color) {
    constexpr Color night = Color::FromHex(0x2a1050);
    return {Lerp(color, night, 0.22f), Lerp(color, night, 0.48f), Lerp(color, night, 0.74f),
            Lerp(color, night, 0.9f),  Lerp(color, night, 0.92f), Lerp(color, Color::White(), 0.4f)};
}

}    // namespace Kit
