#include "pve_tutorial/tutorial/ingame_tutorial_window.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {
namespace {

/// Its tip stands where it is put.
SceneObject& AddPointer(SceneObject& sheet, const char* name, float size) {
    SceneObject& pointer = AddArea(sheet, {0, 0, size, size}, name);
    Rectangle::On(pointer)->SetPivot({0.5f, 0});
    AddPicture(pointer, {0, 0, size, size}, "UI/Icons/arrow_down");
    pointer.Add<Breathes>();
    pointer.SetActive(false);
    return pointer;
}

}    // namespace

/// The words stand above the pins, who says them in front of the lane.
void InGameTutorialView::LayOut(SceneObject& root) {
    SceneObject& speaker = AddLayer(root, "Speaker");
    AddTint(speaker, {{0, Night.Foot.WithAlpha(0.7f)}, {1, Night.Foot.WithAlpha(0.45f)}});
    SceneObject& floor = AddSheet(speaker, Edge::Bottom);
    AddGlow(floor, {-160, 640, 1400, 1400}, Violet.Middle, 0.7f);
    SceneObject& friendly = AddPicture(floor, {190, 850, 700, 1083}, "UI/Tutorial/friend")->Host();
    ComeIn(friendly, Way::ShootsUp);
    speaker.SetActive(false);

    SceneObject& sheet = AddSheet(root, Edge::Top);
    ObjPanel = AddWidget<TutorialPanel>(sheet, {60, 90, 960, 290});
    ObjPanel->Speaker = &speaker;
    ObjPanel->Host().SetActive(false);

    SceneObject& lane = AddSheet(root, Edge::Middle);
    OjbReleasePointer = &AddPointer(lane, "ReleasePointer", 100);
    ObjPinPointer = &AddPointer(lane, "PinPointer", 76);
}

void InGameTutorialController::OnWindowDidShow() {
    TutorialView().ObjPanel->HidePanel();
    TutorialView().OjbReleasePointer->SetActive(false);
    TutorialView().ObjPinPointer->SetActive(false);
}

namespace {
const RegisterWindow<InGameTutorialController, InGameTutorialView> window{Leaves::AtOnce};
}

}    // namespace UISystem
