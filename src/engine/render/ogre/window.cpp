#include "engine/render/ogre/window.h"

#include <SDL.h>

#include <algorithm>
#include <map>
#include <utility>

#include "engine/core/device_facts.h"
#include "engine/render/ogre/imgui_widgets.h"
#include "engine/render/ogre/native_window.h"
#include "engine/render/ogre/renderer.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "engine/scene/time.h"
#include "engine/ui/controls.h"
#include "engine/ui/interface.h"
#include "engine/ui/keys.h"
#include "engine/ui/mouse_wheel.h"
#include "engine/ui/pointers.h"
#include "engine/ui/touch_moment.h"

namespace Engine {

struct Window::Impl {
    Impl() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");    // a finger is told once
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (SDL_Init(SDL_INIT_VIDEO) != 0)
            throw Error(std::string("DISPLAY names no screen to open a window on: ") + SDL_GetError());
    }
    ~Impl() {
        Graphics::SetCurrent(nullptr);
        Drawer = nullptr;
        if (Shown) SDL_DestroyWindow(Shown);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    SDL_Window* Shown = nullptr;
    Ref<Renderer> Drawer;
    PaintList Flat, DevelopersFlat;
    std::unique_ptr<ImGuiWidgets> Developers;
    int FingerOnDevelopers = -1;     // that went down on one of their controls
    std::map<int, Vector2> Moved;    // fingers, since the last frame
    /// The button was let go while the window was away. The library thinks that it is still held, and keeps the next
    /// press to itself.
    bool IsMouseLost = false;
    bool IsClosed = false;
    bool IsPaused = false;
    std::optional<std::uint32_t> ServerLag;    // milliseconds from the X server's clock to ours
    double LastInput = 0;                      // real seconds
    float SecondsSinceButton = 0;

    /// Some events reach the program at once, and tell how the clocks differ.
    void NoteButton(std::uint32_t moment) {
        const std::uint32_t lag = SDL_GetTicks() - moment;
        if (!ServerLag || std::int32_t(lag - *ServerLag) < 0) ServerLag = lag;
        SecondsSinceButton = float(lag - *ServerLag) / 1000;
    }

    Vector2 FromTopLeft(int x, int y) const { return {float(x), float(Screen::Height() - 1 - y)}; }
};

namespace {

/// Of the same shape, but no higher than a small laptop has room for. An upright screen is a phone's, without title
/// bars.
Window::Options FittingScreen(Window::Options options) {
    SDL_Rect free;
    if (SDL_GetDisplayUsableBounds(0, &free) != 0) return options;
    const int titleBar = free.h > free.w ? 0 : 40, height = std::max(free.h - titleBar, 1);
    if (height >= options.Height) return options;
    options.Width = std::max(options.Width * height / options.Height, 1);
    options.Height = height;
    return options;
}

void TellScreen() {
    SDL_DisplayMode screen;
    if (SDL_GetDesktopDisplayMode(0, &screen) != 0) return;
    ChangeDevice().ScreenWidth = screen.w;
    ChangeDevice().ScreenHeight = screen.h;
}

}    // namespace

Window::Window(const Options& wanted) : _impl(std::make_unique<Impl>()) {
    Impl& impl = *_impl;
    const Options options = FittingScreen(wanted);
    impl.Shown = SDL_CreateWindow(options.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.Width,
                                  options.Height, SDL_WINDOW_SHOWN | SDL_WINDOW_RESIZABLE);
    if (!impl.Shown) throw Error(std::string("no window: ") + SDL_GetError());

    impl.Drawer = Make<Renderer>(Renderer::Target{NativeWindowNumber(*impl.Shown), options.Width, options.Height,
                                                  options.Smoothing, options.WaitsForDisplay});
    LetMouseThrough(*impl.Shown);
    impl.Developers = std::make_unique<ImGuiWidgets>();
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);    // for MomentOfButton
    Graphics::SetCurrent(impl.Drawer);
    TellScreen();
    SetSize(options.Width, options.Height);
    Runtime::Current().At(FrameStage::Input).Append(Bind<&Window::ReadInput>(this));
    Runtime::Current().At(FrameStage::Drawing).Append(Bind<&Window::Draw>(this));
}

Window::~Window() = default;

bool Window::IsClosed() const { return _impl->IsClosed; }
Ref<Picture> Window::Capture() { return _impl->Drawer->CaptureScreen(); }

void Window::SetSize(int width, int height) { Interface::Current().SetScreenSize({float(width), float(height)}); }

void Window::Touch(int finger, Phase phase, Vector2 position) {
    ImGuiWidgets& developers = *_impl->Developers;
    int& held = _impl->FingerOnDevelopers;
    developers.MoveFinger(position);
    if (phase == Phase::Down && developers.Covers(position)) held = finger;
    if (held == finger) {
        if (phase != Phase::Move) developers.PressFinger(phase == Phase::Down);
        if (phase == Phase::Up) held = -1;
        return;
    }
    // A mouse tells of many moves a frame. Lists run on at the speed of the last one, so it must be a whole frame's.
    if (phase == Phase::Move) {
        _impl->Moved[finger] = position;
        return;
    }
    TellMoves();
    if (phase == Phase::Down) Pointers::Current().Down(finger, position);
    if (phase == Phase::Up) Pointers::Current().Up(finger, position);
}

