#pragma once

#include <string>

struct SDL_Window;

// What only the X server can do with a window. Apart, because X's headers take common names.
namespace Engine {

/// The number under which it knows the window.
std::string NativeWindowNumber(SDL_Window& window);

/// Lets the mouse through the pictures that lie on the window. They would keep it from hearing of a button that
/// is let go outside.
void LetMouseThrough(SDL_Window& window);

}    // namespace Engine
