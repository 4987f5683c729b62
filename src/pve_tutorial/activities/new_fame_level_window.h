#pragma once

#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "model/entities/kinds.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/tones.h"

namespace UISystem {

class NewFameLevelWindowView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (LblFameLevel, Engine::Label))
    void LayOut(SceneObject& root);

    void Dress(const Kit::Tone& tone);

private:
    void LayOutPicture(SceneObject& sheet);

    Handle<Engine::Graphic> _rays, _glow;
    Handle<Engine::Plate> _ribbon;
    std::vector<Handle<Engine::Plate>> _ribbonEnds;
};

/// Celebrates a new level of fame. Whoever shows it closes it.
class NewFameLevelWindowController : public BaseController {
public:
    /// While it is shown. The rarity gives the colours.
    void Setup(Shared::Messages::Entities::EntityRarity rarity, const Text& fameLevelName);

    void OnWindowDidShow() override;

    Event<> OnCloseClicked;

private:
    void HandleBtnCloseClicked(UIButton&) { OnCloseClicked.Raise(); }
};

}    // namespace UISystem
