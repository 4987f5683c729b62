#include "ui/meta_shell/popups/transparent_blocker.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/window.h"

namespace UISystem {

class TransparentBlockerWindowView : public BaseView {
public:
    void LayOut(SceneObject& root) { Kit::AddVeil(root)->SetTint(Color::Black().WithAlpha(0)); }
};

namespace {
const RegisterWindow<TransparentBlockerWindowController, TransparentBlockerWindowView> window{Leaves::AtOnce};
}

}    // namespace UISystem
