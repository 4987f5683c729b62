/*
 * Paints the ball pictures by formula. Each pattern is a function from a direction on the unit
 * ball to a colour, without state of its own, and a table gives it a name. At start-up each entry
 * is added to the catalogue as a picture whose painter unfolds every point of the square into a
 * direction and asks the pattern. Mixing OwnColor, with alpha 0, and Shade, with alpha 1, also
 * mixes how much of the ball's own colour shows.
 */
#include <cmath>

#include "engine/render/light_baker.h"
#include "engine/render/paint.h"
#include "engine/scene/catalogue.h"

using namespace Engine;

/// What is painted on the balls. A picture holds all directions, folded to a square; where it is opaque it
/// takes the ball's own colour, where it is transparent it keeps its own.
namespace Gameplay::Hall {

namespace {

using Paint::Fraction;

constexpr Color OwnColor(unsigned hex) { return Color::FromHex(hex, 0); }
constexpr Color Shade(float light) { return {light, light, light, 1}; }

/// Around the upright axis, 0…1.
float Around(Vector3 way) { return std::atan2(way.Z, way.X) / (2 * float(M_PI)) + 0.5f; }
/// A pattern whose end would not meet its beginning.
template <class Pattern>
float Closed(float around, const Pattern& at) {
    // Up to 0.7 the pattern stands as it is, then it fades into the same pattern one turn earlier.
    // At 1 only at(0) is left, which is what the next turn begins with.
    return Lerp(at(around), at(around - 1), Paint::Smooth(0.7f, 1, around));
}
float Swirl(Vector3 way, float size, int seed) {
    // Z goes into both coordinates, or front and back would mirror each other. The 20 keeps them
    // positive: at size 4, the largest used here, they stray less than 6 from it.
    return Paint::Cloud({way.X * size + way.Z * size * 0.7f + 20, way.Y * size * 1.2f + way.Z * size * 0.5f + 20}, 5,
                        seed);
}

/// 1 in the first half of each step, 0 in the second, and no hard edge between them.
float Stripes(float at) {
    constexpr float Half = 0.25f, Soft = 0.015f;
    // With the larger edge first, Smooth falls instead of rising. At 0.25 the distance is 0 and
    // gives 1, at 0.75 it is 0.5 and gives 0, and at 0 it is 0.25, the middle of the soft edge.
    return Paint::Smooth(Half + Soft, Half - Soft, std::abs(Fraction(at + Half) - 0.5f));
}

Color Pearl(Vector3 way) { return Shade(0.72f + 0.28f * Paint::Smooth(0.35f, 0.65f, Swirl(way, 2, 1))); }

Color Claws(Vector3 way) {
    const float stripe = std::abs(Fraction(way.Y * 3.2f + 0.5f * Swirl(way, 2.5f, 3)) - 0.5f);
    // The X term adds up to 0.09 to the distance from the stripe's middle, so the dark marks taper
    // from a half width of 0.10 at X = 0 to about 0.01 at the sides.
    return Lerp(OwnColor(0x24120c), Shade(1), Paint::Smooth(0.10f, 0.17f, stripe + 0.09f * std::abs(way.X)));
}

Color Picnic(Vector3 way) {
    // The factor on Around must be a whole number, or the stripes would break where it jumps from
    // 1 to 0.
    const float across = Stripes(Around(way) * 8), up = Stripes(way.Y * 3.5f);
    return Lerp(Lerp(OwnColor(0xf4f0e4), Shade(1), up), Lerp(Shade(1), Shade(0.8f), up), across);
}

Color Marble(Vector3 way) {
    const float swirl = Swirl(way, 2.2f, 3);
    const Color body = Shade(0.45f + 0.55f * Paint::Smooth(0.3f, 0.7f, swirl));
    // Veins run where the noise crosses 0.5; the factor 0.85 lets some of the body show through
    // them.
    return Lerp(body, OwnColor(0xf3e9ff), Paint::Smooth(0.045f, 0.0f, std::abs(swirl - 0.5f)) * 0.85f);
}

Color Hazard(Vector3 way) {
    const Color belt = Lerp(OwnColor(0x1b1a1e), OwnColor(0xffc61a), Stripes(Around(way) * 12 + way.Y * 1.6f));
    return Lerp(belt, Shade(0.95f), Paint::Smooth(0.335f, 0.345f, std::abs(way.Y)));
}

Color Bolt(Vector3 way) {
    // The lightning follows the line where the noise equals 0.5: white within 0.008 of it, then
    // the ball's colour, which fades into the dark by 0.05.
    const float edge = std::abs(Swirl(way, 2.6f, 8) - 0.5f);
    return Lerp(Lerp(OwnColor(0x171433), OwnColor(0x3b2f78), Swirl(way, 3, 5)),
                Lerp(Shade(1), OwnColor(0xffffff), Paint::Smooth(0.016f, 0.008f, edge)),
                Paint::Smooth(0.05f, 0.012f, edge));
}

Color Ice(Vector3 way) {
    // The nearest of some points scattered over the ball, and how far off the second one is.
    float nearest = 9, second = 9;
    int number = 0;
    // Distances on a unit ball are at most 2, so the starting 9 gives way to the first points.
    for (int i = 0; i < 42; ++i) {
        // Even steps in height, each turned by about the golden angle, spread the points evenly
        // over the ball; Chance then shifts each one by a fixed amount of its own.
        const float y = 1 - 2 * (i + 0.5f) / 42, ring = std::sqrt(1 - y * y),
                    angle = i * 2.39996f + Paint::Chance(i, 3);
        const float distance = (way - Vector3{ring * std::cos(angle), y, ring * std::sin(angle)}).Length();
        if (distance < nearest) {
            second = nearest;
            nearest = distance;
            number = i;
        } else if (distance < second) {
            second = distance;
        }
    }
    // Where both distances are equal two cells meet, so a difference near 0 draws a white crack.
    // From 0.035 on, the cell shows the one shade that its number gives.
    return Lerp(OwnColor(0xffffff), Shade(0.62f + 0.38f * Paint::Chance(number, 9)),
                Paint::Smooth(0.0f, 0.035f, second - nearest));
}

Color Target(Vector3 way) {
    // The clamp keeps a dot product that rounding or the axis's length pushes past 1 from making
    // acos return NaN.
    const float ring = std::acos(Clamp(way.X * 0.94f + way.Y * 0.34f, -1, 1)) * 3;
    return Lerp(OwnColor(0xf2f4f6), Shade(1), Stripes(ring / 2));
}

Color Night(Vector3 way) {
    Color color = Shade(0.55f + 0.45f * Swirl(way, 2, 2));
    const float place = Around(way) * 14;
    // Centres a window in each of the 14 columns, so the seam of Around falls between two of them.
    const Vector2 window{Fraction(place) - 0.5f, way.Y * 4.5f};
    color = Lerp(color, OwnColor(0x07080f), Paint::Smooth(0.27f, 0.25f, std::abs(way.Y)));
    return Lerp(color, OwnColor(0xffd27a), Paint::Smooth(0.02f, -0.02f, Paint::Box(window, {0.3f, 0.55f}, 0.1f)));
}

Color Comet(Vector3 way) {
    // The noise does not repeat after a turn, hence Closed. Y counts far more than the turn, which
    // draws the tail out into long streaks.
    const float tail = Closed(Around(way), [&](float around) {
        return Paint::Cloud({around * 3, way.Y * 16 + around * 5}, 4, 6);
    });
    const float head = (way - Vector3{0.7f, 0.3f, -0.65f}.Normalized()).Length();
    const Color color = Lerp(OwnColor(0x0d1240), Shade(1), Paint::Smooth(0.42f, 0.62f, tail));
    return Lerp(color, OwnColor(0xffffff), Paint::Smooth(0.5f, 0.1f, head));
}

Color Carousel(Vector3 way) {
    return Lerp(Lerp(OwnColor(0xfff6ea), Shade(1), Stripes(Around(way) * 6)), OwnColor(0xffd45c),
                Paint::Smooth(0.925f, 0.935f, std::abs(way.Y)));
}

Color Curls(Vector3 way) {
    const float turn = Fraction(Around(way) * 3 + 2.6f * std::acos(Clamp(way.Y, -1, 1)) / float(M_PI));
    // One edge rises and the other falls, so their product leaves a band from about 0.3 to 0.66 of
    // each step.
    return Lerp(Shade(1), OwnColor(0x9b3d22), Paint::Smooth(0.30f, 0.34f, turn) * Paint::Smooth(0.66f, 0.62f, turn));
}

Color Whirl(Vector3 way) {
    const float depth = std::acos(Clamp(way.Y, -1, 1)) / float(M_PI);
    // The square root changes fastest near 0, so the arms wind tightest around the upper pole.
    const float turn =
        std::abs(Fraction(Around(way) * 4 + 3.2f * std::sqrt(depth) + 0.12f * Swirl(way, 4, 2)) - 0.5f) * 2;
    return Lerp(Shade(0.45f), OwnColor(0xe6fffb), Paint::Smooth(0.55f, 0.98f, turn));
}

Color Weave(Vector3 way) {
    const float a = std::abs(Fraction(way.X * 5 + way.Y * 3 + Swirl(way, 3, 4)) - 0.5f),
                b = std::abs(Fraction(way.Z * 5 - way.Y * 3 + Swirl(way, 3, 7)) - 0.5f);
    return Lerp(Shade(0.42f), Shade(1), std::max(Paint::Smooth(0.2f, 0.05f, a), Paint::Smooth(0.2f, 0.05f, b)));
}

Color Gyro(Vector3 way) {
    // Each term is the distance from a plane through the centre, so the smallest one tells how
    // near the closest of three great circles is.
    const float rings =
        std::min({std::abs(way.Y), std::abs(way.X * 0.8f + way.Y * 0.6f), std::abs(way.Z * 0.8f - way.Y * 0.6f)});
    return Lerp(OwnColor(0xffe9a0), Shade(0.75f + 0.25f * Swirl(way, 3, 3)), Paint::Smooth(0.045f, 0.06f, rings));
}

Color Storm(Vector3 way) {
    const float from = std::acos(Clamp(Dot(way, Vector3{0.5f, 0.4f, -0.76f}), -1, 1));
    const float arms = Closed(Around(way), [&](float around) {
        return Paint::Cloud({around * 2 + from * 2.5f, from * 5}, 5, 12);
    });
    const Color color = Lerp(Shade(0.35f), OwnColor(0xe9f0ff), Paint::Smooth(0.4f, 0.75f, arms));
    return Lerp(color, OwnColor(0x67e3ff), Paint::Smooth(0.17f, 0.10f, from));
}

constexpr struct {
    const char* Name;
    Color (*At)(Vector3 way);
} Paints[] = {
    {"pearl", Pearl},   {"claws", Claws}, {"picnic", Picnic},     {"marble", Marble},
    {"hazard", Hazard}, {"bolt", Bolt},   {"ice", Ice},           {"target", Target},
    {"night", Night},   {"comet", Comet}, {"carousel", Carousel}, {"curls", Curls},
    {"whirl", Whirl},   {"weave", Weave}, {"gyro", Gyro},         {"storm", Storm},
};

const struct RegisterPaints {
    RegisterPaints() {
        for (const auto& paint : Paints)
            Catalogue::Add(std::string("Assets/AssetBundles/Textures/Items/Balls/ItmTextures/") + paint.Name + ".png",
                           Make<Picture>(paint.Name, 384, 384, [at = paint.At](Picture& picture) {
                               // The function pointer is copied into the painter, which therefore
                               // holds no reference to the loop.
                               Paint::Fill(picture, [at](Vector2 point) { return at(Unfold(point)); });
                           }));
    }
} Registered;

}    // namespace

}    // namespace Gameplay::Hall
