#include "engine/render/ogre/native_window.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include "engine/core/error.h"

namespace Engine {

std::string NativeWindowNumber(SDL_Window& window) {
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(&window, &system)) throw Error(std::string("no window: ") + SDL_GetError());
    return std::to_string(system.info.x11.window);
}

}    // namespace Engine
