#pragma once

#include <array>

#include "common/constants.h"
#include "engine/render/light_baker.h"

/// The bowling hall as flat patches: what the light is baked for and what the mesh is made of.
/// The player's lane lies in the middle, from the foul line at z 0 towards the pins.
namespace Gameplay::Hall {

using Game::Constants::GutterDepth, Game::Constants::GutterEdge;
inline constexpr float LaneHalfWidth = Game::Constants::TRACK_WIDTH_HALF;
inline constexpr float LaneDistance = 1.83f;    // from lane to lane
inline constexpr int LanesBeside = 2;           // on each side of the player's
inline constexpr float HeadPin = Game::Constants::TRACK_LENGTH;
inline constexpr float LaneEnd = HeadPin + Game::Constants::PINDECK_LENGTH;
inline constexpr float BackWall = 19.82f;    // behind the pit
inline constexpr float MaskNear = 17.9f;     // the panel over the pins
inline constexpr float MaskLow = 0.64f, MaskHigh = 2.3f;
inline constexpr float RailLow = 0.655f, RailHigh = 0.775f, RailNear = MaskNear - 0.16f;    // of the stand before it
inline constexpr float Ceiling = 3.3f;
inline constexpr float ApproachEnd = -5, RoomEnd = -8.5f;

/// Materials of the hall's mesh, in this order.
enum Surface { Plain, LaneBoards, ApproachBoards, Slats, Mural, SurfaceCount };

/// What sets one hall apart from the others: its colours and the picture over the pins.
struct Style {
    const char* SceneName;
    const char* Name;    // of its folder below content/hall
    Color Lamps, Lines, Edge, Sign, Rail;
    Color Boards, Walls;    // tints of the wood
    float Brightness;
    void (*PaintMural)(Engine::Picture& picture);
};
/// In the order in which players get to know them: lagoon, city and mountains, and each again at another hour.
const std::array<Style, 6>& Styles();

Engine::LightPlan MakePlan(const Style& style);

/// What lies on a surface; made once, painted when first looked at.
const Ref<Engine::Picture>& PaintOf(Surface surface, const Style& style = Styles()[0]);

}    // namespace Gameplay::Hall
