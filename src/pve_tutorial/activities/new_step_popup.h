/*
 * Declares the popup that names a newly opened activity, closes itself on OK and then reports it,
 * so its user needs to supply just the name and a listener.
 */
#pragma once

#include <string>

#include "engine/core/event.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class NewStepUnlockedPopupView : public BaseView {
public:
    ELEMENTS((LblActivityName, Engine::Label), (BtnOk, UIButton))
    void LayOut(SceneObject& root);
};

/// Tells that a new activity is open.
class NewStepUnlockedPopupController : public BaseController {
public:
    explicit NewStepUnlockedPopupController(std::string unlockedActivityName)
        : _unlockedActivityName(std::move(unlockedActivityName)) {}

    // Raised after the popup has been told to hide.
    Event<> OkBtnClicked;

    void OnWindowDidShow() override;

private:
    void HandleOk(UIButton&);

    const std::string _unlockedActivityName;
};

}    // namespace UISystem
