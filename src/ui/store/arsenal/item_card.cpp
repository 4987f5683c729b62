#include "ui/store/arsenal/item_card.h"

namespace UISystem {

void ItemCardView::ResetCard() { ShowEquipLabel = true; }
void ItemCardView::Setup(const Ref<ItemCardData>& cardData) { _cardData = cardData; }
void ItemCardView::ShowUpdateFX() {}

}    // namespace UISystem
