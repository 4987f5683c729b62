#pragma once

#include <string>

struct SDL_Window;

namespace Engine {

/// The number under which the X server knows a window. Apart, because X's headers take common names.
std::string NativeWindowNumber(SDL_Window& window);

}    // namespace Engine
