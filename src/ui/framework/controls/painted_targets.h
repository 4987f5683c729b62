#pragma once

#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/button_style.h"

namespace UISystem {

/// Graphics that take a style's colours for a while and get their own back afterwards. What the game
/// paints on them in between becomes their own colour.
class PaintedTargets {
public:
    void Add(const Ref<Graphic>& picture) { _pictures.push_back({picture, {}}); }
    void AddText(const Ref<Graphic>& text) { _texts.push_back({text, {}}); }

    void Capture();
    void Apply(const UIButtonStyle::Look& look, bool mixColors);
    void Restore();

private:
    struct Target {
        Handle<Graphic> Painted;
        Color Own;
    };

    std::vector<Target> _pictures, _texts;
    bool _isPainted = false;
};

}    // namespace UISystem
