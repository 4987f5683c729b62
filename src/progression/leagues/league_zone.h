#pragma once

#include "engine/ui/plate.h"

namespace UISystem {

// The strips behind the rows of a league table: green for those who rise, red for those who fall.

inline constexpr Color PromotionColor = Color::FromHex(0x339e50);
inline constexpr Color DemotionColor = Color::FromHex(0xad324f);
inline constexpr float ZoneInset = 20, ZoneRounding = 44;

/// A piece of a strip between two heights of its cell, as wide as the list.
inline void PlaceZone(Engine::Plate& piece, float top, float bottom) {
    piece.Area().SetAnchors({0, 1}, {1, 1});
    piece.Area().SetPivot({0.5f, 1});
    piece.Area().SetSizeDelta({-2 * ZoneInset, bottom - top});
    piece.Area().SetAnchoredPosition({0, -top});
}

}    // namespace UISystem
