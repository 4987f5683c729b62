#pragma once

#include <array>

#include "pve_tutorial/tutorial/tutorial_panel.h"
#include "ui/framework/windows/base_view.h"

namespace Kit {
class Darkness;
}

namespace UISystem {

class InGameTutorialView : public BaseView {
public:
    ELEMENTS((ObjPanel, TutorialPanel), (OjbReleasePointer, SceneObject), (ObjPinPointer, SceneObject))
    void LayOut(SceneObject& root);

    /// All is dark but the ball and the way that it is to be pulled; a friend explains. The ball's middle in pixels.
    void ShowOnlyBall(Vector2 ball);
    void ShowAll();

private:
    Handle<SceneObject> _aroundBall, _friend;
    Handle<Kit::Darkness> _darkness;
    std::array<Handle<Rectangle>, 2> _frames;
};

/// What is said to a new player over the lane. It opens empty; the lesson fills it.
class InGameTutorialController : public BaseController {
public:
    InGameTutorialView& TutorialView() const { return LocalView<InGameTutorialView>(); }

    void OnWindowDidShow() override;
};

}    // namespace UISystem
