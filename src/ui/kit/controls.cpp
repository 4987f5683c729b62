#include "ui/kit/controls.h"

#include "ui/framework/windows/tooltips.h"

namespace Kit {

using Engine::Label;

// ---------------------------------------------------------------- tabs

namespace {

const Ref<UIButtonStyle>& TabStyle() {
    static const Ref<UIButtonStyle> style = [] {
        const Ref<UIButtonStyle> made = Make<UIButtonStyle>();
        constexpr Color clear = Color::White().WithAlpha(0), soft = Color::FromHex(0xd9c8f7);
        made->Normal = made->Locked = made->Disabled = {clear, soft};    // only the chosen tab has a body
        made->Pressed = {Color::White().WithAlpha(0.4f), Color::White()};
        made->Selected = {Color::White(), Color::White()};
        return made;
    }();
    return style;
}

}    // namespace

Ref<UITabHolder> AddTabs(SceneObject& parent, Box box, const std::vector<Tab>& tabs, const Tone& chosen) {
    constexpr float Edge = 8;
    SceneObject& row = AddPlate(parent, box, Well(34))->Host();
    const float width = (box.Width - Edge) / float(tabs.size()) - Edge, height = box.Height - 2 * Edge;
    return row.Add<UITabHolder>([&](UITabHolder& holder) {
        for (std::size_t i = 0; i < tabs.size(); ++i) {
            const Ref<Plate> body = AddPlate(row, {Edge + (width + Edge) * i, Edge, width, height}, ChosenTab(chosen));
            body->SetHitTarget(true);
            const Ref<Label> name = AddText(body->Host(), {8, 0, width - 16, height}, tabs[i].Name, Letters::Label);
            holder.Tabs.push_back(body->Host().Add<UIButton>([&](UIButton& button) {
                button.MixColors = true;
                button.Caption = name;
                button.SetStyle(TabStyle());
            }));
            holder.Contents.push_back(tabs[i].Content);
        }
    });
}

// ---------------------------------------------------------------- switches

namespace {

constexpr Vector2 SwitchSize{150, 80};

/// The part that slides.
SceneObject& AddSwitchFor(Toggle& toggle, SceneObject& parent) {
    constexpr Vector2 knobSize{66, 62};
    constexpr float Edge = 7;
    SceneObject& track = AddPlate(parent, {0, 0, SwitchSize.X, SwitchSize.Y}, Track(SwitchSize.Y))->Host();
    const Ref<Plate> lit = AddLayer(track, "Lit").Add<Plate>();
    lit->SetStyle(Flat(SwitchSize.Y / 2, Green.Bottom, Green.Middle));
    const Ref<Plate> knob = AddPlate(track, {}, Knob(knobSize.Y));
    knob->Area().Place({0, 0.5f}, {Edge, 2}, knobSize);
    toggle.SetBack(lit, Color::White(), Color::White().WithAlpha(0));
    toggle.SetKnob(&knob->Area());
    return track;
}

}    // namespace

Ref<Toggle> AddSwitch(SceneObject& parent, Vector2 corner) {
    SceneObject& object = AddArea(parent, {corner.X, corner.Y, SwitchSize.X, SwitchSize.Y}, "Switch");
    object.Add<Touchable>();
    const Ref<Toggle> toggle = object.Add<Toggle>();
    AddSwitchFor(*toggle, object);
    return toggle;
}

Ref<Toggle> AddSwitchLine(SceneObject& parent, Box box, std::string_view picture, std::string_view words) {
    constexpr float Side = 84, Edge = 26;
    const Ref<Plate> line = AddPlate(parent, box, Well(32));
    line->SetHitTarget(true);
    if (!picture.empty()) AddPicture(line->Host(), {Edge, (box.Height - Side) / 2, Side, Side}, picture);
    const float left = picture.empty() ? Edge : Edge + Side + Edge;
    AddLeftText(line->Host(), {left, 0, box.Width - left - SwitchSize.X - 2 * Edge, box.Height}, words, Letters::Head);
    const Ref<Toggle> toggle = line->Host().Add<Toggle>();
    Rectangle::On(AddSwitchFor(*toggle, line->Host()))->Place({1, 0.5f}, {-Edge, 0}, SwitchSize);
    return toggle;
}

// ---------------------------------------------------------------- the rest

Ref<TextInput> AddField(SceneObject& parent, Box box, std::string_view hint) {
    constexpr float Edge = 30;
    const Ref<Plate> line = AddPlate(parent, box, TypedLine());
    line->SetHitTarget(true);
    const auto addLine = [&](std::string_view words, float opacity) {
        const Ref<Label> label =
            AddLeftText(line->Host(), {Edge, 0, box.Width - 2 * Edge, box.Height}, words, Letters::Text);
        label->SetSize(36);
        label->SetTint(BrownLetters.WithAlpha(opacity));
        return label;
    };
    const Ref<Label> hinting = addLine(hint, 0.55f);
    const Ref<TextInput> input = line->Host().Add<TextInput>();
    input->SetLabels(addLine("", 1), hinting);
    return input;
}

Counter AddCounter(SceneObject& parent, Box box) {
    constexpr float Button = 84, Edge = 8;
    SceneObject& well = AddPlate(parent, box, Well(34))->Host();
    Counter counter;
    counter.Number =
        AddText(well, {Button + 2 * Edge, 0, box.Width - 2 * Button - 4 * Edge, box.Height}, "", Letters::Title);
    counter.Number->SetSize(48);
    counter.Less = AddButton(well, {Edge, Edge, Button, Button}, Blue, "-");
    counter.More = AddButton(well, {box.Width - Button - Edge, Edge, Button, Button}, Green, "+");
    for (const Ref<FaceButton>& button : {counter.Less, counter.More}) button->Caption->SetSize(56);
    return counter;
}

Ref<UISystem::TooltipButton> AddHelp(SceneObject& parent, Vector2 middle) {
    constexpr float Size = 72;
    const Box box{middle.X - Size / 2, middle.Y - Size / 2, Size, Size};
    const Ref<Plate> sign = AddPlate(parent, box, Raised(Violet, MarkRelief));
    sign->SetHitTarget(true);
    AddText(sign->Host(), {0, 0, Size, Size}, "?", Letters::Head, Violet);
    return sign->Host().Add<UISystem::TooltipButton>();
}

}    // namespace Kit
