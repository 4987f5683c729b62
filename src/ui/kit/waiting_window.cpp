#include "ui/kit/waiting_window.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/window.h"

namespace UISystem {

void WaitingWindowView::LayOut(SceneObject& root) {
    Kit::AddVeil(root);
    SceneObject& sheet = Kit::AddSheet(root, Kit::Edge::Middle);
    Kit::AddRays(sheet, {390, 760, 300, 300}, Kit::WarmLetters);
    LblMessage = Kit::AddText(sheet, {140, 1100, 800, 80}, "One moment ...", Kit::Letters::Head);
}

namespace {
const RegisterWindow<WaitingWindowController, WaitingWindowView> window;
}

}    // namespace UISystem
