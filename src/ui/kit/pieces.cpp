#include "ui/kit/pieces.h"

#include <algorithm>

#include "engine/scene/catalogue.h"
#include "engine/ui/layout.h"
#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/bare_button.h"
#include "ui/kit/movement.h"
#include "ui/kit/shapes.h"

namespace Kit {

using Engine::Label;

// ---------------------------------------------------------------- letters and pictures

namespace {

struct LetterStyle {
    float Size, Outline, Drop;
    bool IsBlack = true;
};
constexpr LetterStyle Styles[] = {{124, 8, 3}, {60, 6, 2},    {42, 4.5f, 2},
                                  {32, 4, 1},  {27, 3.5f, 1}, {34, 0, 0, false}};    // in the order of Letters

/// On the object itself.
Ref<Label> Write(SceneObject& object, std::string_view words, Letters letters, const Tone& ground) {
    const LetterStyle& style = Styles[std::size_t(letters)];
    const Ref<Label> label = object.Add<Label>();
    label->SetStyle({.Size = style.Size, .IsBold = style.IsBlack, .Align = Engine::TextAlign::Center});
    label->SetLeastSize(style.Size * 0.55f);
    if (style.Outline > 0) label->SetOutline(style.Outline, ground.Outline, style.Drop);
    label->SetText(words);
    return label;
}

}    // namespace

SceneObject& AddRow(SceneObject& parent, Box box, float spacing) {
    SceneObject& row = AddArea(parent, box, "Row");
    const Ref<Engine::Stack> stack = row.Add<Engine::Stack>();
    stack->Along = Engine::Stack::Axis::Row;
    stack->Spacing = spacing;
    stack->StretchesAcross = false;
    return row;
}

void AddRowPicture(SceneObject& row, std::string_view path, float side) {
    SceneObject& object = AddPicture(row, {0, 0, side, side}, path)->Host();
    object.Add<Engine::LayoutElement>()->Wanted = {side, side};
}

Ref<Label> AddText(SceneObject& parent, Box box, std::string_view words, Letters letters, const Tone& ground) {
    return Write(AddArea(parent, box, "Text"), words, letters, ground);
}

Ref<Label> AddLeftText(SceneObject& parent, Box box, std::string_view words, Letters letters, const Tone& ground) {
    const Ref<Label> label = AddText(parent, box, words, letters, ground);
    label->SetAlign(Engine::TextAlign::Left);
    return label;
}

void ShowAsName(Label& label) {
    constexpr float Smallest = 32;
    label.SetLeastSize(Smallest);
    label.SetCutsEnd(true);
}

Ref<Label> AddSpeech(SceneObject& parent, Box box, std::string_view words, float size) {
    const Ref<Label> label = AddText(parent, box, words, Letters::Text, Cream);
    label->SetStyle({.Size = size, .IsBold = true, .Align = Engine::TextAlign::Center});
    label->SetTint(BrownLetters);
    return label;
}

Ref<Sprite> PictureAt(std::string_view path) {
    if (path.empty()) return nullptr;
    return Engine::Catalogue::Load<Sprite>("Assets/AssetBundles/Textures/" + std::string(path) + ".png");
}

Ref<Image> AddPicture(SceneObject& parent, Box box, std::string_view path) {
    const Ref<Image> image = AddArea(parent, box, "Picture").Add<Image>();
    image->SetSource(PictureAt(path));
    image->SetKeepsShape(true);
    return image;
}

// ---------------------------------------------------------------- what holds other things

Ref<Plate> Wear(SceneObject& object, PlateStyle style) {
    const Ref<Plate> plate = object.Add<Plate>();
    plate->SetStyle(std::move(style));
    return plate;
}

Ref<Plate> AddPlate(SceneObject& parent, Box box, PlateStyle style) {
    return Wear(AddArea(parent, box, "Plate"), std::move(style));
}

Ref<Plate> AddPanel(SceneObject& parent, Box box, const Tone& tone) {
    const Ref<Plate> panel = AddPlate(parent, box, Framed(tone, 48, 5, 12));
    panel->SetHitTarget(true);    // a tap on it is none beside it
    return panel;
}

Ref<Plate> AddCard(SceneObject& parent, Box box, const Tone& tone) {
    return AddPlate(parent, box, Raised(tone, CardRelief));
}

Ref<Label> AddRibbon(SceneObject& parent, Box box, const Tone& tone, std::string_view title) {
    constexpr float EndWidth = 110, Beyond = 48, Lower = 26;
    SceneObject& ribbon = AddArea(parent, box, "Ribbon");
    for (const float left : {-Beyond, box.Width + Beyond - EndWidth})
        AddPlate(ribbon, {left, Lower, EndWidth, box.Height - 16}, RibbonEnd(tone));
    SceneObject& band = AddPlate(ribbon, {0, 0, box.Width, box.Height}, Ribbon(tone))->Host();
    ComeIn(ribbon, Way::Drops, 0.08f);    // after its panel
    return AddText(band, {40, 0, box.Width - 80, box.Height - 4}, title, Letters::Title, tone);
}
void DressRibbon(Label& title, const Tone& tone) {
    const SceneObject* band = title.Host().Parent();
    for (const auto& part : band->Parent()->Children())
        part->Find<Plate>()->SetStyle(part.Get() == band ? Ribbon(tone) : RibbonEnd(tone));
    title.SetOutlineColor(tone.Outline);
}

Ref<Plate> AddWell(SceneObject& parent, Box box) { return AddPlate(parent, box, Well()); }

void AddLine(SceneObject& parent, Vector2 corner, float width) {
    constexpr Color faint = Color::White().WithAlpha(0.2f);
    AddPlate(parent, {corner.X, corner.Y, width, 4}, Flat(2, faint, faint));
}

Ref<Plate> AddListRow(SceneObject& cell, Vector2 size, const Tone& tone) {
    Rectangle::On(cell)->SetSizeDelta(size);
    return AddPlate(cell, {0, 0, size.X, size.Y}, Row(tone));
}

SceneObject& AddRoundClip(SceneObject& parent, Box box, float rounding) {
    SceneObject& area = AddArea(parent, box, "Clip");
    area.Add<Clip>()->Rounding = rounding;
    return area;
}

// ---------------------------------------------------------------- buttons

namespace {

Ref<FaceButton> AddFaceButton(SceneObject& parent, Box box, const Tone& tone, const Relief& relief) {
    SceneObject& object = AddArea(parent, box, "Button");
    object.Add<Touchable>();
    const Ref<FaceButton> button = object.Add<FaceButton>();
    button->Face = AddPlate(object, {0, 0, box.Width, box.Height}, {});
    button->Dress(tone, relief);
    return button;
}

/// A sign and words side by side on the face.
void WriteOn(FaceButton& button, Vector2 size, std::string_view words, Letters letters, const Tone& tone,
             std::string_view sign, float signSize) {
    SceneObject& row = AddRow(button.Face->Host(), {14, 0, size.X - 28, size.Y - 4}, signSize * 0.15f);
    if (!sign.empty()) AddRowPicture(row, sign, signSize);
    button.Caption = Write(AddLayer(row, "Caption"), words, letters, tone);
}

}    // namespace

Ref<FaceButton> AddPlayButton(SceneObject& parent, Box box, const Tone& tone, std::string_view words,
                              std::string_view picture) {
    const Ref<FaceButton> button = AddFaceButton(parent, box, tone, PlayRelief);
    const float gloss = box.Height * 0.46f;
    AddPlate(button->Face->Host(), {16, 14, box.Width - 32, gloss},
             Flat(gloss / 2, Color::White().WithAlpha(0.4f), Color::White().WithAlpha(0)));
    WriteOn(*button, {box.Width, box.Height}, words, Letters::Huge, tone, picture, 124);
    button->Host().Add<Breathes>();
    return button;
}

Ref<FaceButton> AddButton(SceneObject& parent, Box box, const Tone& tone, std::string_view words,
                          std::string_view sign) {
    const bool isSmall = box.Height <= 100;
    const Ref<FaceButton> button = AddFaceButton(parent, box, tone, isSmall ? SmallButtonRelief : ButtonRelief);
    WriteOn(*button, {box.Width, box.Height}, words, Letters::Head, tone, sign, isSmall ? 46 : 64);
    button->Caption->SetSize(isSmall ? 34 : 46);
    return button;
}

Ref<FaceButton> AddShortcut(SceneObject& parent, Box box, const Tone& tone, std::string_view picture,
                            std::string_view words) {
    constexpr float Side = 136;
    const Ref<FaceButton> button = AddFaceButton(parent, box, tone, ShortcutRelief);
    SceneObject& face = button->Face->Host();
    if (!picture.empty()) AddPicture(face, {(box.Width - Side) / 2, 6, Side, Side}, picture);
    button->Caption = AddText(face, {-10, box.Height - 29, box.Width + 20, 40}, words, Letters::Tiny, tone);
    button->Caption->SetSize(30);
    return button;
}

Ref<FaceButton> AddCardButton(SceneObject& parent, Box box, const Tone& tone) {
    return AddFaceButton(parent, box, tone, CardRelief);
}

Ref<FaceButton> AddSignButton(SceneObject& parent, Box box, const Tone& tone, std::string_view sign) {
    const Ref<FaceButton> button = AddFaceButton(parent, box, tone, {box.Height * 0.35f, 5, 9, 4, 18, 18});
    const float side = std::min(box.Width, box.Height) * 0.75f;
    AddPicture(button->Face->Host(), {(box.Width - side) / 2, (box.Height - side) / 2, side, side}, sign);
    return button;
}

Ref<FaceButton> AddCloseButton(SceneObject& parent, Vector2 middle) {
    constexpr float Size = 92, Sign = 64;
    const Ref<FaceButton> button =
        AddFaceButton(parent, {middle.X - Size / 2, middle.Y - Size / 2, Size, Size}, Red, CloseRelief);
    button->Host().GetOrAdd<SoundBehaviour>()->DefaultSoundType = SoundTypes::TapToClose;
    SceneObject& sign = AddArea(button->Face->Host(), {(Size - Sign) / 2, (Size - Sign) / 2, Sign, Sign}, "Cross");
    AddShape(sign, Shape::Cross, Color::White());
    return button;
}

Ref<FaceButton> AddAvatar(SceneObject& parent, Box box, const Tone& tone, std::string_view picture) {
    constexpr float Frame = 9;
    const Ref<FaceButton> button = AddFaceButton(parent, box, tone, AvatarRelief);
    const Box inner{Frame, Frame, box.Width - 2 * Frame, box.Height - 2 * Frame};
    SceneObject& clip = AddRoundClip(button->Face->Host(), inner, AvatarRelief.Rounding - Frame);
    AddLayer(clip, "Ground").Add<Image>()->SetTint(Night.Middle);
    AddPicture(clip, {0, 0, inner.Width, inner.Height}, picture);
    return button;
}

Ref<Image> AvatarOn(const FaceButton& avatar) {
    return avatar.Host().FindBelow<Clip>()->Host().FindAllBelow<Image>().back();
}

// ---------------------------------------------------------------- marks and figures

namespace {

SceneObject& AddSpot(SceneObject& parent, Vector2 middle, float size, const Tone& tone = Red) {
    return AddPlate(parent, {middle.X - size / 2, middle.Y - size / 2, size, size}, Spot(size, tone))->Host();
}

}    // namespace

Ref<Label> AddBadge(SceneObject& parent, Vector2 middle, std::string_view number) {
    constexpr float Size = 54;
    SceneObject& spot = AddSpot(parent, middle, Size);
    spot.Add<Nods>();
    const Ref<Label> label = AddText(spot, {0, 0, Size, Size}, number, Letters::Label);
    label->SetOutline(0, Color::Clear());
    return label;
}

SceneObject& AddDot(SceneObject& parent, Vector2 middle) {
    SceneObject& dot = AddSpot(parent, middle, 34);
    dot.Add<Nods>();
    return dot;
}

SceneObject& AddTick(SceneObject& parent, Vector2 middle) {
    constexpr float Size = 64;
    SceneObject& spot = AddSpot(parent, middle, Size, Green);
    AddShape(AddArea(spot, {2, 2, Size - 4, Size - 4}, "Tick"), Shape::Check, Color::White());
    return spot;
}

Ref<Label> AddTag(SceneObject& parent, Box box, const Tone& tone, std::string_view words) {
    Relief relief = TagRelief;
    relief.Rounding = box.Height / 3;
    SceneObject& tag = AddPlate(parent, box, Raised(tone, relief))->Host();
    const Ref<Label> label = AddText(tag, {10, 0, box.Width - 20, box.Height - 2}, words, Letters::Tiny, tone);
    label->SetSize(box.Height * 0.59f);
    return label;
}

std::vector<Ref<Label>> AddDaysLeft(SceneObject& pill) {
    constexpr float First = 62, Digits = 42, Letter = 25, Height = 62;
    AddPicture(pill, {6, 6, 52, 52}, "UI/Icons/clock");
    std::vector<Ref<Label>> digits;
    for (const char* letter : {"d", "h", "m"}) {
        const float left = First + (Digits + Letter) * float(digits.size());
        digits.push_back(AddText(pill, {left, 0, Digits, Height}, "", Letters::Label));
        digits.back()->SetSize(36);
        digits.back()->SetTint(WarmLetters);
        const Ref<Label> unit = AddLeftText(pill, {left + Digits, 2, Letter, Height}, letter, Letters::Label);
        unit->SetSize(28);
        for (const auto& label : {digits.back(), unit}) label->SetOutline(0, Color::Clear());
    }
    return digits;
}

Ref<Label> AddPurse(SceneObject& parent, Box box, std::string_view sign) {
    SceneObject& pill = AddPlate(parent, box, Pill(box.Height))->Host();
    constexpr float Button = 68;
    const float side = box.Height - 4;
    AddPicture(pill, {-8, 2, side, side}, sign);
    const Ref<Label> label = AddLeftText(pill, {side, 0, box.Width - side - Button, box.Height}, "", Letters::Head);
    label->SetStyle({.Size = 36, .IsBold = true, .WrapsWords = false});    // a large sum becomes smaller
    label->SetOutline(0, Color::Clear());
    label->Host().Add<CountsUp>();
    return label;
}

Ref<Label> AddPrice(SceneObject& parent, Box box, std::string_view sign, std::string_view sum, const Tone& ground) {
    SceneObject& row = AddRow(parent, box, box.Height * 0.12f);
    AddRowPicture(row, sign, box.Height);
    const Ref<Label> label = Write(AddLayer(row, "Sum"), sum, Letters::Head, ground);
    label->SetSize(box.Height * 0.8f);
    return label;
}

Ref<FaceButton> AddPlus(SceneObject& parent, Vector2 middle) {
    constexpr float Size = 56;
    const Box box{middle.X - Size / 2, middle.Y - Size / 2, Size, Size};
    const Ref<FaceButton> button = AddFaceButton(parent, box, Green, {18, 3, 0, 4, 4, 6});
    for (const Box bar : {Box{12, 23, 32, 10}, Box{23, 12, 10, 32}})
        AddPlate(button->Face->Host(), bar, Flat(5, Color::White(), Color::White()));
    ShrinkWhenPressed(button->Host(), button);
    return button;
}

namespace {

/// Round at both ends and as wide as what stands in it, around a point of its parent.
SceneObject& AddCapsule(SceneObject& parent, Vector2 middle, float height, PlateStyle style, Engine::Padding inner) {
    const Ref<Rectangle> place = Rectangle::Create("Capsule", &parent);
    place->SetAnchors({0, 1});
    place->SetAnchoredPosition({middle.X, -middle.Y});
    place->SetSizeDelta({height, height});
    SceneObject& capsule = place->Host();
    const Ref<Engine::Stack> row = capsule.Add<Engine::Stack>();
    row->Along = Engine::Stack::Axis::Row;
    row->Spacing = 8;
    row->Inner = inner;
    row->StretchesAcross = false;
    const Ref<Engine::FitToContent> fit = capsule.Add<Engine::FitToContent>();
    fit->Width = true;
    fit->Height = false;
    capsule.Add<Plate>()->SetStyle(std::move(style));
    return capsule;
}

}    // namespace

Ref<Label> AddTimer(SceneObject& parent, Vector2 middle, bool hasClock) {
    constexpr float Height = 56;
    SceneObject& capsule = AddCapsule(parent, middle, Height, Pill(Height), {hasClock ? 6.0f : 18.0f, 18, 0, 0});
    if (hasClock) AddRowPicture(capsule, "UI/Icons/clock", 46);
    const Ref<Label> label = Write(AddLayer(capsule, "Time"), "", Letters::Label, Plum);
    label->SetSize(30);
    label->SetOutline(0, Color::Clear());
    label->SetTint(Color::FromHex(0xffe9a6));
    return label;
}

Ref<Label> AddTimeTag(SceneObject& parent, Vector2 middle, const Tone& tone) {
    constexpr float Height = 56;
    Relief relief = TagRelief;
    relief.Rounding = Height / 2;
    SceneObject& capsule = AddCapsule(parent, middle, Height, Raised(tone, relief), {18, 18, 0, 0});
    const Ref<Label> label = Write(AddLayer(capsule, "Time"), "", Letters::Label, tone);
    label->SetSize(30);
    return label;
}

Ref<UIProgressBarView> AddBar(SceneObject& parent, Box box, const Tone& tone) {
    SceneObject& track = AddArea(parent, box, "Bar");
    const Ref<UIProgressBarView> bar = track.Add<UIProgressBarView>();
    const Vector2 size{box.Width, box.Height};
    const float inset = size.Y > 40 ? 6 : 5;
    const Ref<Plate> fill = AddLayer(track, "Fill").Add<Plate>();
    fill->Area().Stretch(inset, inset, inset, inset);
    fill->SetStyle(Fill(tone, size.Y - 2 * inset));
    fill->SetFill(ImageFill::FromLeft);
    fill->SetRoundEnds(true);
    fill->Host().Add<FillsSmoothly>();
    bar->ImgBack = Wear(track, Track(size.Y));
    bar->Img = fill;
    bar->LblProgressText = AddText(track, {20, 0, size.X - 40, size.Y}, "", Letters::Label, tone);
    bar->SetProgress(0);
    return bar;
}

Ref<Plate> AddMark(UIProgressBarView& bar, float share, const Tone& tone, std::string_view picture) {
    constexpr float Size = 84;
    const Vector2 track = Rectangle::On(bar.Host())->Size();
    const Box box{track.X * share - Size / 2, (track.Y - Size) / 2, Size, Size};
    const Ref<Plate> mark = AddPlate(bar.Host(), box, Raised(tone, MarkRelief));
    AddPicture(mark->Host(), {6, 6, Size - 12, Size - 12}, picture);
    return mark;
}

// ---------------------------------------------------------------- light

Ref<Glow> AddGlow(SceneObject& parent, Box box, Color tint, float strength) {
    const Ref<Glow> glow = AddArea(parent, box, "Glow").Add<Glow>();
    glow->SetTint(tint.WithAlpha(strength));
    return glow;
}

Ref<Rays> AddRays(SceneObject& parent, Box box, Color tint, float strength) {
    const Ref<Rays> rays = AddArea(parent, box, "Rays").Add<Rays>();
    rays->SetTint(tint.WithAlpha(strength));
    return rays;
}

Ref<Glow> AddFloorShadow(SceneObject& parent, Box box) {
    const Ref<Glow> shadow = AddGlow(parent, box, Color::FromHex(0x08031a), 0.7f);
    shadow->AddsLight = false;
    return shadow;
}

void AddTint(SceneObject& parent, const std::vector<TintStop>& stops) {
    Engine::Gradient upwards;
    for (auto stop = stops.rbegin(); stop != stops.rend(); ++stop)
        upwards.Colors.push_back({1 - stop->Share, stop->Tint});
    AddLayer(parent, "Tint").Add<Image>()->SetColors(std::move(upwards));
}

Ref<Label> AddItem(SceneObject& parent, Box box, const Tone& rarity, std::string_view picture,
                   std::string_view amount) {
    constexpr float Edge = 5;
    PlateStyle style = Raised(rarity, CardRelief);
    style.Inside = {{Color::White().WithAlpha(0.45f), 0, 0, Edge}};
    const Ref<Plate> card = AddPlate(parent, box, std::move(style));
    SceneObject& clip = AddRoundClip(card->Host(), Box{0, 0, box.Width, box.Height}.Shrunk(Edge), 27);
    AddGlow(clip, {-box.Width * 0.1f, -box.Height * 0.12f, box.Width * 1.2f, box.Height * 1.12f}, Color::White(), 0.85f)
        ->AddsLight = false;
    const float side = box.Width * 0.8f;
    AddPicture(card->Host(), {box.Width * 0.1f, box.Height * 0.08f, side, side}, picture);
    const Ref<Label> label =
        AddText(card->Host(), {12, box.Height - 58, box.Width - 26, 50}, amount, Letters::Head, rarity);
    label->SetAlign(Engine::TextAlign::Right);
    return label;
}

Ref<Label> AddToast(SceneObject& parent, Vector2 middle, std::string_view picture, std::string_view words) {
    constexpr float Height = 80, Round = 62;
    SceneObject& toast = AddCapsule(parent, middle, Height, Paper(Height / 2), {10, 34, 0, 0});
    SceneObject& clip = AddRoundClip(toast, {0, 0, Round, Round}, Round / 2);
    clip.Add<Engine::LayoutElement>()->Wanted = {Round, Round};
    AddPicture(clip, {0, 0, Round, Round}, picture);
    const Ref<Label> label = Write(AddLayer(toast, "Words"), words, Letters::Text, Cream);
    label->SetSize(32);
    label->SetTint(BrownLetters);
    return label;
}

namespace {

class ShowsTheWay : public Component {
public:
    Vector2 Way;

    void OnActivated() override {
        Rectangle* place = Rectangle::On(Host()).Get();
        _tween = Engine::TweenValue<float>(
            this, [] { return 0.0f; },
            [this, place](float share) {
                place->SetAnchoredPosition(Way * share - Vector2{0, place->Height() / 2});
            },
            1, 0.9f, Engine::Ease::InOutSine);
        _tween->Times = Engine::Tween::Endless;
        _tween->Play();
    }
    void OnDeactivated() override { _tween->Kill(); }

private:
    Ref<Engine::ValueTween<float>> _tween;
};

}    // namespace

SceneObject& AddHand(SceneObject& parent, Vector2 tip, Vector2 way) {
    constexpr float Size = 190;
    SceneObject& place = AddArea(parent, {tip.X, tip.Y, 0, 0}, "Hand");
    const Ref<Rectangle> hand = Rectangle::Create("Finger", &place);
    hand->Place({0.5f, 0.5f}, {0, -Size / 2}, {Size, Size});
    AddShape(hand->Host(), Shape::Hand, Color::White());
    hand->Host().Add<ShowsTheWay>([&](ShowsTheWay& shows) { shows.Way = {way.X, -way.Y}; });
    return place;
}

}    // namespace Kit
