#pragma once

#include "menu/tutorial/guide_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

class ComixUI;
namespace Tutorial {
enum class TutorialStage : std::int32_t;
}

namespace UISystem {

class MetaMenuHolder;

class MetaTutorialWindowView : public BaseView {
public:
    ELEMENTS((Btn_Skip, UIButton), (ObjTutorialComplete, SceneObject), (BtnTutorialCompleteClose, UIButton),
             (ObjSpinTutorial, SceneObject), (BtnTrySpin, UIButton))
    void LayOut(SceneObject& root);

    Handle<Tutorial::TutorialRectMask> Mask;

private:
    void LayOutComplete(SceneObject& root);
    void LayOutSpin(SceneObject& root);
};

/// Leads a new player through his first steps in the menu: the comic, the first match, the first chest, and on to the
/// lesson about spin. One for each step; it closes itself when the step is over.
class MetaTutorialWindowController final : public GuideController {
public:
    MetaTutorialWindowController(const Ref<Client::Services>& services, const Ref<MetaMenuHolder>& menu);
    ~MetaTutorialWindowController() override;

    void SetTutorialStage(Tutorial::TutorialStage stage);    // once it is shown

    Tutorial::TutorialRectMask& Mask() const override { return *Shown().Mask; }
    void OnWindowDidShow() override;

private:
    MetaTutorialWindowView& Shown() const { return LocalView<MetaTutorialWindowView>(); }

    Routine ShowComic();
    Routine ReadComic(Ref<ComixUI> comic);
    Routine LeadToFirstMatch();
    Routine LeadThroughFirstChest();
    Routine WaitForChest();
    Routine UnlockChest();
    Routine InviteToSpin();
    void OnSkip(UIButton&);

    const Ref<MetaMenuHolder> _menu;
};

}    // namespace UISystem
