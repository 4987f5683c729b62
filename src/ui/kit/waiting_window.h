#pragma once

#include "engine/ui/label.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class WaitingWindowView : public BaseView {
public:
    ELEMENTS((LblMessage, Engine::Label))
    void LayOut(SceneObject& root);
};

/// Keeps taps from the game while its owner waits for an advertisement or an answer. The owner hides it.
class WaitingWindowController : public BaseController {};

}    // namespace UISystem
