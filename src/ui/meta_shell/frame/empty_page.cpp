#include "ui/meta_shell/frame/empty_page.h"

#include "ui/framework/generated/window_registry.h"
#include "ui/kit/window.h"

namespace UISystem {

void EmptyPageView::LayOut(SceneObject& root) {
    SwipedPage = root.Add<UISwipedPage>();
    Kit::AddBackdrop(root, Kit::PersonalKind);
}

namespace {
const RegisterWindow<EmptyPageController, EmptyPageView> window{WindowLook::FullPage};
}

}    // namespace UISystem
