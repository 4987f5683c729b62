/*
 * Builds the hall out of flat patches for the light baker. Builder collects them, each Add
 * function appends one part of the room, and MakePlan calls these in turn and moves the list into
 * the LightPlan. Measures are metres: x runs across the lanes, y up, and z from the foul line
 * towards the pins. A patch shows on one side, which follows from the directions of Right and Up,
 * so turning one of them round turns the patch away.
 */
#include "gameplay/hall/hall_plan.h"

#include <algorithm>
#include <cmath>

using namespace Engine;

namespace Gameplay::Hall {

namespace {

const Color Wood = Color::FromHex(0x8a5a34), DarkWood = Color::FromHex(0x4a2f20), Ink = Color::FromHex(0x1d2236),
            Night = Color::FromHex(0x262c45), Steel = Color::FromHex(0x5a5f6c), Coal = Color::FromHex(0x16161c),
            Chalk = Color::FromHex(0xd8d4cc), Carpet = Color::FromHex(0x3a2540);

// Bits to be added together. Near is the side at the lower z, towards the bowler, and Far the one
// towards the pins.
enum Faces { Top = 1, Bottom = 2, Near = 4, Far = 8, Left = 16, Right = 32, AllFaces = 63 };

// Filled by position in the calls below, as in {tint, glow, grain, surface, uv}, so the order of
// the fields matters.
struct Look {
    Color Tint;
    float Glow = 0;
    float Grain = 0.15f;
    Surface On = Plain;
    PatchUv Uv{};
};

// Keeps a reference to the style, which has to outlive it. The Add functions read their colours
// through Its.
class Builder {
public:
    explicit Builder(const Style& its) : Its(its) {}

    void Patch(Vector3 corner, Vector3 right, Vector3 up, const Look& look) {
        LitPatch patch;
        patch.Corner = corner;
        patch.Right = right;
        patch.Up = up;
        patch.Surface = look.On;
        patch.Uv = look.Uv;
        patch.Tint = look.Tint;
        // With a Brightness of 1 a glow of 5 becomes 8.5, while the mural's 0.75 stays as it is.
        patch.Glow = look.Glow > 1 ? look.Glow * 1.7f * Its.Brightness : look.Glow;    // lamps; the mural only glimmers
        patch.Grain = look.Grain;
        if (look.On != Plain) patch.Paint = PaintOf(look.On, Its);
        Patches.push_back(patch);
    }

    // Each face starts at the corner from which its right and up make it look outwards. This holds
    // only while low is below high on all three axes. Faces that nobody can see are left out
    // through the mask.
    void Block(Vector3 low, Vector3 high, const Look& look, int faces = AllFaces) {
        const Vector3 x{high.X - low.X, 0, 0}, y{0, high.Y - low.Y, 0}, z{0, 0, high.Z - low.Z};
        if (faces & Top) Patch({low.X, high.Y, low.Z}, x, z, look);
        if (faces & Bottom) Patch({low.X, low.Y, high.Z}, x, -z, look);
        if (faces & Near) Patch(low, x, y, look);
        if (faces & Far) Patch({high.X, low.Y, high.Z}, -x, y, look);
        if (faces & Left) Patch({low.X, low.Y, high.Z}, -z, y, look);
        if (faces & Right) Patch({high.X, low.Y, low.Z}, z, y, look);
    }

