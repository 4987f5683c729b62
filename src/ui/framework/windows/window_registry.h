#pragma once

#include <string>
#include <vector>

#include "ui/framework/windows/fields.h"

namespace UISystem {

/// What is seen when a window closes: a picture of it that fades, or nothing.
enum class Leaves { Softly, AtOnce };

struct WindowEntry {
    std::string Controller, View;    // class names without namespaces
    std::string Path;                // of the view's template
};

/// Every window of the game.
const std::vector<WindowEntry>& AllWindows();

using AddView = BaseView& (*)(SceneObject& root);    // adds it and lays it out
void AddWindow(const std::type_info& controller, const std::type_info& view, Leaves leaves, AddView addView);

/// Put one beside the controller of each window. A second one for a controller, or for a view of the same short name,
/// throws while the program starts; a derived controller needs none.
///     const RegisterWindow<SettingsController, SettingsView> settings;
template <class Controller, class View>
struct RegisterWindow {
    explicit RegisterWindow(Leaves leaves = Leaves::Softly) {
        AddWindow(typeid(Controller), typeid(View), leaves, [](SceneObject& root) -> BaseView& {
            View& view = *root.Add<View>();
            view.LayOut(root);
            return view;
        });
    }
};

}    // namespace UISystem

using UISystem::Leaves;
using UISystem::RegisterWindow;
