/*
 * Paints the surfaces of the hall by formula, without image files. Each painter gives Paint::Fill
 * a function that returns the colour at a point, with both coordinates from 0 to 1 and Y running
 * downwards. It starts from a ground colour and lays marks over it, later ones covering earlier
 * ones; a mark's shape is a distance that is negative inside. Lane and approach share BoardAt for
 * their wood and are measured in metres from the foul line. PaintOf makes the pictures once and
 * hands them out by surface.
 */
#include <array>

#include "engine/render/paint.h"
#include "gameplay/scene/hall_plan.h"

using namespace Engine;

namespace Gameplay::Hall {

namespace {

constexpr int Boards = 39;

Color Shaded(Color color, float light) { return {color.R * light, color.G * light, color.B * light, color.A}; }

/// Long boards side by side: each has its own tone and grain, and dark joints between them.
Color BoardAt(float across, float metres, int seed) {
    // The whole part is the board, the rest the place within it: across 0.5 gives 19.5, the middle
    // of board 19.
    const float place = across * Boards;
    const int board = int(place);
    const float inBoard = place - board;
    const float piece = metres / 2.4f + Paint::Chance(board, seed) * 7;    // boards end at different places
    // Gives each piece of 2.4 metres its own number, and with it its own tone. Boards do not run
    // into each other's numbers while piece stays below 57, which is good for some 120 metres.
    const int number = board * 57 + int(piece);
    const float tone = Paint::Chance(number, seed + 1);

    const Color pale = Color::FromHex(0xe6b981), deep = Color::FromHex(0xc98f55);
    Color color = Lerp(pale, deep, tone * 0.75f);
    // Changes faster across the board than along it, which draws the noise out into streaks. The
    // tone shifts the pattern, so pieces do not continue each other's grain.
    const float grain = Paint::Cloud({place * 3.1f + tone * 50, metres * 1.3f + tone * 31}, 3, seed + 2);
    const float vein = Paint::Noise({place * 9 + grain * 3, metres * 0.8f + tone * 13}, seed + 3);
    color = Shaded(color, 0.88f + 0.16f * grain + 0.07f * vein);

    const float joint = std::min(inBoard, 1 - inBoard);
    // 0.5 at both ends of a piece and 0 in its middle. The dark joint covers the last 0.0025 of
    // the length, 6 millimetres on either side.
    const float end = std::abs(piece - std::floor(piece) - 0.5f);
    return Shaded(color, (0.80f + 0.20f * Paint::Smooth(0.0f, 0.09f, joint)) *
                             (0.85f + 0.15f * Paint::Smooth(0.5f, 0.4975f, end)));
}

void PaintLane(Picture& picture) {
    const Color dark = Color::FromHex(0x4b2a1c), coral = Color::FromHex(0xd8452f);
    Paint::Fill(picture, [&](Vector2 at) {
        // The foul line is at the lower edge of the picture, the pins towards the upper one; x is
        // 0 in the middle of the lane.
        const float metres = (1 - at.Y) * LaneEnd, x = (at.X - 0.5f) * 2 * LaneHalfWidth;
        Color color = BoardAt(at.X, metres, 5);
        // The first and the last metres are of harder, paler wood; the two are jointed finger by finger.
        const float finger = int(at.X * Boards) % 2 ? 0.22f : -0.22f;
        // Odd boards change at 4.97 and 16.68 metres, even ones at 4.53 and 17.12, so the two
        // woods interlock.
        const bool isPine = metres > 4.75f + finger && metres < 16.9f - finger;
        if (isPine) color = color * Color{0.96f, 0.885f, 0.78f, 1};

        const auto mark = [&](float distance, Color paint) {
            // Nothing from 4 millimetres outside the edge, full from 2 inside: a soft rim. At 0.92
            // a little of the grain still shows through the paint.
            color = Lerp(color, paint, Paint::Smooth(0.004f, -0.002f, distance) * 0.92f);
        };
        mark(metres - 0.012f, dark);    // the foul line
        for (int i = -3; i <= 3; ++i) {
            // One arrow for every five boards. The middle one lies furthest out, its tip at 4.72
            // metres, the outer ones at 4.72 - 3 * 0.37 = 3.61.
            const float middle = i * 5.0f / Boards * 2 * LaneHalfWidth;
            const float tip = 4.72f - std::abs(i) * 0.37f;
            const Vector2 on{x - middle, metres - tip};
            mark(Paint::Polygon(on, {{0, 0}, {0.032f, -0.3f}, {0, -0.235f}, {-0.032f, -0.3f}}), i == 0 ? coral : dark);
        }
        // Squeezing the length by 0.45 before measuring stretches the dots along the lane: 0.010
        // to each side, but 0.022 forwards and back.
        for (const float middle : {-0.41f, -0.33f, -0.25f, -0.17f, 0.17f, 0.25f, 0.33f, 0.41f})
            mark(Vector2{x - middle, (metres - 2.15f) * 0.45f}.Length() - 0.010f, dark);
        for (const float side : {-1.0f, 1.0f})    // how far it still is, near the pins
            mark(Paint::Box({x - side * 0.3f, metres - 11.5f}, {0.013f, 0.45f}), dark);
        return color;
    });
}

void PaintApproach(Picture& picture) {
    const Color dark = Color::FromHex(0x4b2a1c);
    Paint::Fill(picture, [&](Vector2 at) {
        // ApproachEnd counts backwards from the foul line, hence the minus; here the foul line is
        // at the upper edge.
        const float metres = at.Y * -ApproachEnd, x = (at.X - 0.5f) * 2 * LaneHalfWidth;    // from the foul line
        // Another seed and a shift of 40 metres, or the boards would repeat those of the lane.
        Color color = Shaded(BoardAt(at.X, metres + 40, 9), 0.93f);
        const auto mark = [&](float distance, Color paint) {
            color = Lerp(color, paint, Paint::Smooth(0.004f, -0.002f, distance) * 0.9f);
        };
        mark(metres - 0.05f, dark);
        for (int i = -3; i <= 3; ++i)
            for (const float row : {0.16f, 3.6f})
                mark(Vector2{x - i * 0.136f, metres - row}.Length() - (i == 0 ? 0.017f : 0.011f), dark);
        return color;
    });
}

void PaintSlats(Picture& picture) {
    const Color wood = Color::FromHex(0x9a6238), gap = Color::FromHex(0x17151c), panel = Color::FromHex(0x2b3352);
    Paint::Fill(picture, [&](Vector2 at) {
        const float height = 1 - at.Y;
        if (height < 0.2f) return Shaded(panel, 0.8f + 0.2f * Paint::Noise(at * 60));
        // A whole number of slats, so that the last gap meets the first slat where the picture
        // repeats.
        const float place = at.X * 16;
        const float in = place - std::floor(place);
        const float grain = Paint::Cloud({place * 5, at.Y * 9 + std::floor(place) * 3}, 3, 4);
        const float tone = 0.8f + 0.3f * Paint::Chance(int(place), 3);
        // A slat fills 0.72 of its place and the rest is gap: at 0.36 the distance to the edge is
        // 0.36, at 0.8 it is -0.08, which gives the gap colour.
        return Lerp(gap, Shaded(wood, tone * (0.75f + 0.4f * grain)),
                    Paint::Smooth(0.0f, 0.06f, std::min(in, 0.72f - in)));
    });
}

/// The picture over the pins: an evening by a lagoon, with pins standing on the hills like lighthouses.
void PaintMural(Picture& picture) {
    // Measuring x in heights of the picture keeps the sun round and the pins in proportion.
    const float aspect = float(picture.Width) / picture.Height;
    const std::array sky{Color::FromHex(0x1a1640), Color::FromHex(0x5b2a72), Color::FromHex(0xd6485f),
                         Color::FromHex(0xff9a4d), Color::FromHex(0xffd27a)};
    const auto pin = [](Vector2 on, float size) {    // a bowling pin standing at 0
        // Worked out for a pin of height 1: belly, neck, then a round head about 0.86. The result
        // is scaled back by size, so edges are equally soft on pins of all sizes. The least width
        // of 0.062 below 0.8 joins the neck to the head, whose circle begins at 0.72.
        on = on / size;
        const float y = on.Y;
        const float half = y < 0.38f  ? 0.10f + 0.075f * std::sin((y + 0.08f) * 3.6f)
                           : y < 0.7f ? Lerp(0.175f, 0.062f, Paint::Smooth(0.36f, 0.66f, y))
                                      : 0.085f * std::sqrt(std::max(0.0f, 1 - std::pow((y - 0.86f) / 0.14f, 2.0f)));
        return y < 0 || y > 1 ? 1.0f : (std::abs(on.X) - std::max(half, y < 0.8f ? 0.062f : 0)) * size;
    };
    Paint::Fill(picture, [&](Vector2 at) {
        const float x = (at.X - 0.5f) * aspect, y = 1 - at.Y;
        // The colours run out at a fifth of the height: y 0.6 gives level 2, the third colour, and
        // y 0.2 or less gives 4.
        const float level = Clamp01((1 - y) * 1.25f) * (sky.size() - 1);
        // Held at 3, since band + 1 is read as well and the last colour has index 4.
        const int band = std::min(int(level), int(sky.size()) - 2);
        Color color = Lerp(sky[band], sky[band + 1], level - band);

        const Vector2 star{at.X * 210, at.Y * 38};
        // 997 is more than the 210 cells of a row, so no two cells share a number.
        const int cell = int(star.X) + int(star.Y) * 997;
        if (y > 0.55f && Paint::Chance(cell, 2) > 0.955f)
            color = Lerp(color, Color::White(),
                         Paint::Smooth(
                             0.3f, 0.05f,
                             Vector2{star.X - std::floor(star.X) - 0.5f, star.Y - std::floor(star.Y) - 0.5f}.Length()) *
                             Paint::Smooth(0.55f, 0.8f, y));

        const Vector2 sun{x, y - 0.36f};
        const float glow = std::exp(-std::max(0.0f, sun.Length() - 0.36f) * 3.2f);
        color = Lerp(color, Color::FromHex(0xffc46b), glow * 0.55f);
        // Cuts the lower half of the sun into bands. Above 0.5 stripe is 0 and the disc is whole;
        // further down the part that is drawn shrinks, from 0.99 of a band at y 0.4 to 0.51 at y
        // 0.1.
        const float stripe = std::fmod(std::max(0.0f, 0.5f - y) * 17, 1.0f);
        if (sun.Length() < 0.36f && stripe < 0.35f + y * 1.6f)
            color = Lerp(Color::FromHex(0xff6a4d), Color::FromHex(0xfff0b0), Paint::Smooth(0.05f, 0.7f, y));

        const auto hills = [&](float base, float high, float wide, int seed, Color paint) {
            const float ridge = base + high * (Paint::Cloud({x * wide + 40, 0.5f}, 3, seed) - 0.3f);
            color = Lerp(color, paint, Paint::Smooth(0.006f, -0.006f, y - ridge));
        };
        // Painted from far to near: the pins come after the first ridge and before the second,
        // which therefore covers their feet.
        hills(0.30f, 0.42f, 1.1f, 11, Color::FromHex(0x8a3566));
        for (const float place : {-2.35f, -1.5f, -0.72f, 0.72f, 1.5f, 2.35f}) {
            const float size = 0.52f + 0.12f * Paint::Chance(int(place * 10 + 50), 7);
            const Vector2 on{x - place, y - 0.17f};
            const float edge = pin(on, size);
            const float high = on.Y / size;
            const bool isStripe = (high > 0.66f && high < 0.70f) || (high > 0.73f && high < 0.77f);
            // The sign turns the bright side of each pin towards the sun in the middle: left pins
            // are pale on their right, right pins on their left.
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

}    // namespace

const Ref<Picture>& PaintOf(Surface surface) {
    const auto make = [](const char* name, int width, int height, void (*paint)(Picture&), bool isRepeating) {
        auto picture = Make<Picture>(name, width, height, paint);
        picture->IsRepeating = isRepeating;
        picture->IsShrunkSmoothly = true;
        return picture;
    };
    // Painted at the first call and kept. The entries have to stand in the order of the values of
    // Surface, which is used as the index; the first has no picture, so callers have to expect
    // null for it.
    static const std::array<Ref<Picture>, SurfaceCount> pictures{
        nullptr,
        make("lane boards", 512, 2048, PaintLane, false),
        make("approach boards", 512, 1024, PaintApproach, true),
        make("slats", 256, 256, PaintSlats, true),
        make("mural", 1536, 272, PaintMural, false),
    };
    return pictures[surface];
}

}    // namespace Gameplay::Hall