    const Style& Its;
    std::vector<LitPatch> Patches;
};

// From the middle of the hall to a side wall: two lanes on, past the gutter of the outer one, and
// 0.32 m more.
constexpr float HalfRoom = LanesBeside * LaneDistance + GutterEdge + 0.32f;

void AddLane(Builder& to, float x) {
    to.Patch({x - LaneHalfWidth, 0, 0}, {2 * LaneHalfWidth, 0, 0}, {0, 0, LaneEnd},
             {to.Its.Boards, 0, 0.11f, LaneBoards});
    // The floor of the pit, 0.4 m below the lane. The walls and the curtain around the pins start
    // at the same depth.
    to.Patch({x - LaneHalfWidth, -0.4f, LaneEnd}, {2 * LaneHalfWidth, 0, 0}, {0, 0, BackWall - LaneEnd}, {Coal});

    // Each gutter is a round trough of narrow boards.
    constexpr int Boards = 7;
    const float width = GutterEdge - LaneHalfWidth;
    // Gives the corners between the boards, across the gutter from 0 to 1 and down to GutterDepth.
    // The root of the sine makes the sides steep and the bottom flat. At the last corner the sine
    // of pi can come out just below zero, and without the max the root would not be a number.
    const auto trough = [](int board) {
        const float angle = float(M_PI) * board / Boards;
        return Vector2{0.5f - 0.5f * std::cos(angle), -GutterDepth * std::sqrt(std::max(0.0f, std::sin(angle)))};
    };
    for (const float side : {-1.0f, 1.0f}) {
        // Both gutters are laid from left to right, so that their boards face up: the left one
        // begins at its outer edge, the right one at the lane.
        const float start = side < 0 ? x - GutterEdge : x + LaneHalfWidth;
        for (int board = 0; board < Boards; ++board) {
            const Vector2 a = trough(board), b = trough(board + 1);
            to.Patch({start + a.X * width, a.Y, 0}, {(b.X - a.X) * width, b.Y - a.Y, 0}, {0, 0, LaneEnd},
                     {Steel, 0, 0.3f});
        }
    }

    // Around the pins: side boards, the curtain, and the lamp behind the mask.
    for (const float side : {-1.0f, 1.0f}) {
        const float wall = x + side * 0.78f;
        const Vector3 depth{0, 0, BackWall - MaskNear};
        // The left wall runs away from the bowler and the right one towards him, which makes both
        // face the pins between them.
        if (side < 0)
            to.Patch({wall, -0.4f, MaskNear}, depth, {0, 1.6f, 0}, {Chalk * 0.72f, 0, 0.1f});
        else
            to.Patch({wall, -0.4f, BackWall}, -depth, {0, 1.6f, 0}, {Chalk * 0.72f, 0, 0.1f});
    }
    to.Patch({x - 0.78f, -0.4f, BackWall}, {1.56f, 0, 0}, {0, 1.6f, 0}, {Ink * 0.9f, 0, 0.1f});
    // Running from right to left turns the lamp away from the bowler. Its upper edge lies 12 cm
    // further back, so it also looks down at the pins.
    to.Patch({x + 0.7f, 0.72f, MaskNear + 0.04f}, {-1.4f, 0, 0}, {0, 0.3f, 0.12f}, {to.Its.Lamps, 15, 0.2f});
    // The lid, at the height where the walls end: 1.6 m above -0.4 is 1.2.
    to.Patch({x - 0.78f, 1.2f, BackWall}, {1.56f, 0, 0}, {0, 0, MaskNear - BackWall}, {Coal});
}

void AddDivider(Builder& to, float x, float halfWidth) {
    constexpr float Height = 0.035f;
    to.Block({x - halfWidth, -0.02f, 0}, {x + halfWidth, Height, MaskNear}, {Ink, 0, 0.2f}, Top | Near | Left | Right);
    for (const float side : {-1.0f, 1.0f}) {    // a line of light along each lane
        // The strip lies 2 mm above the divider, as two surfaces in one plane would flicker
        // through each other.
        const float edge = x + side * (halfWidth - 0.035f);
        to.Patch({edge - 0.011f, Height + 0.002f, 0.05f}, {0.022f, 0, 0}, {0, 0, MaskNear - 0.1f},
                 {to.Its.Lines, 5, 0.5f});
    }
}

void AddCeiling(Builder& to) {
    to.Patch({-HalfRoom, Ceiling, MaskNear}, {2 * HalfRoom, 0, 0}, {0, 0, RoomEnd - MaskNear}, {Night, 0, 0.25f});
    // The beams hang from the ceiling, so their tops are left out.
    for (float z = -1; z < MaskNear - 0.5f; z += 1.15f)    // beams across
        to.Block({-HalfRoom, Ceiling - 0.22f, z}, {HalfRoom, Ceiling, z + 0.09f}, {DarkWood, 0, 0.3f},
                 Bottom | Near | Far);
    // Five lanes have six dividers: i runs from -2 to 3, which puts x between -4.575 and 4.575.
    for (int i = -LanesBeside; i <= LanesBeside + 1; ++i) {    // lines of light above the dividers
        const float x = (i - 0.5f) * LaneDistance;
        const Vector3 low{x - 0.05f, Ceiling - 0.42f, 0.5f}, high{x + 0.05f, Ceiling - 0.34f, MaskNear - 1};
        // The bottom is left open for the glowing patch that takes its place and faces down.
        to.Block(low, high, {Coal, 0, 0.5f}, Top | Near | Left | Right);
        to.Patch({low.X, low.Y, high.Z}, {0.1f, 0, 0}, {0, 0, low.Z - high.Z}, {to.Its.Lamps, 11, 0.5f});
    }
}

/// Lamps deep in their tubes, so that each throws a pool of light on its lane.
void AddSpots(Builder& to) {
    constexpr float Half = 0.1f, Depth = 0.5f, Low = 2.72f;
    // Six lamps above each lane, from z -2.15 in steps of 3.45 up to 15.1.
    for (int lane = -LanesBeside; lane <= LanesBeside; ++lane)
        for (float z = -2.15f; z < MaskNear - 1; z += 3.45f) {
            const Vector3 low{lane * LaneDistance - Half, Low, z - Half},
                high{lane * LaneDistance + Half, Low + Depth, z + Half};
            const Vector3 x{2 * Half, 0, 0}, y{0, Depth, 0}, depth{0, 0, 2 * Half};
            const Look inside{Coal, 0, 0.3f};
            // The lamp closes the top of the tube and faces down. Light leaves through the open
            // bottom alone, so a bottom face on the block below would shut it in.
            to.Patch({low.X, high.Y, high.Z}, x, -depth, {to.Its.Lamps, 420, 0.3f});
            to.Patch({high.X, low.Y, low.Z}, -x, y, inside);    // the tube's walls, seen from within
            to.Patch({low.X, low.Y, high.Z}, x, y, inside);
            to.Patch({low.X, low.Y, low.Z}, depth, y, inside);
            to.Patch({high.X, low.Y, high.Z}, -depth, y, inside);
            to.Block(low, high, {Ink, 0, 0.3f}, Near | Far | Left | Right);
        }
}

void AddWalls(Builder& to) {
    const float length = MaskNear - RoomEnd;
    // The wall is 26.4 m long and a picture covers 1.6 m, so it repeats 16.5 times and each slat
    // takes 10 cm. This needs the picture to be a repeating one.
    const Look slats{to.Its.Walls, 0, 0.14f, Slats, {{0, 0}, {length / 1.6f, 1}}};
    to.Patch({-HalfRoom, 0, RoomEnd}, {0, 0, length}, {0, Ceiling, 0}, slats);
    to.Patch({HalfRoom, 0, MaskNear}, {0, 0, -length}, {0, Ceiling, 0}, slats);
    for (float z = 1.2f; z < MaskNear - 1; z += 3.1f)    // shades that throw their light at the wall
        for (const float side : {-1.0f, 1.0f}) {
            const float x = side * (HalfRoom - 0.12f);
            const Vector3 low{x - 0.012f, 1.15f, z}, high{x + 0.012f, 1.95f, z + 0.3f};
            to.Block(low, high, {DarkWood, 0, 0.3f},
                     side < 0 ? Right | Near | Far | Top | Bottom : Left | Near | Far | Top | Bottom);
            // The block has no face towards the wall; the light stands there, 8 mm clear of it,
            // and faces the wall.
            if (side < 0)
                to.Patch({x - 0.02f, low.Y, high.Z}, {0, 0, low.Z - high.Z}, {0, 0.8f, 0}, {to.Its.Lines, 9, 0.3f});
            else
                to.Patch({x + 0.02f, low.Y, low.Z}, {0, 0, high.Z - low.Z}, {0, 0.8f, 0}, {to.Its.Lines, 9, 0.3f});
        }
    // Behind the bowler: what shines there is seen in the balls.
    to.Patch({HalfRoom, 0, RoomEnd}, {-2 * HalfRoom, 0, 0}, {0, Ceiling, 0}, {Night, 0, 0.3f});
    // Three panels 1.6 m wide with 1 m between them, 2 cm in front of the wall. The middle one has
    // the colour of the sign.
    for (int i = -1; i <= 1; ++i)
        to.Patch({i * 2.6f + 0.8f, 1.1f, RoomEnd + 0.02f}, {-1.6f, 0, 0}, {0, 1.3f, 0},
                 {i == 0 ? to.Its.Sign : to.Its.Edge, 3, 0.3f});
}

void AddMask(Builder& to) {
    const float width = 2 * HalfRoom;
    // A glow below 1 escapes the scaling for lamps in Patch, so the mural looks the same whatever
    // the style's Brightness.
    to.Patch({-HalfRoom, MaskLow + 0.05f, MaskNear}, {width, 0, 0}, {0, MaskHigh - MaskLow - 0.05f, 0},
             {Color::White(), 0.75f, 0.12f, Mural});
    to.Block({-HalfRoom, MaskLow, MaskNear - 0.03f}, {HalfRoom, MaskLow + 0.05f, MaskNear + 0.03f}, {Coal, 0, 0.2f});
    to.Patch({-HalfRoom, MaskLow + 0.052f, MaskNear - 0.012f}, {width, 0, 0}, {0, 0.014f, 0}, {to.Its.Edge, 4, 0.5f});
    to.Patch({-HalfRoom, MaskHigh, MaskNear}, {width, 0, 0}, {0, Ceiling - MaskHigh, 0}, {Ink, 0, 0.2f});
    to.Block({-HalfRoom, MaskHigh, MaskNear - 0.25f}, {HalfRoom, MaskHigh + 0.06f, MaskNear}, {DarkWood, 0, 0.2f},
             Near | Top);
    // Takes the place of the bottom that the ledge above leaves out, and shines down along the
    // mural.
    to.Patch({-HalfRoom, MaskHigh, MaskNear}, {width, 0, 0}, {0, 0, -0.25f}, {to.Its.Lamps, 1.6f, 0.3f});
    for (int i = -LanesBeside; i <= LanesBeside + 1; ++i) {    // posts between the pin decks
        const float x = (i - 0.5f) * LaneDistance;
        // The walls beside the pins stand 0.78 m from the middle of their lane, which leaves 0.27
        // m between those of two lanes. The post is just that wide and hides the gap.
        to.Block({x - 0.135f, -0.4f, MaskNear + 0.01f}, {x + 0.135f, MaskLow, MaskNear + 0.02f}, {Ink, 0, 0.2f}, Near);
    }
}

void AddApproach(Builder& to) {
    // If the room were 8 lanes wide, the picture would run from -3.5 to 4.5. The player's own lane
    // always gets 0 to 1, so the boards there line up with the approach.
    constexpr float pictures = HalfRoom / LaneHalfWidth;    // each as wide as a lane
    to.Patch({-HalfRoom, 0, ApproachEnd}, {2 * HalfRoom, 0, 0}, {0, 0, -ApproachEnd},
             {to.Its.Boards, 0, 0.12f, ApproachBoards, {{0.5f - pictures / 2, 0}, {0.5f + pictures / 2, 1}}});
    to.Patch({-HalfRoom, 0, RoomEnd}, {2 * HalfRoom, 0, 0}, {0, 0, ApproachEnd - RoomEnd}, {Carpet, 0, 0.25f});

    // The ball return, to the right of the next lane: beside the player it would fill half of a wide window.
    const float x = LaneDistance * 1.5f;
    // Three blocks stacked without gaps, at 0.42 and 0.47 m, so their bottoms are hidden and left
    // out.
    to.Block({x - 0.2f, 0, -2.3f}, {x + 0.2f, 0.42f, -1.0f}, {Ink, 0, 0.12f}, AllFaces & ~Bottom);
    to.Block({x - 0.24f, 0.42f, -2.34f}, {x + 0.24f, 0.47f, -0.96f}, {Wood, 0, 0.12f}, AllFaces & ~Bottom);
    to.Block({x - 0.16f, 0.47f, -1.35f}, {x + 0.16f, 0.8f, -1.0f}, {to.Its.Sign * 0.8f, 0, 0.12f}, AllFaces & ~Bottom);
}

}    // namespace

LightPlan MakePlan(const Style& style) {
    Builder to(style);
    for (int i = -LanesBeside; i <= LanesBeside; ++i) AddLane(to, i * LaneDistance);
    for (int i = -LanesBeside; i <= LanesBeside + 1; ++i) {
        const bool isAtWall = i == -LanesBeside || i == LanesBeside + 1;
        // Half of what remains between the gutters of two neighbouring lanes. The dividers at the
        // walls are moved 2 cm towards the middle of the hall.
        const float middle = (i - 0.5f) * LaneDistance, half = LaneDistance / 2 - GutterEdge;
        AddDivider(to, isAtWall ? middle + (i < 0 ? 0.02f : -0.02f) : middle, half);
    }
    AddCeiling(to);
    AddSpots(to);
    AddWalls(to);
    AddMask(to);
    AddApproach(to);
    // The patches are moved out, so the builder is empty afterwards.
    return LightPlan(std::move(to.Patches), 512);
}

}    // namespace Gameplay::Hall
