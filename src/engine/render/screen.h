#pragma once

#include "engine/math/rect.h"

/// The picture that the player sees: a phone held upright, whatever shows it.
namespace Engine::Screen {

int Width();    // pixels
int Height();
inline Vector2 Size() { return {float(Width()), float(Height())}; }
/// The window does this when its size changes; headless runs may ask for any phone.
void SetSize(int width, int height);

/// Frames that one refresh of the display lasts; 0 does not wait for it.
int VerticalSync();
void SetVerticalSync(int refreshes);

}    // namespace Engine::Screen

namespace Screen = Engine::Screen;