void Window::TellMoves() {
    for (const auto& [finger, position] : std::exchange(_impl->Moved, {})) Pointers::Current().Move(finger, position);
}

void Window::TypeKey(int key, bool isDown, bool hasControl) {
    _impl->Developers->ChangeKey(key, isDown, hasControl);
    const std::pair<int, int> arrows[] = {
        {SDLK_LEFT, Keys::Left}, {SDLK_RIGHT, Keys::Right}, {SDLK_UP, Keys::Up}, {SDLK_DOWN, Keys::Down}};
    const auto arrow = std::ranges::find(arrows, key, &std::pair<int, int>::first);
    Keys::Current().Change(arrow == std::end(arrows) ? key : arrow->second, isDown);
    TextInput* input = _impl->Developers->HasKeyboard() ? nullptr : TextInput::Editing();
    if (!input || !isDown) return;
    if (key == SDLK_BACKSPACE) input->EraseLast();
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) input->Submit();
}

/// Minimised on a desktop, in the background on a phone, which may tell both.
void Window::SetPaused(bool isPaused) {
    if (std::exchange(_impl->IsPaused, isPaused) == isPaused) return;
    isPaused ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();    // while it is seen, the screen stays lit
    Runtime::Current().SetPaused(isPaused);
}

void Window::TypeText(const char* text) {
    if (_impl->Developers->HasKeyboard())
        _impl->Developers->Type(text);
    else if (TextInput* input = TextInput::Editing())
        input->Type(text);
}

namespace {

bool HoldsButton() { return SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK; }

}    // namespace

void Window::ReadInput() {
    constexpr int Mouse = 0;
    if (_impl->IsMouseLost && HoldsButton() && SDL_GetMouseFocus() == _impl->Shown) {
        int x = 0, y = 0;
        SDL_GetMouseState(&x, &y);
        Touch(Mouse, Phase::Down, _impl->FromTopLeft(x, y));
        _impl->IsMouseLost = false;
    }
    const auto touch = [this](const SDL_TouchFingerEvent& finger, Phase phase) {
        Touch(int(finger.fingerId) + 1, phase, {finger.x * Screen::Width(), (1 - finger.y) * Screen::Height()});
    };
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type != SDL_SYSWMEVENT) _impl->LastInput = Time::RealNow();
        switch (event.type) {
            case SDL_QUIT:
                _impl->IsClosed = true;
                break;
            case SDL_SYSWMEVENT:
                if (const auto moment = MomentOfButton(event)) _impl->NoteButton(*moment);
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                TouchMoment::Set(Time::FrameSeconds() - std::exchange(_impl->SecondsSinceButton, 0.0f));
                if (event.button.button == SDL_BUTTON_LEFT)
                    Touch(Mouse, event.type == SDL_MOUSEBUTTONDOWN ? Phase::Down : Phase::Up,
                          _impl->FromTopLeft(event.button.x, event.button.y));
                TouchMoment::Set(0);
                break;
            case SDL_MOUSEMOTION:
                Touch(Mouse, Phase::Move, _impl->FromTopLeft(event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEWHEEL:
                TellMoves();
                TurnWheel({event.wheel.preciseX, event.wheel.preciseY});
                break;
            case SDL_FINGERDOWN:
                touch(event.tfinger, Phase::Down);
                break;
            case SDL_FINGERMOTION:
                touch(event.tfinger, Phase::Move);
                break;
            case SDL_FINGERUP:
                touch(event.tfinger, Phase::Up);
                break;
            case SDL_TEXTINPUT:
                TypeText(event.text.text);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                TypeKey(event.key.keysym.sym, event.type == SDL_KEYDOWN, event.key.keysym.mod & KMOD_CTRL);
                break;
            case SDL_APP_WILLENTERBACKGROUND:
            case SDL_APP_DIDENTERFOREGROUND:
                SetPaused(event.type == SDL_APP_WILLENTERBACKGROUND);
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
                    SetSize(event.window.data1, event.window.data2);
                    _impl->Drawer->Resize();
                } else if (event.window.event == SDL_WINDOWEVENT_EXPOSED) {
                    _impl->Drawer->DrawAnew();
                } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED ||
                           event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                    Runtime::Current().SetFocused(event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
                } else if (event.window.event == SDL_WINDOWEVENT_MINIMIZED ||
                           event.window.event == SDL_WINDOWEVENT_RESTORED) {
                    SetPaused(event.window.event == SDL_WINDOWEVENT_MINIMIZED);
                    _impl->IsMouseLost = (SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) && !HoldsButton();
                }
                break;
            default:
                break;
        }
    }
    TellMoves();
}

void Window::Draw() {
    if (!IsDrawing || _impl->IsPaused) return _impl->Drawer->DrawAnew();    // once it is seen again
    Interface::Current().Paint(_impl->Flat);
    _impl->DevelopersFlat.ScreenSize = Screen::Size();
    _impl->Developers->Paint(_impl->DevelopersFlat);
    const bool isTouched = Time::RealNow() - _impl->LastInput < 1;
    _impl->Drawer->DrawFrame({&_impl->Flat, &_impl->DevelopersFlat}, isTouched);
}

}    // namespace Engine
