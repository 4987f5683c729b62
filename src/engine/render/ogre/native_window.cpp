#include "engine/render/ogre/native_window.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/extensions/shape.h>

#include "engine/core/error.h"

namespace Engine {
namespace {

auto NativeWindow(SDL_Window& window) {
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(&window, &system)) throw Error(std::string("no window: ") + SDL_GetError());
    return system.info.x11;
}

}    // namespace

std::string NativeWindowNumber(SDL_Window& window) { return std::to_string(NativeWindow(window).window); }

std::optional<std::uint32_t> MomentOfButton(const SDL_Event& event) {
    if (event.type != SDL_SYSWMEVENT || event.syswm.msg->subsystem != SDL_SYSWM_X11) return std::nullopt;
    const XEvent& told = event.syswm.msg->msg.x11.event;
    if (told.type != ButtonPress && told.type != ButtonRelease) return std::nullopt;
    return std::uint32_t(told.xbutton.time);
}

void LetMouseThrough(SDL_Window& window) {
    const auto native = NativeWindow(window);
    ::Window root, parent, *pictures = nullptr;
    unsigned count = 0;
    if (!XQueryTree(native.display, native.window, &root, &parent, &pictures, &count) || !pictures) return;
    for (unsigned i = 0; i < count; ++i)
        XShapeCombineRectangles(native.display, pictures[i], ShapeInput, 0, 0, nullptr, 0, ShapeSet, Unsorted);
    XFree(pictures);
    XSync(native.display, False);    // while they are still there
}

}    // namespace Engine
