#include "ui/store/arsenal/arsenal_cells.h"

#include <algorithm>

#include "ui/kit/pieces.h"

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
        _cards[i]->Host().SetActive(i < items.size());
        if (i >= items.size()) continue;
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

void ArsenalBallPresetCell::LayOut(SceneObject& root) {
    constexpr float Step = 163, Left = 54;
    Rectangle::On(root)->SetSizeDelta({Width, 232});
    AddWell(root, {36, 12, 1008, 204});
    _showsEquipped = false;
    for (int i = 0; i < 6; ++i) Add(ItemCardView::AddSmall(root, {Left + Step * float(i), 28, 156, 166}));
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
