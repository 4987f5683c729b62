#pragma once

#include <span>
#include <vector>

namespace Engine {

struct PlacedLetter;

/// In many scripts, letters join, change places within their word or run from right to left. This gives them the shapes
/// that they have beside each other; all other letters stay as they are.
void JoinLetters(std::vector<PlacedLetter>& text);

/// Turns what runs from right to left in a line that is in the order of reading.
void PutInDrawnOrder(std::span<PlacedLetter> line);

}    // namespace Engine
