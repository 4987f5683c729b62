#include "engine/render/ogre/window.h"

#include <SDL.h>

#include "engine/render/ogre/native_window.h"
#include "engine/render/ogre/renderer.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"

namespace Engine {

struct Window::Impl {
    Impl() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");    // a finger is told once
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (SDL_Init(SDL_INIT_VIDEO) != 0) throw Error(std::string("no window: ") + SDL_GetError());
    }
    ~Impl() {
        Graphics::SetCurrent(nullptr);
        Drawer = nullptr;
        if (Shown) SDL_DestroyWindow(Shown);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    SDL_Window* Shown = nullptr;
    Ref<Renderer> Drawer;
    PaintList Flat;
    bool IsClosed = false;
    int FramesDrawn = 0;

    Vector2 FromTopLeft(int x, int y) const { return {float(x), float(Screen::Height() - 1 - y)}; }
};

Window::Window(const Options& options) : _impl(std::make_unique<Impl>()) {
    Impl& impl = *_impl;
    impl.Shown = SDL_CreateWindow(options.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.Width,
                                  options.Height, SDL_WINDOW_SHOWN | SDL_WINDOW_RESIZABLE);
    if (!impl.Shown) throw Error(std::string("no window: ") + SDL_GetError());

    impl.Drawer = Make<Renderer>(Renderer::Target{NativeWindowNumber(*impl.Shown), options.Width, options.Height,
                                                  options.Smoothing, options.WaitsForDisplay});
    Graphics::SetCurrent(impl.Drawer);
    SetSize(options.Width, options.Height);
    Runtime::Current().At(FrameStage::Input).Append(Bind<&Window::ReadInput>(this));
    Runtime::Current().At(FrameStage::Drawing).Append(Bind<&Window::Draw>(this));
}

Window::~Window() = default;

bool Window::IsClosed() const { return _impl->IsClosed; }
int Window::FramesDrawn() const { return _impl->FramesDrawn; }
Ref<Picture> Window::Capture() { return _impl->Drawer->CaptureScreen(); }

void Window::SetSize(int width, int height) {
    Screen::SetSize(width, height);
    Interface::Current().SetScreenSize({float(width), float(height)});
}

void Window::ReadInput() {
    Pointers& pointers = Pointers::Current();
    const auto fingerAt = [](const SDL_TouchFingerEvent& finger) {
        return Vector2{finger.x * Screen::Width(), (1 - finger.y) * Screen::Height()};
    };
    constexpr int Mouse = 0;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                _impl->IsClosed = true;
                break;
            case SDL_MOUSEBUTTONDOWN:
                if (event.button.button == SDL_BUTTON_LEFT)
                    pointers.Down(Mouse, _impl->FromTopLeft(event.button.x, event.button.y));
                break;
            case SDL_MOUSEMOTION:
                pointers.Move(Mouse, _impl->FromTopLeft(event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEBUTTONUP:
                if (event.button.button == SDL_BUTTON_LEFT)
                    pointers.Up(Mouse, _impl->FromTopLeft(event.button.x, event.button.y));
                break;
            case SDL_FINGERDOWN:
                pointers.Down(int(event.tfinger.fingerId) + 1, fingerAt(event.tfinger));
                break;
            case SDL_FINGERMOTION:
                pointers.Move(int(event.tfinger.fingerId) + 1, fingerAt(event.tfinger));
                break;
            case SDL_FINGERUP:
                pointers.Up(int(event.tfinger.fingerId) + 1, fingerAt(event.tfinger));
                break;
            case SDL_TEXTINPUT:
                TextTyped.Raise(event.text.text);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                KeyChanged.Raise(event.key.keysym.sym, event.type == SDL_KEYDOWN);
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
                    SetSize(event.window.data1, event.window.data2);
                    _impl->Drawer->Resize();
                } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED ||
                           event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                    Runtime::Current().SetFocused(event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
                }
                break;
            default:
                break;
        }
    }
}

void Window::Draw() {
    if (!IsDrawing) return;
    Interface::Current().Paint(_impl->Flat);
    _impl->Drawer->DrawFrame(_impl->Flat);
    ++_impl->FramesDrawn;
}

}    // namespace Engine
