#include "ui/kit/chest_slot.h"

#include "ui/kit/movement.h"

namespace Kit {

namespace {

constexpr float Rounding = 36, TimeTop = 2;

PlateStyle EmptyStyle() {
    PlateStyle style = Flat(Rounding, Color::FromHex(0x10062b, 0.7f), Color::FromHex(0x2a185a, 0.63f));
    style.Inside = {{Plum.Edge.WithAlpha(0.4f), 0, 0, 4}, {Color::Black().WithAlpha(0.4f), 10, 14}};
    return style;
}

PlateStyle FullStyle(const Tone& tone) { return Framed(tone, Rounding, 4, 9); }

}    // namespace

ChestSlot::Look& ChestSlot::AddLook(State state, Vector2 size, const Tone& tone, const PlateStyle& style) {
    SceneObject& root = AddLayer(Host(), "Look");
    if (state == Ready) AddGlow(root, {-80, -64, size.X + 160, size.Y + 128}, tone.Middle, 0.55f);
    AddPlate(root, {0, 0, size.X, size.Y}, style);
    const float side = state == Ready ? 208 : 176, top = state == Ready ? -20 : 10;
    if (state == Ready) {
        SceneObject& clip = AddRoundClip(root, Box{0, 0, size.X, size.Y}.Shrunk(4), Rounding - 4);
        AddRays(clip, {size.X / 2 - 200, -110, 400, 400}, Cream.Middle, 0.8f);
    } else if (state != Empty) {
        AddGlow(root, {0, 0, size.X, size.X}, tone.Middle);
    }
    _looks[state] = {&root,
                     AddPicture(root, {(size.X - side) / 2, top, side, side}, "Items/Chests/ItmIcons/win_common_chest"),
                     AddText(root, {10, 180, size.X - 20, 40}, "", Letters::Label, tone), nullptr};
    return _looks[state];
}

Ref<ChestSlot> ChestSlot::Add(SceneObject& parent, Box box) {
    const Ref<ChestSlot> slot = AddArea(parent, box, "ChestSlot").Add<ChestSlot>();
    const Vector2 size{box.Width, box.Height};
    const Box button{16, size.Y - 100, size.X - 32, 80};

    const Look& empty = slot->AddLook(Empty, size, Plum, EmptyStyle());
    empty.Picture->SetAlpha(0.16f);
    for (const auto& [words, fromBottom] : {std::pair{"WIN", 106.0f}, {"A CHEST", 74.0f}})
        AddText(*empty.Root, {10, size.Y - fromBottom, size.X - 20, 34}, words, Letters::Tiny)->SetTint(SoftLetters);

    Look& locked = slot->AddLook(Locked, size, Plum, FullStyle(Plum));
    AddPicture(*locked.Root, {size.X / 2 - 35, size.Y - 94, 70, 70}, "UI/Icons/lock");
    locked.Time = AddTimeTag(*locked.Root, {size.X / 2, TimeTop}, Blue);

    Look& opening = slot->AddLook(Opening, size, Lagoon, FullStyle(Lagoon));
    opening.Time = AddTimeTag(*opening.Root, {size.X / 2, TimeTop}, Green);
    slot->BtnHurry = AddButton(*opening.Root, button, Gold, "", "UI/Icons/gold");
    slot->BtnWatchAd = AddSignButton(*opening.Root, {size.X - 54, 36, 68, 64}, Violet, "UI/Ads/PTN_ad");
    slot->BtnWatchAd->Host().SetActive(false);

    const Look& ready = slot->AddLook(Ready, size, Gold, FullStyle(Gold));
    ready.Picture->Host().Add<Hops>();
    slot->BtnOpen = AddButton(*ready.Root, button, Green, "OPEN");
    slot->ShowEmpty();
    return slot;
}

void ChestSlot::Show(State state, const Chest& chest, std::string_view time) {
    for (int i = 0; i < StateCount; ++i) _looks[i].Root->SetActive(i == state);
    const Look& look = _looks[state];
    if (!chest.Picture.empty()) look.Picture->SetSource(PictureAt(chest.Picture));
    look.Origin->SetText(chest.Origin);
    if (look.Time) look.Time->SetText(time);
}

void ChestSlot::ShowEmpty() { Show(Empty); }
void ChestSlot::ShowLocked(const Chest& chest, std::string_view duration) { Show(Locked, chest, duration); }
void ChestSlot::ShowOpening(const Chest& chest, std::string_view timeLeft, std::string_view price) {
    Show(Opening, chest, timeLeft);
    BtnHurry->SetText(price);
}
void ChestSlot::ShowReady(const Chest& chest) { Show(Ready, chest); }

}    // namespace Kit
