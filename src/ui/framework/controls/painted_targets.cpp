/*
 * Lends a style's colours to graphics and gives their own back. _isPainted tells whose colours are
 * on them now, which decides if Capture may read them.
 */
#include "ui/framework/controls/painted_targets.h"

namespace UISystem {

void PaintedTargets::Capture() {
    // While painted, the tints are the style's and must not be saved as own.
    if (_isPainted) return;
    for (auto* targets : {&_texts, &_pictures}) {
        for (Target& target : *targets) {
            if (target.Painted) target.Own = target.Painted->Tint();
        }
    }
}

void PaintedTargets::Apply(const UIButtonStyle::Look& look, bool mixColors) {
    Capture();
    for (const Target& picture : _pictures) {
        // Mixing starts from Own, not from the present tint, so painting twice doesn't darken: 0.8
        // * 0.5 stays 0.4.
        if (picture.Painted) picture.Painted->SetTint(mixColors ? look.Image * picture.Own : look.Image);
    }
    const bool hasTextColor = !IsNear(look.Text, UIButtonStyle::EmptyColor);
    for (const Target& text : _texts) {
        if (!text.Painted) continue;
        if (hasTextColor)
            text.Painted->SetTint(look.Text * text.Own);
        else
            text.Painted->SetTint(mixColors ? look.Image * text.Own : look.Image);
    }
    _isPainted = true;
}

void PaintedTargets::Restore() {
    // Must run before the flag is cleared, or the style's colours would be captured as own.
    Capture();
    _isPainted = false;
    for (auto* targets : {&_texts, &_pictures}) {
        for (const Target& target : *targets) {
            if (target.Painted) target.Painted->SetTint(target.Own);
        }
    }
}

}    // namespace UISystem
