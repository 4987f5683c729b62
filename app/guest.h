#pragma once

#include <chrono>
#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <thread>

#include "engine/core/error.h"
#include "engine/render/ogre/window.h"
#include "engine/scene/runtime.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/windows_pool.h"

/// The game will start as for somebody who has taken all lessons, at a server on this device.
void StartWithoutLessons(std::uint16_t serverPort);

/// A player who taps what is to be tapped, faster than in real life, and takes pictures.
class Guest {
public:
    Guest(Engine::Runtime& runtime, Engine::Window& window, std::string folder = "pictures");

    /// The oldest open window of this class, or none.
    template <class Window>
    static Ref<Window> Find() {
        return WindowsPool::Instance().GetActiveController<Window>();
    }

    /// Frames as fast as they come, each with a moment for the server, which has its own pace. Throws when it takes
    /// longer than that.
    template <class Condition>
    void Wait(std::string_view what, Condition hasCome, float atMostSeconds = 600) {
        const bool isHere = _runtime.RunUntil(
            [&] {
                if (!_runtime.WhyGivenUp().empty()) throw Engine::Error(_runtime.WhyGivenUp());
                std::this_thread::sleep_for(std::chrono::microseconds(500));
                return hasCome();
            },
            atMostSeconds);
        if (!isHere) throw Engine::Error(Engine::Join("the game does not come to ", what));
    }
    template <class Window>
    Ref<Window> WaitFor(std::string_view what) {
        Wait(what, [] { return bool(Find<Window>()); });
        return Find<Window>();
    }
    void Pause(float seconds);

    /// A button of that name, or with these words, that can be pressed now, in the newest window that has one; or none.
    static SceneObject* SeenButton(std::string_view name);
    static bool IsSeen(SceneObject& thing);    // and can be pressed
    /// Presses it, as soon as it is there.
    void Tap(std::string_view button);
    void Tap(SceneObject& thing);
    void Swipe(Vector2 from, Vector2 to);    // pixels, in a quarter of a second

    static SceneObject* ButtonOfPage(std::size_t page);    // in the menu's bar, from the left; none elsewhere
    void OpenPage(std::size_t page, float secondsAfter = 1.5f);

    /// Also tells developers what is wrong with the windows in it.
    void TakePicture(std::string_view name, float secondsBefore = 1);
    /// Picture by picture, for what moves.
    void Film(std::string_view name, float seconds, float secondsApart = 0.1f);

    bool TellsFaults = true;

private:
    void WritePicture(std::string_view name);

    Engine::Runtime& _runtime;
    Engine::Window& _window;
    const std::string _folder;    // of the pictures
    int _pictures = 0;
    std::set<std::string> _toldFaults;
};
