#pragma once

#include "gameplay/scene/view_helpers.h"
#include "ui/framework/controls/button.h"

class ComixIntro;

/// The comic's controls, on a root of its scene.
class ComixUI : public Component {
public:
    Handle<::ComixIntro> ComixIntro;
    Handle<UISystem::UIButton> BtnContinue, BtnSkip;
    Handle<SceneObject> ObjSkipExplainRoot;
    std::vector<std::vector<Handle<SceneObject>>> Steps;    // what each one adds to the page
    int Step = 0;                                           // the first is the intro

    void Advance();
};

/// The comic of the first visit: goes away two seconds after its text has been written.
class ComixIntro : public Component {
public:
    Callback<> OnHide;
    Handle<TextTyping> Typing;

    void OnCreated() override;
    void OnTypeEnded() { StartRoutine(Hide()); }

private:
    Routine Hide();
};
