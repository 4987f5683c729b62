#include "ui/framework/generated/window_frame.h"

#include <algorithm>

#include "engine/ui/graphic.h"
#include "engine/ui/layout.h"

namespace UISystem {

namespace {
constexpr float TopBarHeight = 170, BottomBarHeight = 200;
constexpr float PopupWidth = 940, PopupMostHeight = 1700, PageMostWidth = 1100;
}    // namespace

void WindowFrame::OnActivated() {
    Rectangle::On(*Host().Parent())->OnResized().Attach(Bind<&WindowFrame::Fit>(this));
    Fit();
}
void WindowFrame::OnDeactivated() {
    if (Host().Parent()) Rectangle::On(*Host().Parent())->OnResized().Detach(Bind<&WindowFrame::Fit>(this));
}

void WindowFrame::Fit() {
    Rectangle& own = *Rectangle::On(Host());
    const Vector2 screen = Rectangle::On(*Host().Parent())->Size();
    const float side = std::max(0.0f, (screen.X - PageMostWidth) / 2);
    switch (Look) {
        case WindowLook::Popup:
            Host().Find<Engine::FitToContent>()->MostHeight = std::min(PopupMostHeight, screen.Y - 4 * Edge);
            own.Place({0.5f, 0.5f}, {}, {std::min(PopupWidth, screen.X - 2 * Edge), own.Height()});
            break;
        case WindowLook::Page:
            own.Stretch(side, BottomBarHeight, side, TopBarHeight);
            break;
        case WindowLook::FullPage:
        case WindowLook::Overlay:
            own.Stretch(side, Edge, side, Edge);
            break;
        case WindowLook::TopBar:
            own.Stretch(-Edge, screen.Y - TopBarHeight, -Edge, -Edge);
            break;
        case WindowLook::BottomBar:
            own.Stretch(-Edge, -Edge, -Edge, screen.Y - BottomBarHeight);
            break;
    }
    if (Look == WindowLook::TopBar || Look == WindowLook::BottomBar) {    // what stands on it keeps together
        const Ref<Engine::Stack> row = Host().FindChild("Content")->Find<Engine::Stack>();
        row->Inner.Left = row->Inner.Right = Edge + std::max(20.0f, side);
    }
    Engine::Layouts::Touch(own);
}

void FadeIn::OnActivated() {
    constexpr float Seconds = 0.2f;
    const Handle<GroupOpacity> group = Host().GetOrAdd<GroupOpacity>();
    if (!_tween)
        _tween = TweenValue<float>(
            this, [group] { return group->Alpha(); }, [group](float alpha) { group->SetAlpha(alpha); }, 1, Seconds);
    group->SetAlpha(0);
    _tween->SetStart(0);
    _tween->Restart();
}

}    // namespace UISystem
