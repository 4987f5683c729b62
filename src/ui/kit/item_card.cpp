#include "ui/kit/item_card.h"

#include <algorithm>

#include "ui/kit/movement.h"

namespace Kit {

using Engine::Label;

namespace {

constexpr float DrawnWidth = 312;

/// A line of text whose letters grow with the card.
Ref<Label> AddScaledText(SceneObject& parent, Box box, float letters, float scale) {
    const Ref<Label> label = AddText(parent, box, "", Letters::Label);
    label->SetSize(letters * scale);
    label->SetLeastSize(letters * scale * 0.55f);
    return label;
}

void Write(const Handle<Label>& label, const std::string& words, const Tone& ground, float scale) {
    label->Host().SetActive(!words.empty());
    label->SetText(words);
    label->SetOutline(3.5f * scale, ground.Outline, scale);
}

}    // namespace

Ref<ItemCard> ItemCard::Add(SceneObject& parent, Box box) {
    const Ref<ItemCard> card = AddArea(parent, box, "ItemCard").Add<ItemCard>();
    card->BtnCard = AddCardButton(card->Host(), {0, 0, box.Width, box.Height}, Grey);
    const float scale = box.Width / DrawnWidth;
    const Vector2 size{box.Width, box.Height};
    card->LayOutPicture(scale, size);
    card->LayOutLevel(scale, size);
    return card;
}

void ItemCard::LayOutPicture(float scale, Vector2 size) {
    SceneObject& face = BtnCard->Face->Host();
    SceneObject& clip = AddRoundClip(face, Box{0, 0, size.X, size.Y}.Shrunk(5), 27);
    AddGlow(clip, {-size.X * 0.1f, -size.Y * 0.1f, size.X * 1.2f, size.Y}, Color::White(), 0.8f)->AddsLight = false;
    if (scale > 1.5f) AddRays(clip, {-size.X * 0.5f, -size.Y * 0.2f, size.X * 2, size.X * 2}, Color::White(), 0.3f);
    const float side = std::min(size.X * 0.76f, size.Y * 0.5f);
    _picture = AddPicture(face, {(size.X - side) / 2, 50 * scale, side, side}, {});
    _name = AddScaledText(face, {10 * scale, 10 * scale, size.X - 20 * scale, 42 * scale}, 30, scale);
    _kind = AddScaledText(face, {10 * scale, size.Y - 128 * scale, size.X - 20 * scale, 40 * scale}, 27, scale);
    _amount = AddScaledText(face, {14 * scale, size.Y - 92 * scale, size.X - 28 * scale, 70 * scale}, 50, scale);
    _new = AddTag(face, {size.X / 2 - 48 * scale, -28 * scale, 96 * scale, 48 * scale}, Pink, "NEW")->Host().Parent();
}

void ItemCard::LayOutLevel(float scale, Vector2 size) {
    SceneObject& face = BtnCard->Face->Host();
    const float middle = size.Y - 54 * scale, side = 68 * scale, height = 46 * scale;
    _bar = AddBar(face, {46 * scale, middle - height / 2, size.X - 62 * scale, height}, Gold);
    _bar->LblProgressText->SetSize(27 * scale);
    _levelPlate = AddPlate(face, {12 * scale, middle - side / 2, side, side}, {});
    _level = AddScaledText(_levelPlate->Host(), {0, 0, side, side}, 40, scale);
    _level->SetOutline(0, Color::Clear());
    _upgrade =
        &AddPlate(face, {size.X - 76 * scale, middle - 40 * scale, 80 * scale, 80 * scale}, Raised(Green, MarkRelief))
             ->Host();
    AddPicture(*_upgrade, {12 * scale, 12 * scale, 56 * scale, 56 * scale}, "UI/Icons/arrow_up");
}

void ItemCard::Show(const Content& content) {
    const float scale = Rectangle::On(Host())->Width() / DrawnWidth;
    const Tone& tone = content.Rarity;
    BtnCard->Dress(tone, CardRelief);
    _picture->SetSource(PictureAt(content.Picture));
    const bool hasLevel = content.Level > 0 && content.Amount.empty();
    Write(_name, content.Name, tone, scale);
    Write(_kind, content.Kind, tone, scale);
    Write(_amount, content.Amount, tone, scale);
    _bar->Host().SetActive(hasLevel);
    _levelPlate->Host().SetActive(hasLevel);
    if (hasLevel) {
        Relief relief = MarkRelief;
        relief.Rounding = 18 * scale;
        Tone paper = tone;
        paper.Top = Color::White();
        paper.Middle = paper.Bottom = Color::FromHex(0xe6ebfa);
        _levelPlate->SetStyle(Raised(paper, relief));
        _level->SetText(std::to_string(content.Level));
        _level->SetTint(tone.Outline);
        _bar->SetProgress(content.Progress);
        _bar->SetProgressTitle(content.Cards);
    }
    _new->SetActive(content.IsNew);
    _upgrade->SetActive(hasLevel && content.CanUpgrade);
}

void ShowPrizes(SceneObject& area, const std::vector<Prize>& prizes, Engine::TextAlign align) {
    constexpr float Spacing = 20, Shape = 0.86f;    // width through height
    const std::vector<Ref<SceneObject>> before = area.Children();
    for (const Ref<SceneObject>& child : before) child->DestroyNow();
    if (prizes.empty()) return;

    const Vector2 size = Rectangle::On(area)->Size();
    const float count = float(prizes.size()), fitting = (size.X - Spacing * (count - 1)) / count;
    const float width = std::min(size.Y * Shape, fitting), height = width / Shape;
    const float free = size.X - width * count - Spacing * (count - 1);
    float left = align == Engine::TextAlign::Left ? 0 : free / 2, delay = 0.1f;
    for (const Prize& prize : prizes) {
        SceneObject& place = AddArea(area, {left, (size.Y - height) / 2, width, height}, "Prize");
        AddItem(place, {0, 0, width, height}, prize.Rarity, prize.Picture, prize.Amount);
        ComeIn(place, Way::PopsUp, delay);
        left += width + Spacing;
        delay += 0.06f;
    }
}

}    // namespace Kit
