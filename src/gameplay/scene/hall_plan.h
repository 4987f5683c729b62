#pragma once

#include <array>

#include "engine/render/light_baker.h"

/// The bowling hall as flat patches: what the light is baked for and what the mesh is made of.
/// The player's lane lies in the middle, from the foul line at z 0 towards the pins.
namespace Gameplay::Hall {

inline constexpr float LaneHalfWidth = 0.53f;
inline constexpr float GutterEdge = 0.765f;    // from the lane's middle
inline constexpr float GutterDepth = 0.09f;
inline constexpr float LaneDistance = 1.83f;    // from lane to lane
inline constexpr int LanesBeside = 2;           // on each side of the player's
inline constexpr float HeadPin = 18.288f;
inline constexpr float LaneEnd = 19.2532f;
inline constexpr float BackWall = 19.82f;    // behind the pit
inline constexpr float MaskNear = 17.9f;     // the panel over the pins
inline constexpr float MaskLow = 0.64f, MaskHigh = 2.3f;
inline constexpr float Ceiling = 3.3f;
inline constexpr float ApproachEnd = -5, RoomEnd = -8.5f;

/// Materials of the hall's mesh, in this order.
enum Surface { Plain, LaneBoards, ApproachBoards, Slats, Mural, SurfaceCount };

/// What sets one hall apart from the others: its colours and the picture over the pins.
struct Style {
    const char* SceneName;
    const char* Name;    // of its folder below content/hall
    Color Lamps, Lines, Edge, Sign;
    Color Boards, Walls;    // tints of the wood
    float Brightness;
    void (*PaintMural)(Engine::Picture& picture);
};
/// Lagoon, city and mountains, in the order in which players get to know them.
const std::array<Style, 3>& Styles();

Engine::LightPlan MakePlan(const Style& style);

/// What lies on a surface; made once, painted when first looked at.
const Ref<Engine::Picture>& PaintOf(Surface surface, const Style& style = Styles()[0]);

}    // namespace Gameplay::Hall
