#pragma once

#include "engine/math/color.h"

namespace Kit {

/// A colour in all its shades, for a thing that is lit from above.
struct Tone {
    Color Top, Middle, Bottom;    // of its face
    Color Foot;
    Color Outline;    // around it and around the letters on it
    Color Edge;       // a light line just inside
};

constexpr Tone MakeTone(unsigned top, unsigned middle, unsigned bottom, unsigned foot, unsigned outline,
                        Color edge = Color::White().WithAlpha(0.55f)) {
    return {Color::FromHex(top),  Color::FromHex(middle),  Color::FromHex(bottom),
            Color::FromHex(foot), Color::FromHex(outline), edge};
}

/// The same of a colour that a list of looks names: for what one can press or win, and for what holds other things.
Tone BrightTone(Color color);
Tone DeepTone(Color color);

// Bright: what one can press or win.
inline constexpr Tone Green = MakeTone(0xb6f36b, 0x55cf45, 0x27a53f, 0x0f6b33, 0x0a4a2a);     // agree, go on, free
inline constexpr Tone Red = MakeTone(0xff9a86, 0xf2505a, 0xcc2b4c, 0x8a1539, 0x5e0c2c);       // refuse, throw away
inline constexpr Tone Gold = MakeTone(0xfff08a, 0xffc22e, 0xf79a13, 0xb15a06, 0x743303);      // buy, prizes
inline constexpr Tone Blue = MakeTone(0x86d4ff, 0x3c9bff, 0x2668ea, 0x163f9f, 0x102a6e);      // neutral; common
inline constexpr Tone Orange = MakeTone(0xffcf70, 0xff9330, 0xee6416, 0xa1380b, 0x6b2306);    // rare; offers
inline constexpr Tone Violet = MakeTone(0xdba6ff, 0xa55cf7, 0x7635dd, 0x481a9c, 0x2f0f6c);    // epic
inline constexpr Tone Pink = MakeTone(0xffb0cb, 0xff5f98, 0xdc3379, 0x8f1650, 0x620c38);      // activities, season
inline constexpr Tone Teal = MakeTone(0x9df5e2, 0x2fcdbd, 0x129a9f, 0x0a5f6b, 0x063f49);      // leagues, friends
inline constexpr Tone Grey = MakeTone(0xc9cede, 0x9aa1bc, 0x7a819f, 0x50567a, 0x343957);      // cannot be pressed
inline constexpr Tone Cream = MakeTone(0xfffaf0, 0xfff0d8, 0xf8dcb4, 0xc99560, 0x5b2f1e);     // long texts, in brown

// Deep: what holds other things, by the kind of its window.
inline constexpr Tone Plum = MakeTone(0x7b4fc4, 0x55349c, 0x3b2378, 0x241353, 0x1e0f45, Color::FromHex(0xb48cf5));
inline constexpr Tone Sunset = MakeTone(0xe8693f, 0xad3a54, 0x6d2358, 0x431440, 0x3a1036, Color::FromHex(0xffb27a));
inline constexpr Tone Lagoon = MakeTone(0x2f9fcf, 0x1f68ad, 0x1d4389, 0x12285c, 0x0d1f4b, Color::FromHex(0x84dbff));
inline constexpr Tone Wine = MakeTone(0xcf3f6e, 0x932a66, 0x5e1f57, 0x3a113c, 0x300d33, Color::FromHex(0xff9dbb));
inline constexpr Tone Forest = MakeTone(0x23a58c, 0x17736f, 0x154c5b, 0x0b2f3d, 0x082634, Color::FromHex(0x83edd2));
inline constexpr Tone Night = MakeTone(0x3f2c6c, 0x2c1d52, 0x20143f, 0x140b2b, 0x140b2b, Color::FromHex(0x6b52a3));

/// The colours of a window tell what it is about: those of its panel and backdrop, and that of its ribbon.
struct WindowKind {
    Tone Panel, Ribbon;
};
inline constexpr WindowKind PersonalKind{Plum, Violet};    // home, profile, settings, questions
inline constexpr WindowKind StoreKind{Sunset, Orange};     // offers, season pass
inline constexpr WindowKind ArsenalKind{Lagoon, Blue};     // balls, gear
inline constexpr WindowKind ActivityKind{Wine, Pink};      // quests, wheel, towers, sponsors
inline constexpr WindowKind LeagueKind{Forest, Teal};      // friends, other players
inline constexpr WindowKind PrizeKind{Plum, Gold};

// Letters; the usual ones are white.
inline constexpr Color SoftLetters = Color::FromHex(0xe3d3ff);
inline constexpr Color WarmLetters = Color::FromHex(0xffdf6b);    // numbers that matter
inline constexpr Color BrownLetters = Color::FromHex(0x5b2f1e);

}    // namespace Kit
