#pragma once

#include <vector>

#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/store/arsenal/item_card.h"

namespace UISystem {

/// Cards of items side by side; those without an item are hidden. None of them leaves its place empty.
class ArsenalCardsCell : public UIScrollViewCell {
public:
    Event<const Text&> OnItemClicked;

    void Setup(const std::vector<Ref<ItemCardData>>& items);
    Ref<ItemCardView> GetItemForId(const Text& itemId) const;    // or none

protected:
    void Add(const Ref<ItemCardView>& card);
    bool _showsEquipped = true;
    float _left = 0, _step = 0;    // from card to card, where fewer ones stand in the middle

private:
    void HandleCard(const Text& id) { OnItemClicked.Raise(id); }

    std::vector<Handle<ItemCardView>> _cards;
};

class ArsenalItemLineCell : public ArsenalCardsCell {
public:
    void LayOut(SceneObject& root);
};
/// What is equipped: six balls, or one thing of each kind of gear.
class ArsenalBallPresetCell : public ArsenalCardsCell {
public:
    void LayOut(SceneObject& root);
};
class ArsenalEquipPresetCell : public ArsenalBallPresetCell {
public:
    void LayOut(SceneObject& root);
};

class ArsenalSectionTitleCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Engine::Label), (BtnInfo, UIButton))
    void LayOut(SceneObject& root);

    Event<int> OnInfoClicked;    // the cell's index

    void Setup(int cellIndex, const std::string& title);

private:
    void HandleInfo(UIButton&) { OnInfoClicked.Raise(_cellIndex); }

    int _cellIndex = 0;
};

}    // namespace UISystem
