#include "ui/kit/window.h"

#include "ui/kit/movement.h"

namespace Kit {

Window AddWindow(SceneObject& root, Box box, const WindowKind& kind, std::string_view title) {
    constexpr float RibbonInset = 158, RibbonHeight = 120, Rise = 56;
    AddVeil(root);
    Window window;
    window.Panel = AddPanel(AddSheet(root, Edge::Middle), box, kind.Panel);
    SceneObject& panel = window.Panel->Host();
    ComeIn(panel, Way::Grows);
    if (!title.empty()) {
        const Box ribbon{RibbonInset, -Rise, box.Width - 2 * RibbonInset, RibbonHeight};
        window.Title = AddRibbon(panel, ribbon, kind.Ribbon, title);
    }
    window.BtnClose = AddCloseButton(panel, {box.Width - 26, 12});
    return window;
}

Ref<Image> AddVeil(SceneObject& root) {
    const Ref<Image> veil = AddLayer(root, "Veil").Add<Image>();
    veil->SetTint(Night.Foot.WithAlpha(0.78f));
    veil->SetHitTarget(true);
    ComeIn(veil->Host(), Way::Fades);
    return veil;
}

void AddBackdrop(SceneObject& root, const WindowKind& kind) {
    constexpr float Strength = 0.8f;
    const Tone& tone = kind.Panel;
    AddTint(root, {{0, tone.Bottom.WithAlpha(Strength)},
                   {0.4f, tone.Middle.WithAlpha(Strength)},
                   {1, tone.Foot.WithAlpha(Strength)}});
}

void AddPrizeBackdrop(SceneObject& root) {
    AddTint(root, {{0, Color::FromHex(0x35136e, 0.93f)},
                   {0.38f, Color::FromHex(0x260d47, 0.93f)},
                   {0.62f, Color::FromHex(0x2a1058, 0.93f)},
                   {1, Color::FromHex(0x1a0a42, 0.93f)}});
}

}    // namespace Kit
