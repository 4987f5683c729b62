#pragma once

#include "ui/framework/windows/base_view.h"
#include "ui/meta_shell/tutorial/tutorial_panel.h"

namespace UISystem {

class InGameTutorialView : public BaseView {
public:
    ELEMENTS((ObjPanel, TutorialPanel), (OjbReleasePointer, SceneObject), (ObjPinPointer, SceneObject))
    void LayOut(SceneObject& root);
};

/// What is said to a new player over the lane. It opens empty; the lesson fills it.
class InGameTutorialController : public BaseController {
public:
    InGameTutorialView& TutorialView() const { return LocalView<InGameTutorialView>(); }

    void OnWindowDidShow() override;
};

}    // namespace UISystem
