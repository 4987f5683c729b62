#pragma once

#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Client::Providers {

class LocalAdWindowView : public UISystem::BaseView {
public:
    ELEMENTS((LblCountdown, Engine::Label), (BtnClose, UISystem::UIButton))
    void LayOut(SceneObject& root);

    Event<> WasLeft;    // the game has gone to the background
    void OnApplicationPause(bool isPaused) override {
        if (isPaused) WasLeft.Raise();
    }
};

/// A short picture that counts down. It can be closed at any time, and closes when the player leaves the game; only who
/// waits for the end has watched it.
class LocalAdWindowController final : public BaseController {
public:
    static constexpr int Seconds = 5;

    Event<> OnWatched;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void Tick();
    void Close();

    int _secondsLeft = Seconds;
};

}    // namespace Client::Providers
