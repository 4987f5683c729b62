#pragma once

#include "engine/core/event.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/pieces.h"

namespace Game {

/// Explains where followers come from, in a short film that begins again until the player goes on. So
/// far only the showroom plays it.
class TutorialFameIngame : public Component {
public:
    ELEMENTS((ObjBack, SceneObject), (BarFollowers, UISystem::UIProgressBarView), (LblReason, Label),
             (NextButton, UISystem::UIButton))
    static Ref<TutorialFameIngame> Add(SceneObject& root);

    Event<> OnEnded;    // the player goes on

    void Prepare();    // behind it the lane stays as it is
    void Show();
    void Clear();    // back to an empty picture

    void Update() override;

private:
    void ShowScene(int scene);
    void HandleNext(UISystem::UIButton&) { OnEnded.Raise(); }

    float _seconds = 0;
    int _scene = -1;
    bool _isPlaying = false;
};

}    // namespace Game
