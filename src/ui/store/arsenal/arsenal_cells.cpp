#include "ui/store/arsenal/arsenal_cells.h"

#include <algorithm>

#include "ui/kit/pieces.h"
#include "ui/store/arsenal/arsenal_list.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float Width = 1080;
}

void ArsenalCardsCell::Add(const Ref<ItemCardView>& card) {
    card->OnCellClicked.Attach(Bind<&ArsenalCardsCell::HandleCard>(this));
    _cards.push_back(card);
}

void ArsenalCardsCell::Setup(const std::vector<Ref<ItemCardData>>& items) {
    const float inset = _step * float(_cards.size() - std::min(_cards.size(), items.size())) / 2;
    for (std::size_t i = 0; i < _cards.size(); ++i) {
        const bool isUsed = i < items.size() && items[i];
        _cards[i]->Host().SetActive(isUsed);
        if (!isUsed) continue;
        Rectangle& place = *Rectangle::On(_cards[i]->Host());
        if (_step > 0) place.SetAnchoredPosition({_left + inset + _step * float(i), place.AnchoredPosition().Y});
        _cards[i]->ResetCard();
        _cards[i]->ShowEquipLabel = _showsEquipped;
        _cards[i]->Setup(items[i]);
    }
}

Ref<ItemCardView> ArsenalCardsCell::GetItemForId(const Text& itemId) const {
    for (const auto& card : _cards)
        if (card->Host().IsActive() && card->ItemId() == itemId) return card.Lock();
    return nullptr;
}

void ArsenalItemLineCell::LayOut(SceneObject& root) {
    constexpr Vector2 Card{240, 340};
    constexpr float Step = 256, Left = 36, Top = 34;    // the tags stand out above
    _step = Step;
    _left = Left;
    Rectangle::On(root)->SetSizeDelta({Width, Top + Card.Y + 20});
    for (int i = 0; i < 4; ++i) Add(ItemCardView::Add(root, {Left + Step * float(i), Top, Card.X, Card.Y}));
}

namespace {
constexpr Kit::Box PresetCard(int index) { return {54 + 163 * float(index), 28, 156, 166}; }
}    // namespace

void ArsenalBallPresetCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({Width, 232});
    AddWell(root, {36, 12, 1008, 204})->Host().SetSiblingIndex(0);
    _showsEquipped = false;
    for (int i = 0; i < 6; ++i) Add(ItemCardView::AddSmall(root, PresetCard(i)));
}

void ArsenalEquipPresetCell::LayOut(SceneObject& root) {
    constexpr Color ground = Lagoon.Middle.WithAlpha(0.5f);
    int index = 0;
    for (const auto& [type, info] : ArsenalEquipDataProvider::Order) {
        const Kit::Box place = PresetCard(index++).Shrunk(6);
        AddPlate(root, place, Flat(28, ground, ground));
        AddPicture(root, place.Shrunk(16), "")->SetSource(EmptyPictureOf(type));
    }
    ArsenalBallPresetCell::LayOut(root);
}

void ArsenalSectionTitleCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({Width, 92});
    AddLine(root, {36, 44}, 1008);
    SceneObject& plate = AddPlate(root, {330, 12, 420, 68}, Framed(Lagoon, 34, 3, 0))->Host();
    LblTitle = AddText(plate, {20, 0, 320, 64}, "", Letters::Head);
    BtnInfo = AddSignButton(plate, {350, 8, 52, 52}, Blue, "UI/Icons/question");
    BtnInfo->Command().OnClick().Attach(Bind<&ArsenalSectionTitleCell::HandleInfo>(this));
}

void ArsenalSectionTitleCell::Setup(int cellIndex, const std::string& title) {
    _cellIndex = cellIndex;
    LblTitle->SetText(title);
}

}    // namespace UISystem
