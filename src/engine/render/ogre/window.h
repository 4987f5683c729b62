#pragma once

#include <memory>
#include <string>

#include "engine/core/event.h"
#include "engine/render/picture.h"

namespace Engine {

/// The window in which the game is seen and touched. It needs a display. It draws all live cameras
/// and the interface in each frame of the running game.
class Window : public Object {
public:
    struct Options {
        std::string Title = "Bowling";
        int Width = 540, Height = 960;
        int Smoothing = 4;    // samples for each pixel that a camera sees, against jagged edges
        bool WaitsForDisplay = true;
    };
    explicit Window(const Options& options);    // throws Error when there is no display
    ~Window() override;

    bool IsClosed() const;
    bool IsDrawing = true;    // off: the game runs on unseen, and faster

    /// What the last frame showed.
    Ref<Picture> Capture();

private:
    void SetSize(int width, int height);
    enum class Phase { Down, Move, Up };
    void ReadInput();
    void Touch(int finger, Phase phase, Vector2 position);
    void TellMoves();
    void SetPaused(bool isPaused);
    void TypeText(const char* text);
    void TypeKey(int key, bool isDown, bool hasControl);
    void Draw();

    struct Impl;
    std::unique_ptr<Impl> _impl;
};

}    // namespace Engine
