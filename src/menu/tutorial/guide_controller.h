#pragma once

#include <functional>

#include "common/services.h"
#include "engine/scene/routine.h"
#include "menu/tutorial/tutorial_rect_mask.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Leads a player through the windows below it, one control after the other. What it does is written as a routine,
/// which ends with the window:
///     const Spotlight here{.Tooltip = "Here!"};            // g++ 12 destroys it twice inside co_await
///     co_await Press(&button->Host(), &button->Command().OnClick(), here);
///     if (!_isPressed) …                                   // the control has gone instead
/// A control may go at any time, with its window; the routine then looks where the player is.
class GuideController : public BaseController {
public:
    explicit GuideController(const Ref<Client::Services>& services) : _services(services) {}

    virtual Tutorial::TutorialRectMask& Mask() const = 0;

    void OnWindowWillShow() override;
    void OnWindowWillHide() override;

protected:
    using Spotlight = Tutorial::TutorialRectMask::Spotlight;

    void Follow(Routine script);
    void Track(const char* event) const;
    void Leave();    // closes this window
    void BlockInputs() const;

    /// Lets the player press nothing but this, and waits until he has.
    template <class... Args>
    Routine Press(Handle<SceneObject> control, Event<Args...>* pressed, Spotlight spotlight) {
        const Ref<Object> span = Make<Object>();    // of this press
        _isPressed = false;
        pressed->Attach(Bind(this, [this](Args...) { _isPressed = true; }).During(*span));
        ShowControl(control, std::move(spotlight));
        co_await Until(_isPressOver);
        Mask().Host().SetActive(false);
    }
    /// The same without a spotlight: for buttons of this window.
    template <class... Args>
    Routine Tap(Event<Args...>* pressed) {
        const Ref<Object> span = Make<Object>();
        _isPressed = false;
        pressed->Attach(Bind(this, [this](Args...) { _isPressed = true; }).During(*span));
        co_await Until(_isTapped);
    }
    /// For something that comes by itself, or not at all.
    Routine Wait(std::function<bool()> hasCome, float atMostSeconds = 3);

    const Ref<Client::Services> _services;
    bool _isPressed = false;

private:
    void ShowControl(const Handle<SceneObject>& control, Spotlight spotlight) const;

    const std::function<bool()> _isTapped = [this] { return _isPressed; };
    const std::function<bool()> _isPressOver = [this] { return _isPressed || !Mask().IsTargetShown(); };
    RoutineHandle _script;
};

}    // namespace UISystem
