#pragma once

#include "engine/core/event.h"
#include "engine/ui/plate.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"
#include "ui/kit/sheet.h"

namespace UISystem {

/// Chooses between balls and gear, and marks where something waits: red for a new thing, green for one that can rise a
/// level.
class ArsenalScrollHolder : public Component {
public:
    ELEMENTS((BtnBalls, Kit::FaceButton), (BtnGear, Kit::FaceButton))
    static Ref<ArsenalScrollHolder> Add(SceneObject& head, Kit::Box box);

    Event<> OnBallSectionClicked, OnEquipSectionClicked;

    void ToBallSection() { Show(true); }
    void ToEquipSection() { Show(false); }
    void SwitchBallNewItemBadge(bool hasAnyNew, bool hasAnyUpgrade) {
        ShowBadge(*_ballBadge, hasAnyNew, hasAnyUpgrade);
    }
    void SwitchGearNewItemBadge(bool hasAnyNew, bool hasAnyUpgrade) {
        ShowBadge(*_gearBadge, hasAnyNew, hasAnyUpgrade);
    }

private:
    void Show(bool isBalls);
    static void ShowBadge(Engine::Plate& badge, bool isNew, bool canRise);
    void HandleBalls(UIButton&) { OnBallSectionClicked.Raise(); }
    void HandleGear(UIButton&) { OnEquipSectionClicked.Raise(); }

    Handle<Engine::Plate> _ballBadge, _gearBadge;
};

}    // namespace UISystem
