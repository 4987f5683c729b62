#pragma once

#include <string>
#include <vector>

#include "ui/framework/generated/fields.h"

namespace UISystem {

class BaseView;

/// How much of the screen a generated window takes.
enum class WindowLook {
    Popup,       // a panel in the middle over a darkened screen, as high as its content
    Page,        // the whole screen between the bars of the menu
    FullPage,    // the whole screen
    Overlay,     // elements over what is there, without a background
    TopBar,
    BottomBar
};

struct WindowEntry {
    std::string Controller, View;    // class names without namespaces
    std::string Path;                // of the view's template
    WindowLook Look;
};

/// Every window of the game.
const std::vector<WindowEntry>& AllWindows();

using AddView = BaseView& (*)(SceneObject& root);
void AddWindow(const std::type_info& controller, const std::type_info& view, WindowLook look, AddView addView);

/// Put one beside the controller of each window. A second one for a controller, or for a view of the same short name,
/// throws while the program starts; a derived controller needs none.
///     const RegisterWindow<SettingsController, SettingsView> settings{WindowLook::Popup};
template <class Controller, class View>
struct RegisterWindow {
    explicit RegisterWindow(WindowLook look) {
        AddWindow(typeid(Controller), typeid(View), look,
                  [](SceneObject& root) -> BaseView& { return Detail::AddAndLayOut<View>(root); });
    }
};

}    // namespace UISystem

using UISystem::RegisterWindow;
using UISystem::WindowLook;
