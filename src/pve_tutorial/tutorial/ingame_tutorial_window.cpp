#include "pve_tutorial/tutorial/ingame_tutorial_window.h"

#include "ui/framework/generated/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

void InGameTutorialView::LayOut(SceneObject& root) {
    SceneObject& sheet = AddSheet(root, Edge::Top);
    SceneObject& speaker = AddArea(sheet, {0, 60, 900, 640}, "Speaker");
    AddGlow(speaker, {-220, -60, 900, 900}, Violet.Middle, 0.7f);
    AddPicture(AddRoundClip(speaker, {40, 0, 520, 600}, 0), {0, 0, 440, 680}, "UI/Tutorial/friend");
    speaker.SetActive(false);

    ObjPanel = AddWidget<TutorialPanel>(sheet, {60, 620, 960, 290});
    ObjPanel->Speaker = &speaker;
    ObjPanel->Host().SetActive(false);

    SceneObject& pointer = AddArea(sheet, {490, 925, 100, 100}, "ReleasePointer");
    AddPicture(pointer, {0, 0, 100, 100}, "UI/Icons/arrow_down");
    pointer.Add<Breathes>();
    pointer.SetActive(false);
    OjbReleasePointer = &pointer;
}

void InGameTutorialController::OnWindowDidShow() {
    TutorialView().ObjPanel->HidePanel();
    TutorialView().OjbReleasePointer->SetActive(false);
}

namespace {
const RegisterWindow<InGameTutorialController, InGameTutorialView> window{WindowLook::Overlay};
}

}    // namespace UISystem
