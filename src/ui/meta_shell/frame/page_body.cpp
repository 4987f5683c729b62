#include "ui/meta_shell/frame/page_body.h"

#include <algorithm>

namespace UISystem {

namespace {

constexpr float Width = 1080;

class IsAsHighAsThePage : public Component {
public:
    Handle<Rectangle> Page;

    void OnActivated() override {
        Page->OnResized().Attach(Bind<&IsAsHighAsThePage::Fit>(this));
        Fit();
    }
    void OnDeactivated() override {
        if (Page) Page->OnResized().Detach(Bind<&IsAsHighAsThePage::Fit>(this));
    }

private:
    void Fit() {
        const Vector2 page = Page->Size();
        const float scale = std::min(1.0f, page.X / Width);    // of the sheet
        if (scale > 0) Rectangle::On(Host())->SetSizeDelta({Width, page.Y / scale});
    }
};

}    // namespace

SceneObject& AddPageBody(SceneObject& root) {
    SceneObject& body = Kit::AddArea(Kit::AddSheet(root, Kit::Edge::Top), {0, 0, Width, 1920}, "Body");
    body.Add<IsAsHighAsThePage>([&](IsAsHighAsThePage& fit) { fit.Page = Rectangle::On(root); });
    return body;
}

void ReachDown(SceneObject& part, float top) { Rectangle::On(part)->Stretch(0, NavigationHeight, 0, top); }

}    // namespace UISystem
