#pragma once

#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/store/arsenal/item_card_data.h"

namespace UISystem {

/// The card of an item, wherever one is shown.
class ItemCardView : public UIScrollViewCell {
public:
    Event<const Text&> OnCellClicked;    // the item's id

    bool ShowEquipLabel = true;

    void ResetCard();    // before each Setup
    void Setup(const Ref<ItemCardData>& cardData);
    Text ItemId() const { return _cardData ? _cardData->Id() : Text(); }
    const Ref<ItemCardData>& Data() const { return _cardData; }
    void ShowUpdateFX();    // it has risen a level

private:
    Ref<ItemCardData> _cardData;
};

}    // namespace UISystem
