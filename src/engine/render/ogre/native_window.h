#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct SDL_Window;
union SDL_Event;

// What only the X server can do with a window. Apart, because X's headers take common names.
namespace Engine {

/// The number under which it knows the window.
std::string NativeWindowNumber(SDL_Window& window);

/// Lets the mouse through the pictures that lie on the window. They would keep it from hearing of a button that
/// is let go outside.
void LetMouseThrough(SDL_Window& window);

/// When a button went down or up, by the X server's clock in milliseconds; none of other events. It comes before SDL's
/// own event, which knows only when the program has asked.
std::optional<std::uint32_t> MomentOfButton(const SDL_Event& event);

}    // namespace Engine
