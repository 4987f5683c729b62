#pragma once

#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

/// Says one thing at a time to a new player. What is only to be read goes on with a tap anywhere, after a moment.
class TutorialPanel : public Component {
public:
    ELEMENTS((LblTitle, Label), (ObjTapToContinue, SceneObject), (BtnClose, UIButton))
    void LayOut(SceneObject& root);

    Handle<SceneObject> Speaker;    // there while something is only to be read; or none
    Callback<> OnClick;

    /// In the text "{0}" stands for the colour of what matters.
    void ShowPanel(std::string_view text, bool withContinue);
    void HidePanel();

private:
    void HandleCloseClick(UIButton&);
};

}    // namespace UISystem
