/*
 * Works out the picture over the pins for each hall from formulas, without reading an image. Three
 * painters build a scene pixel by pixel from back to front, each layer laid over the colour so
 * far, so the order of the statements is the order of depth. The other three run one of those and
 * then remix its finished colours with Relight. In the scenes x is 0 in the middle and measured in
 * picture heights, and y runs from 0 at the bottom to 1 at the top. Styles ties each painter to
 * its hall's names and colours.
 */
#include <array>
#include <cmath>

#include "engine/render/paint.h"
#include "gameplay/hall/hall_plan.h"

using namespace Engine;

/// The pictures over the pins, one for each hall.
namespace Gameplay::Hall {

namespace {

using Paint::Fraction;

/// How far a point is from a bowling pin that stands at 0.
float PinEdge(Vector2 on, float size) {
    // From here on all measures are parts of the pin's height; each result but the one for points
    // below the foot is scaled back at the end. Negative means inside.
    on = on / size;
    constexpr Vector2 Head{0.085f, 0.14f};
    const float y = on.Y, crown = y - (1 - Head.Y);
    // Cuts the foot off flat. 1 is simply far enough away that neither a fill nor a glow shows.
    if (y < 0) return 1;
    // Above y = 0.86 the outline is half an ellipse. The result is exact on the edge and only
    // roughly a distance elsewhere, which is enough for soft edges.
    if (crown > 0) return (Vector2{on.X / Head.X, crown / Head.Y}.Length() - 1) * Head.X * size;
    // Half the width at this height: the belly swells to 0.175 near y = 0.36, narrows to a neck of
    // 0.062 at 0.66, and then the lower half of the head takes over.
    const float half = y < 0.38f  ? 0.10f + 0.075f * std::sin((y + 0.08f) * 3.6f)
                       : y < 0.7f ? Lerp(0.175f, 0.062f, Paint::Smooth(0.36f, 0.66f, y))
                                  : Head.X * std::sqrt(std::max(0.0f, 1 - std::pow(crown / Head.Y, 2.0f)));
    // Measured sideways only. The lower limit of 0.062 keeps the neck from closing where the
    // head's ellipse has not begun; by y = 0.8 the head is wider than that, so dropping the limit
    // there leaves no step.
    return (std::abs(on.X) - std::max(half, y < 0.8f ? 0.062f : 0)) * size;
}

/// The picture over the pins: an evening by a lagoon, with pins standing on the hills like lighthouses.
void PaintLagoon(Picture& picture) {
    const float aspect = float(picture.Width) / picture.Height;
    const std::array sky{Color::FromHex(0x1a1640), Color::FromHex(0x5b2a72), Color::FromHex(0xd6485f),
                         Color::FromHex(0xff9a4d), Color::FromHex(0xffd27a)};
    Paint::Fill(picture, [&](Vector2 at) {
        const float x = (at.X - 0.5f) * aspect, y = 1 - at.Y;
        // Spreads five colours from the top down to y = 0.2. At y = 0.7 the level is 0.3 * 1.25 *
        // 4 = 1.5, halfway between the second colour and the third.
        const float level = Clamp01((1 - y) * 1.25f) * (sky.size() - 1);
        // Capped at the last pair, because a level of exactly 4 would otherwise read past the end
        // of the array.
        const int band = std::min(int(level), int(sky.size()) - 2);
        Color color = Lerp(sky[band], sky[band + 1], level - band);

        const Vector2 star{at.X * 210, at.Y * 38};
        // Gives each cell of the grid its own number: there are 210 columns, fewer than 997, so
        // rows cannot overlap. A cell holds one star in its middle or none.
        const int cell = int(star.X) + int(star.Y) * 997;
        if (y > 0.55f && Paint::Chance(cell, 2) > 0.955f)
            color =
                Lerp(color, Color::White(),
                     Paint::Smooth(0.3f, 0.05f, Vector2{Fraction(star.X) - 0.5f, Fraction(star.Y) - 0.5f}.Length()) *
                         Paint::Smooth(0.55f, 0.8f, y));

        const Vector2 sun{x, y - 0.36f};
        // Even across the disc, as the distance is held at 0 there, and dying away outside it.
        const float glow = std::exp(-std::max(0.0f, sun.Length() - 0.36f) * 3.2f);
        color = Lerp(color, Color::FromHex(0xffc46b), glow * 0.55f);
        // Cuts the low sun into bands, 17 to a picture height. The part that is drawn shrinks
        // downwards: all of it from about y = 0.41 up, but only 0.51 of a band at y = 0.1.
        const float stripe = std::fmod(std::max(0.0f, 0.5f - y) * 17, 1.0f);
        if (stripe < 0.35f + y * 1.6f)
            color = Lerp(color, Lerp(Color::FromHex(0xff6a4d), Color::FromHex(0xfff0b0), Paint::Smooth(0.05f, 0.7f, y)),
                         Paint::Smooth(0.363f, 0.357f, sun.Length()));

        const float bay = Paint::Smooth(1.35f, 0.55f, std::abs(x));    // in the middle the sun stands over the water
        if (y < 0.16f) {
            const float wave = Paint::Noise({x * (5 + 30 * y), y * 90}, 14);
            // The sun's path on the water is widest at the bottom, reaching 0.75 to either side,
            // and narrows to 0.59 at the far edge. Noise breaks it up into waves.
            const float path = Paint::Smooth(0.75f - y, 0.05f, std::abs(x)) * (0.55f + 0.45f * wave);
            color = Lerp(Color::FromHex(0xd9506a), Color::FromHex(0xffd27a), path);
        }
        const auto hills = [&](float base, float high, float wide, int seed, Color paint) {
            // The bay pushes the hills down in the middle. The highest ridge could be 0.30 + 0.42
            // * 0.7 = 0.594 with a cloud value of 1, so taking off 0.6 sinks it below the picture.
            const float ridge = base + high * (Paint::Cloud({x * wide + 40, 0.5f}, 3, seed) - 0.3f) - 0.6f * bay;
            color = Lerp(color, paint, Paint::Smooth(0.006f, -0.006f, y - ridge));
        };
        hills(0.30f, 0.42f, 1.1f, 11, Color::FromHex(0x8a3566));
        // Drawn between the far hills and the nearer ones, which then hide the feet of the pins.
        for (const float place : {-2.35f, -1.5f, -0.72f, 0.72f, 1.5f, 2.35f}) {
            // Adding 50 keeps the number positive and different for each place, so each pin gets
            // its own size: -2.35 gives 26 and 2.35 gives 73.
            const float size = 0.52f + 0.12f * Paint::Chance(int(place * 10 + 50), 7);
            const Vector2 on{x - place, y - 0.17f};
            const float edge = PinEdge(on, size);
            const float high = on.Y / size;
            const bool isStripe = (high > 0.66f && high < 0.70f) || (high > 0.73f && high < 0.77f);
            // The sign flips with the side, so that each pin is bright on the flank towards the
            // sun and dusky on the other.
            const Color body = isStripe ? Color::FromHex(0xe2453a)
                                        : Lerp(Color::FromHex(0xfff2dc), Color::FromHex(0xc07a90),
                                               Clamp01(0.5f + on.X * (place < 0 ? -4.0f : 4.0f)));
            color = Lerp(color, body, Paint::Smooth(0.005f, -0.005f, edge));
        }
        hills(0.17f, 0.30f, 1.7f, 23, Color::FromHex(0x47204f));
        hills(0.05f, 0.22f, 2.6f, 31, Color::FromHex(0x24143a));
        return color;
    });
}

/// A city at night: towers with lit windows, a moon, and streets of light that run towards the lane.
void PaintCity(Picture& picture) {
    const float aspect = float(picture.Width) / picture.Height;
    Paint::Fill(picture, [&](Vector2 at) {
        const float x = (at.X - 0.5f) * aspect, y = 1 - at.Y;
        Color color = Lerp(Color::FromHex(0xd23a8e), Color::FromHex(0x2a1a6e), Paint::Smooth(0.25f, 0.62f, y));
        color = Lerp(color, Color::FromHex(0x0b0b2c), Paint::Smooth(0.55f, 1.0f, y));

        const Vector2 moon{x, y - 0.62f};
        color = Lerp(color, Color::FromHex(0x8fd8ff), std::exp(-std::max(0.0f, moon.Length() - 0.27f) * 6) * 0.4f);
        // The clouded face is worked out only where the disc is seen, which spares the noise for
        // the other pixels.
        if (const float disc = Paint::Smooth(0.273f, 0.267f, moon.Length()); disc > 0)
            color = Lerp(
                color, Lerp(Color::FromHex(0xf4fbff), Color::FromHex(0xa9c9f5), Paint::Cloud({x * 7 + 9, y * 7}, 3, 5)),
                disc);

        for (int row = 0; row < 3; ++row) {    // the nearest towers last
            // Adding 50 keeps the place positive, so that cutting it to an int always rounds down
            // and no tower is doubled around the middle.
            const float wide = 0.17f + row * 0.07f, place = x / wide + row * 0.37f + 50;
            const int tower = int(place);
            const float high = 0.30f + (0.42f - row * 0.09f) * Paint::Chance(tower, row + 3);
            // Leaves out what is above the roof, the gap that fills the last tenth of each plot,
            // and, for the two far rows, whatever would rise before the moon, whose lower edge is
            // at 0.62 - 0.27 = 0.35.
            if (y > high || Fraction(place) > 0.9f || (std::abs(x) < 0.35f && row < 2 && y > 0.36f)) continue;
            const Color wall = Lerp(Color::FromHex(0x3a2a78), Color::FromHex(0x120d30), row / 2.0f);
            const Vector2 window{Fraction(place) * (4 + row), y * (34 - row * 7)};
            // Within a row no two windows share a number: there are fewer than 57 floors, and the
            // columns add at most 5 * 57, well below 991.
            const int cell = tower * 991 + int(window.X) * 57 + int(window.Y);
            const bool isLit =
                Paint::Chance(cell, 8) > 0.62f && Fraction(window.X) > 0.25f && Fraction(window.Y) > 0.4f;
            const Color lamp = Paint::Chance(cell, 4) > 0.75f ? Color::FromHex(0x6ef3ff) : Color::FromHex(0xffc766);
            color = isLit ? lamp : wall;
            // Comes after the windows, so that the edge of the roof runs unbroken over them.
            if (y > high - 0.012f) color = Color::FromHex(row == 2 ? 0xff4fb0 : 0x6a4fd8);
        }
        for (const float place : {-1.75f, -0.62f, 0.62f, 1.75f}) {    // signs in the shape of pins
            // The inside is darkened first; then the distance to the outline, taken without its
            // sign, makes a line of light that fades to both sides, to half at about 0.012.
            const float edge = PinEdge({x - place, y - 0.2f}, 0.66f);
            color = Lerp(color, Color::FromHex(0x160f38), Paint::Smooth(0.0f, -0.02f, edge) * 0.85f);
            color = Lerp(color, place * place < 1 ? Color::FromHex(0x5ff0ff) : Color::FromHex(0xff5fb8),
                         std::exp(-std::abs(edge) * 60));
        }
        if (y < 0.2f) {    // the street
            // Dividing by the distance to a horizon at 0.215 gives the perspective. The street
            // stops at y = 0.2, so the divisor stays at 0.015 or more and the depth at 4 or less.
            const float depth = 0.06f / (0.215f - y);
            // Lines along the street meet at the horizon in the middle; those across it crowd
            // together as the depth grows.
            const float across = std::abs(Fraction(x * 0.14f / (0.215f - y) + 0.5f) - 0.5f),
                        along = std::abs(Fraction(depth * 3) - 0.5f);
            color = Lerp(Color::FromHex(0x140a33), Color::FromHex(0xff3fa4),
                         std::max(Paint::Smooth(0.045f, 0.0f, across), Paint::Smooth(0.06f, 0.0f, along)));
        }
        return color;
    });
}

/// Mountains under northern lights, with a hut between the firs.
void PaintMountains(Picture& picture) {
    const float aspect = float(picture.Width) / picture.Height;
    Paint::Fill(picture, [&](Vector2 at) {
        const float x = (at.X - 0.5f) * aspect, y = 1 - at.Y;
        Color color = Lerp(Color::FromHex(0x4fa3b8), Color::FromHex(0x0d2347), Paint::Smooth(0.3f, 0.95f, y));
        // The height of the lights depends on x alone, so they hang as one curtain. The noise
        // below changes fast sideways and slowly upwards, which draws the rays.
        const float veil = Paint::Cloud({x * 1.3f + 30, 2}, 4, 3) * 0.55f + 0.42f;
        const float light =
            Paint::Smooth(0.34f, 0.0f, std::abs(y - veil)) * (0.5f + 0.5f * Paint::Noise({x * 16, y * 2}, 6));
        color = Lerp(color, Lerp(Color::FromHex(0x57f0b2), Color::FromHex(0xa06bff), Clamp01((y - veil) * 3 + 0.4f)),
                     light * 0.75f);
        if (y > 0.6f && Paint::Chance(int(at.X * 900) + int(at.Y * 160) * 997, 2) > 0.9965f) color = Color::White();

        const auto range = [&](float base, float high, float wide, int seed, Color rock, Color snow) {
            // Folding the noise at one half turns soft waves into sharp notches: 0.5 gives the
            // base itself, while 0.7 gives base + 0.4 * high, 0.68 for the far range.
            const float ridge = base + high * std::abs(Paint::Cloud({x * wide + 60, 0.5f}, 5, seed) * 2 - 1);
            if (y > ridge) return;
            // Below 0 it is snow, from 0.02 on bare rock. The noise makes the border ragged, and
            // it follows the ridge rather than one fixed height.
            const float cover = ridge - y - 0.05f - 0.07f * Paint::Noise({x * 24, y * 10}, seed);
            const float slope = Paint::Cloud({x * wide * 5 + 11, y * 5}, 3, seed + 4);
            color = Lerp(Lerp(snow, snow * Color{0.72f, 0.8f, 0.95f, 1}, Paint::Smooth(0.4f, 0.6f, slope)),
                         rock * (0.8f + 0.4f * slope), Paint::Smooth(0, 0.02f, cover))
                        .WithAlpha(1);
        };
        range(0.28f, 1.0f, 0.9f, 5, Color::FromHex(0x45618c), Color::FromHex(0xe9f4ff));
        range(0.18f, 0.62f, 1.5f, 21, Color::FromHex(0x2b426b), Color::FromHex(0xd5e8fb));

        for (int row = 0; row < 3; ++row) {
            const float wide = 0.11f + row * 0.05f, place = x / wide + row * 0.41f + 70;
            const float high = (0.22f + row * 0.05f) * (0.7f + 0.5f * Paint::Chance(int(place), row + 1));
            // Five tiers to a fir. Within each the outline shrinks to three quarters and then
            // jumps out again, while the factor 1 - up brings the whole to a point.
            const float up = (y - 0.02f) / high,
                        half = 0.5f * (1 - up) * (0.75f + 0.25f * Fraction(up * 5 + 0.01f) * -1 + 0.25f);
            // The middle is kept free for the hut, a little less so for the nearer rows.
            if (up < 1 && std::abs(Fraction(place) - 0.5f) < half && std::abs(x) > 0.42f - row * 0.02f)
                color = Lerp(Color::FromHex(0x123a45), Color::FromHex(0x06161f), row / 2.0f);
        }
        const float ground = 0.09f + 0.05f * Paint::Noise({x * 2 + 9, 0}, 8);
        // Snow goes over the firs, so that their feet stand in it.
        if (y < ground) color = Lerp(Color::FromHex(0xbfd8f2), Color::FromHex(0x7fa3cc), Clamp01((ground - y) * 9));

        const Vector2 hut{x, y - 0.17f};    // a log hut with a warm window
        if (std::abs(hut.X) < 0.2f && std::abs(hut.Y) < 0.085f) {
            color = Fraction(hut.Y * 30) < 0.2f ? Color::FromHex(0x3c2417) : Color::FromHex(0x6b4128);
            // Taking x without its sign puts a window on each side, at -0.1 and 0.1.
            if (Paint::Box({std::abs(hut.X) - 0.1f, hut.Y}, {0.035f, 0.035f}) < 0) color = Color::FromHex(0xffd77a);
        }
        // The snowy roof laps over the top of the wall and reaches 0.26 to either side at its
        // lower edge, 0.06 past the walls.
        if (hut.Y > 0.07f && hut.Y < 0.2f - std::abs(hut.X) * 0.5f) color = Color::FromHex(0xeef6ff);
        for (const float pin : {-1.6f, -0.75f, 0.75f, 1.6f}) {    // carved of ice
            const float edge = PinEdge({x - pin, y - 0.07f}, 0.6f);
            color = Lerp(color, Lerp(Color::FromHex(0xf4fcff), Color::FromHex(0x8fc4ea), Clamp01(0.5f + (x - pin) * 5)),
                         Paint::Smooth(0.005f, -0.005f, edge) * 0.92f);
        }
        return color;
    });
}

/// The same place at another hour: what each colour takes of the red, green and blue that were there.
void Relight(Picture& picture, Vector3 red, Vector3 green, Vector3 blue) {
    // Works in place on finished pixels, so a painter must have filled the picture first. All
    // three sums read the old colour, and alpha is kept.
    for (std::uint32_t& pixel : picture.Pixels) {
        const Color was = UnpackColor(pixel);
        // The shares may add up to more than 1, so the sum is clamped: under PaintMoonlight, white
        // would get 1.04 of green and 1.14 of blue.
        const auto mixed = [&](Vector3 of) { return Clamp01(Dot(of, Vector3{was.R, was.G, was.B})); };
        pixel = PackColor({mixed(red), mixed(green), mixed(blue), was.A});
    }
}

/// The lagoon long after sunset.
void PaintMoonlight(Picture& picture) {
    PaintLagoon(picture);
    // Red feeds mostly blue here: the orange of the sky, about (1, 0.6, 0.3), becomes (0.3, 0.69,
    // 0.88).
    Relight(picture, {0.12f, 0.1f, 0.38f}, {0.22f, 0.72f, 0.1f}, {0.72f, 0.12f, 0.3f});
}

/// The city when the first trams go.
void PaintSunrise(Picture& picture) {
    PaintCity(picture);
    // Blue goes into red, so the dark top of the night sky, about (0.04, 0.04, 0.17), turns into a
    // dim red of (0.19, 0.08, 0.09).
    Relight(picture, {0.8f, 0.05f, 0.9f}, {0.25f, 0.5f, 0.28f}, {0.3f, 0.1f, 0.42f});
}

/// Where no snow has ever fallen.
void PaintCanyon(Picture& picture) {
    PaintMountains(picture);
    // Snow of about (0.91, 0.96, 1) comes out as sand, (1, 0.81, 0.63), with red clamped from
    // 1.14.
    Relight(picture, {0.1f, 0.1f, 0.95f}, {0.1f, 0.6f, 0.14f}, {0.5f, 0.05f, 0.12f});
}

}    // namespace

const std::array<Style, 6>& Styles() {
    // Made at the first call, so it is ready even for code that runs before main, and never moved,
    // so references to a style stay good. The values are matched to the fields of Style by
    // position alone.
    static const std::array<Style, 6> styles{{
        {"GameVisual", "lagoon", Color::FromHex(0xffd9a8), Color::FromHex(0xff9a3c), Color::FromHex(0x35c8d8),
         Color::FromHex(0xff5f57), Color::FromHex(0xc43a4e), Color::White(), Color::White(), 1, PaintLagoon},
        {"RoomCity", "city", Color::FromHex(0xd9d4ff), Color::FromHex(0xff4fb0), Color::FromHex(0x5ff0ff),
         Color::FromHex(0xa05cff), Color::FromHex(0x6a35c8), Color::FromHex(0xd9cfe8), Color::FromHex(0x8f86d8), 1.15f,
         PaintCity},
        {"RoomMountains", "mountains", Color::FromHex(0xfff0d8), Color::FromHex(0x7fe0c8), Color::FromHex(0xfff2c4),
         Color::FromHex(0x4fb3c9), Color::FromHex(0x2f7f96), Color::FromHex(0xfff4e4), Color::FromHex(0xffefdc), 1.15f,
         PaintMountains},
        {"RoomMoonlight", "moonlight", Color::FromHex(0xcfe4ff), Color::FromHex(0x4f9dff), Color::FromHex(0xffe08a),
         Color::FromHex(0x3f7dff), Color::FromHex(0x2748a8), Color::FromHex(0xdfe6f4), Color::FromHex(0x8fa6dc), 1.15f,
         PaintMoonlight},
        {"RoomSunrise", "sunrise", Color::FromHex(0xffe2c2), Color::FromHex(0xffc23c), Color::FromHex(0xff7a4f),
         Color::FromHex(0xffb03c), Color::FromHex(0xc8702a), Color::FromHex(0xf6e2cc), Color::FromHex(0xe8b48c), 1.05f,
         PaintSunrise},
        {"RoomCanyon", "canyon", Color::FromHex(0xffe6cf), Color::FromHex(0xff6a3c), Color::FromHex(0x6fe0b0),
         Color::FromHex(0xe2563a), Color::FromHex(0x9c3526), Color::FromHex(0xf2d8c4), Color::FromHex(0xd99a78), 1.1f,
         PaintCanyon},
    }};
    return styles;
}

}    // namespace Gameplay::Hall
