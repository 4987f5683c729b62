#include "pve_tutorial/tower/rules_window.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr struct {
    const char *Picture, *Title, *Text;
} Rules[] = {
    {"UI/Icons/heart", "FOLLOWERS", "Win matches to gain followers. They open new activities on your road."},
    {"Sponsors/sponsor_1", "SPONSORS", "Each fame level brings a sponsor with a bonus for your cards."},
    {"UI/Icons/pin", "TOWERS",
     "An activity has three towers. Clear all pins of a floor before your shots or the time run out."},
    {"Items/Chests/ItmIcons/tower_chest", "PRIZE", "The first win opens the chest on top. Play again for silver."}};
}    // namespace

void PVERulesWindowView::LayOut(SceneObject& root) {
    const Window window = AddWindow(root, {60, 330, 960, 1240}, ActivityKind, "HOW IT WORKS");
    BtnClose = window.BtnClose;
    SceneObject& back = root.Children().front().operator*();    // the veil lies behind all
    BtnFullScreen = back.Add<UIButton>([](UIButton& button) { button.UseStyle = false; });
    SceneObject& panel = window.Panel->Host();
    float top = 110;
    for (const auto& rule : Rules) {
        SceneObject& row = AddWell(panel, {36, top, 888, 250})->Host();
        AddPicture(row, {26, 40, 170, 170}, rule.Picture);
        AddLeftText(row, {224, 22, 640, 66}, rule.Title, Letters::Head, Wine)->SetTint(WarmLetters);
        const Ref<Engine::Label> text = AddLeftText(row, {224, 90, 640, 140}, rule.Text, Letters::Text);
        text->SetPlace(Engine::TextPlace::Top);
        ComeIn(row, Way::Follows, 0.1f + top * 0.0002f);
        top += 276;
    }
}

void PVERulesWindowController::OnWindowDidShow() {
    auto& view = LocalView<PVERulesWindowView>();
    Listen(view.BtnClose->Command().OnClick(), Bind<&PVERulesWindowController::Close>(this));
    Listen(view.BtnFullScreen->Command().OnClick(), Bind<&PVERulesWindowController::Close>(this));
}

void PVERulesWindowController::Close(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<PVERulesWindowController, PVERulesWindowView> window;
}

}    // namespace UISystem
