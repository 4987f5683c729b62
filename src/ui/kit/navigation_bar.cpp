#include "ui/kit/navigation_bar.h"

#include "ui/kit/bare_button.h"

namespace Kit {

namespace {

constexpr float Width = 1080, Height = 176, Top = 1920 - Height, Taller = 26;
constexpr float Beyond = 1200;    // on both sides, for wide screens

PlateStyle BarStyle() {
    PlateStyle style{0, Color::FromHex(0x5b3aa0), Color::FromHex(0x3a2376), Color::FromHex(0x2a185a)};
    style.Inside = {{Color::FromHex(0xa583ee), 5}};
    style.Behind = {{Color::Black().WithAlpha(0.5f), -14, 30}};
    return style;
}

/// Between two pages that are not open.
PlateStyle GapStyle() { return Flat(2, Plum.Outline.WithAlpha(0.5f), Plum.Outline.WithAlpha(0.5f)); }

PlateStyle OpenStyle() {
    PlateStyle style = Raised(Violet, {36, 6, 0, 5, -10, 26});
    style.MiddleAt = 0.36f;
    return style;
}

void Put(Component& part, Box box) {
    Rectangle::On(part.Host())->Place({0, 1}, {box.Left, -box.Top}, {box.Width, box.Height});
}

}    // namespace

Ref<NavigationBar> NavigationBar::Add(SceneObject& sheet, const std::vector<Page>& pages) {
    AddPlate(sheet, {-Beyond, Top, Width + 2 * Beyond, Height + 40}, BarStyle())->SetHitTarget(true);
    const Ref<NavigationBar> bar = AddArea(sheet, {0, Top, Width, Height}, "Navigation").Add<NavigationBar>();
    for (const Page& page : pages) {
        SceneObject& object = AddArea(bar->Host(), {}, "Page");
        object.Add<Touchable>();
        const Ref<UIButton> button = AddBareButton(object);
        bar->BtnPages.push_back(button);
        const Ref<Plate> gap = AddPlate(object, {-2, 26, 4, 120}, GapStyle()),
                         light = AddPlate(object, {}, OpenStyle());
        SceneObject& sign = AddLayer(object, "Sign");
        ShrinkWhenPressed(sign, button);
        bar->_entries.push_back(
            {gap, light, AddPicture(sign, {}, page.Picture), AddText(sign, {}, page.Name, Letters::Tiny)});
    }
    bar->Open(0);
    return bar;
}

void NavigationBar::Open(int page) {
    constexpr float OpenShare = 1.34f;
    const float usual = Width / (float(_entries.size()) - 1 + OpenShare);
    float left = 0;
    for (int i = 0; i < int(_entries.size()); ++i) {
        const Entry& entry = _entries[i];
        const bool isOpen = i == page;
        const float width = isOpen ? usual * OpenShare : usual, side = isOpen ? 132 : 96;
        entry.Gap->Host().SetActive(i > 0 && !isOpen && i - 1 != page);
        Put(*BtnPages[i], {left, isOpen ? -Taller : 0, width, isOpen ? Height + Taller : Height});
        entry.Light->Host().SetActive(isOpen);
        Put(*entry.Light, {0, 0, width, Height + Taller + 40});
        Put(*entry.Picture, {(width - side) / 2, isOpen ? -16.0f : 22.0f, side, side});
        Put(*entry.Name, {4, (isOpen ? Height + Taller : Height) - 54, width - 8, 40});
        entry.Name->SetSize(isOpen ? 32 : 27);
        entry.Name->SetTint(isOpen ? Color::White() : Color::FromHex(0xd9c8f7));
        entry.Name->SetOutline(4, isOpen ? Violet.Outline : Plum.Outline, 3);
        left += width;
    }
}

SceneObject& NavigationBar::AddMark(int page, const Tone& tone) {
    constexpr float Size = 40;
    SceneObject& mark = AddPlate(_entries[std::size_t(page)].Picture->Host(), {}, Spot(Size, tone))->Host();
    Rectangle::On(mark)->Place({1, 1}, {26, 10}, {Size, Size});
    return mark;
}

}    // namespace Kit
