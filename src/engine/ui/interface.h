#pragma once

#include <vector>

#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace Engine {

/// The screen that the interface lies on, and everything on it in drawing order: canvases, and sparks
/// and other drawn things that belong to the interface.
class Interface : public Object {
public:
    static Interface& Current();    // of the running game

    /// In pixels. The window tells its size; a headless run may choose any.
    Vector2 ScreenSize() const { return _screenSize; }
    void SetScreenSize(Vector2 size);    // of engine/render/screen.h, at once

    /// Fills the list anew with all that is to be seen.
    void Paint(PaintList& list) const;
    /// Everything under the point, front-most first: the exact reverse of painting.
    std::vector<SceneObject*> HitsAt(Vector2 point) const;

    const Ref<InterfaceCamera>& Camera() const { return _camera; }

    /// Shows the picture of a canvas that has gone for a moment more, in its place among the others.
    void LetFade(const Canvas& canvas, PaintList picture);

    /// Makes a topmost canvas fill the screen.
    void Fit(Canvas& canvas) const;

    // Canvases enter and leave by themselves.
    void Enter(Canvas& canvas);
    void Leave(Canvas& canvas);

    Interface();

private:
    struct Fading {
        int Layer, Order;
        PaintList Picture;
        double Start;    // real seconds
    };

    void FollowScreen() { SetScreenSize(Screen::Size()); }

    Vector2 _screenSize = Screen::Size();
    Ref<InterfaceCamera> _camera = Make<InterfaceCamera>();
    std::vector<Canvas*> _canvases;
    std::vector<Fading> _fading;
};

}    // namespace Engine

using Engine::Interface;
