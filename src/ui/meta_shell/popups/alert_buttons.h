#pragma once

#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "ui/kit/sheet.h"

namespace UISystem {

/// The colours of an alert's buttons.
enum class HSVButtonType { Red, Green, Blue, Violet, Grayscale };

struct AlertButton {
    HSVButtonType Type;
    std::string Text;
    Callback<> Action;
};

/// The buttons of an alert side by side, in the order in which they were added. The green one, which goes on, is the
/// widest.
class BaseAlertButtons : public Component {
public:
    static Ref<BaseAlertButtons> Add(SceneObject& panel, Kit::Box box);

    void AddButton(HSVButtonType type, const std::string& text, const Callback<>& action);
    void Clear();

private:
    void LayOutAll();

    std::vector<AlertButton> _buttons;
};

}    // namespace UISystem
