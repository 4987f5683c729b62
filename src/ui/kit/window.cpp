#include "ui/kit/window.h"

#include <algorithm>

#include "ui/kit/movement.h"

namespace Kit {

Window AddWindow(SceneObject& root, Box box, const WindowKind& kind, std::string_view title) {
    constexpr float RibbonInset = 158, RibbonHeight = 120, Rise = 56;
    Window window;
    window.Veil = AddVeil(root);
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
    SceneObject& clip = AddLayer(root, "Hall");    // beside a page lies the next one
    clip.Add<Engine::Clip>();
    AddHall(clip, -266, 1380);
    const Tone& tone = kind.Panel;
    AddTint(root, {{0, tone.Bottom.WithAlpha(Strength)},
                   {0.4f, tone.Middle.WithAlpha(Strength)},
                   {1, tone.Foot.WithAlpha(Strength)}});
}

namespace {

class ReachesSides : public Component {
public:
    Handle<Rectangle> Screen;

    void OnActivated() override {
        Screen->OnResized().Attach(Bind<&ReachesSides::Fit>(this));
        Fit();
    }
    void OnDeactivated() override { Screen->OnResized().Detach(Bind<&ReachesSides::Fit>(this)); }

private:
    void Fit() { Host().SetLocalScale(std::max(1.0f, Screen->Width() / Rectangle::On(Host())->Width())); }
};

}    // namespace

Ref<Image> AddHall(SceneObject& root, float top, float width, float fixed) {
    constexpr float SheetWidth = 1080, Shape = 16.0f / 9;
    const float height = width * Shape;
    const Box box{(SheetWidth - width) / 2, top, width, height};
    const Ref<Image> hall = AddPicture(AddSheet(root, Edge::Middle), box, "UI/Start/hall");
    ReachSides(hall->Host(), root, fixed);
    hall->SetHidesWorld(true);
    return hall;
}

void ReachSides(SceneObject& picture, SceneObject& root, float fixed) {
    const Ref<Rectangle> area = Rectangle::On(picture);
    const Vector2 point = area->AnchoredPosition() + Vector2{area->Width() * 0.5f, -area->Height() * fixed};
    area->SetPivot({0.5f, 1 - fixed});
    area->SetAnchoredPosition(point);
    picture.Add<ReachesSides>([&](ReachesSides& reaches) { reaches.Screen = Rectangle::On(root); });
}

void AddDusk(SceneObject& sheet, float top, float fade, Color color) {
    constexpr float Beyond = 3000, Height = 2000;
    const float width = Rectangle::On(sheet)->Width() + 2 * Beyond;
    AddTint(AddArea(sheet, {-Beyond, top, width, Height}, "Dusk"),
            {{0, color.WithAlpha(0)}, {fade / Height, color}, {1, color}});
}

void AddPrizeBackdrop(SceneObject& root) {
    root.Add<Touchable>();    // no tap goes through
    AddHall(root, -266, 1380);
    AddTint(root, {{0, Color::FromHex(0x35136e, 0.93f)},
                   {0.38f, Color::FromHex(0x260d47, 0.93f)},
                   {0.62f, Color::FromHex(0x2a1058, 0.93f)},
                   {1, Color::FromHex(0x1a0a42, 0.93f)}});
}

}    // namespace Kit
