/*
 * Paints the hall's surfaces in code and hands the pictures out by surface. Each painter gives
 * Paint::Fill a function that turns a place in the picture, 0 to 1 both ways, into a colour. The
 * lane and the approach first turn that place into metres, take their wood from BoardAt and lay
 * the marks over it. PaintOf ties the painters to picture sizes and keeps the results in statics,
 * so that later calls share them.
 */
#include <array>
#include <map>

#include "engine/render/paint.h"
#include "gameplay/hall/hall_plan.h"

using namespace Engine;

namespace Gameplay::Hall {

namespace {

// Boards across one lane. The arrows and the jointed ends of the paler wood are placed by this
// number too, so they move with it.
constexpr int Boards = 39;

Color Shaded(Color color, float light) { return {color.R * light, color.G * light, color.B * light, color.A}; }

/// Long boards side by side: each has its own tone and grain, and dark joints between them.
Color BoardAt(float across, float metres, int seed) {
    const float place = across * Boards;
    const int board = int(place);
    const float inBoard = place - board;
    // Counts pieces of 2.4 m along the board: at 6 m it is 2.5, plus the board's own shift.
    const float piece = metres / 2.4f + Paint::Chance(board, seed) * 7;    // boards end at different places
    // Sets 57 numbers aside for each board, so piece 3 of board 2 is number 117 and gets a tone of
    // its own.
    const int number = board * 57 + int(piece);
    const float tone = Paint::Chance(number, seed + 1);

    const Color pale = Color::FromHex(0xe6b981), deep = Color::FromHex(0xc98f55);
    Color color = Lerp(pale, deep, tone * 0.75f);
    // Place changes much faster than metres, which draws the noise out into streaks along the
    // board. The tone shifts each piece to another part of the noise, so that the grain breaks off
    // at its end.
    const float grain = Paint::Cloud({place * 3.1f + tone * 50, metres * 1.3f + tone * 31}, 3, seed + 2);
    const float vein = Paint::Noise({place * 9 + grain * 3, metres * 0.8f + tone * 13}, seed + 3);
    color = Shaded(color, 0.88f + 0.16f * grain + 0.07f * vein);

    const float joint = std::min(inBoard, 1 - inBoard);
    // Reaches 0.5 where two pieces meet. The dark seam covers the last 0.0025 of a piece, 6 mm of
    // its 2.4 m.
    const float end = std::abs(Paint::Fraction(piece) - 0.5f);
    return Shaded(color, (0.80f + 0.20f * Paint::Smooth(0.0f, 0.09f, joint)) *
                             (0.85f + 0.15f * Paint::Smooth(0.5f, 0.4975f, end)));
}

void PaintLane(Picture& picture) {
    const Color dark = Color::FromHex(0x4b2a1c), coral = Color::FromHex(0xd8452f);
    Paint::Fill(picture, [&](Vector2 at) {
        // The top of the picture is the far end of the lane: Y 1 is the foul line and Y 0 is
        // LaneEnd. x is in metres from the middle of the lane.
        const float metres = (1 - at.Y) * LaneEnd, x = (at.X - 0.5f) * 2 * LaneHalfWidth;
        Color color = BoardAt(at.X, metres, 5);
        // The first and the last metres are of harder, paler wood; the two are jointed finger by finger.
        const float finger = int(at.X * Boards) % 2 ? 0.22f : -0.22f;
        // On odd boards the darker wood runs from 4.97 m to 16.68 m, on even ones from 4.53 m to
        // 17.12 m, so the two woods interlock.
        const bool isPine = metres > 4.75f + finger && metres < 16.9f - finger;
        if (isPine) color = color * Color{0.96f, 0.885f, 0.78f, 1};

        // Takes a signed distance in metres, negative inside the shape. The edge fades from 4 mm
        // outside to 2 mm inside, and 8% of the wood still shows through.
        const auto mark = [&](float distance, Color paint) {
            color = Lerp(color, paint, Paint::Smooth(0.004f, -0.002f, distance) * 0.92f);
        };
        mark(metres - 0.012f, dark);    // the foul line
        for (int i = -3; i <= 3; ++i) {
            // Arrows stand five boards apart. The middle one has its tip at 4.72 m and the
            // outermost, three steps away, at 3.61 m.
            const float middle = i * 5.0f / Boards * 2 * LaneHalfWidth;
            const float tip = 4.72f - std::abs(i) * 0.37f;
            const Vector2 on{x - middle, metres - tip};
            mark(Paint::Polygon(on, {{0, 0}, {0.032f, -0.3f}, {0, -0.235f}, {-0.032f, -0.3f}}), i == 0 ? coral : dark);
        }
        // Shrinking the distance along the lane by 0.45 stretches the dots: 1 cm to each side, but
        // about 2.2 cm forwards and back.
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
        // ApproachEnd is negative, so this runs from 0 at the top of the picture to 5 m at the
        // bottom.
        const float metres = at.Y * -ApproachEnd, x = (at.X - 0.5f) * 2 * LaneHalfWidth;    // from the foul line
        // The 40 m and the other seed keep these boards from repeating those of the lane.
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
        // Sixteen whole slats: the picture starts at a slat's edge and ends in a gap, which hides
        // the seam where it repeats.
        const float place = at.X * 16;
        const float in = Paint::Fraction(place);
        const float grain = Paint::Cloud({place * 5, at.Y * 9 + std::floor(place) * 3}, 3, 4);
        const float tone = 0.8f + 0.3f * Paint::Chance(int(place), 3);
        // Wood fills the first 0.72 of each slat's width; beyond that the distance turns negative
        // and the gap's colour remains.
        return Lerp(gap, Shaded(wood, tone * (0.75f + 0.4f * grain)),
                    Paint::Smooth(0.0f, 0.06f, std::min(in, 0.72f - in)));
    });
}

}    // namespace

const Ref<Picture>& PaintOf(Surface surface, const Style& style) {
    const auto make = [](std::string name, int width, int height, void (*paint)(Picture&), bool isRepeating) {
        auto picture = Engine::PaintedAhead(std::move(name), width, height, paint);
        picture->IsRepeating = isRepeating;
        picture->IsShrunkSmoothly = true;
        return picture;
    };
    // Must follow the order of Surface, which is the index. Plain has no picture, and the slot for
    // Mural stays empty because murals depend on the style.
    static const std::array<Ref<Picture>, SurfaceCount> pictures{
        nullptr,
        make("lane boards", 512, 2048, PaintLane, false),
        make("approach boards", 512, 1024, PaintApproach, true),
        make("slats", 256, 256, PaintSlats, true),
    };
    // Keyed by the pointer, not by the text: a mural is found again only through the same Name
    // pointer.
    static std::map<const char*, Ref<Picture>> murals;
    if (surface != Mural) return pictures[surface];
    // A map's entries stay where they are when others are added, so the returned reference remains
    // valid.
    Ref<Picture>& mural = murals[style.Name];
    if (!mural) mural = make(std::string("mural of ") + style.Name, 1536, 272, style.PaintMural, false);
    return mural;
}

}    // namespace Gameplay::Hall
