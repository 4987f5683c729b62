/*
 * Shifts a label sideways each frame, just as far as it takes to keep its words and a margin
 * inside the screen.
 */
#include "match_flow/hud/stays_on_screen.h"

#include <algorithm>

#include "engine/ui/interface.h"

namespace Game {

void StaysOnScreen::Update() {
    constexpr float Margin = 30;    // units
    const Rectangle& place = *Rectangle::On(Words->Host());
    const float scale = place.WorldArea().Width() / place.Width(), middle = place.WorldCenter().X;
    const float half = (Words->PreferredSize().X / 2 + Margin) * scale;    // also while they grow
    // Words wider than the screen would put the upper bound below the lower one, which std::clamp
    // does not allow.
    const float last = std::max(half, Interface::Current().ScreenSize().X - half);
    Shift.X = scale > 0 ? (std::clamp(middle, half, last) - middle) * Words->Host().LocalScale().X / scale : 0;
}

}    // namespace Game
