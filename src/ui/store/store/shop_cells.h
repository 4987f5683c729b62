#pragma once

#include <vector>

#include "engine/ui/label.h"
#include "ui/store/store/shop_item_cell.h"
#include "ui/store/store/store_goods.h"

namespace UISystem {

/// The awning with the store's name.
class ShopHeaderCell : public UIScrollViewCell {
public:
    void LayOut(SceneObject& root);
};

/// A row of the store with a title and tiles to buy. Tiles without an item are hidden.
class ShopCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblSubtitle, Engine::Label))

    Event<const Ref<ItemCardData>&> OnBuyBtnClicked;

    void Setup(std::string_view title, std::string_view subtitle, const Goods& goods);
    const std::vector<Handle<ShopItemCell>>& Slots() const { return _slots; }

protected:
    void LayOut(SceneObject& root, int slots, float height, const Kit::Tone& tone);

private:
    void HandleBuy(const Text& id);

    std::vector<Handle<ShopItemCell>> _slots;
    Goods _goods;
};

class ShopChestsCell : public ShopCell {
public:
    void LayOut(SceneObject& root);
};
class ShopSilverCell : public ShopCell {
public:
    void LayOut(SceneObject& root);
};

/// A recommended card and the button that buys it.
struct ShopOfferCard {
    Handle<class ItemCardView> Card;
    Handle<Kit::FaceButton> BtnBuy;
};

/// Cards of the player's items, for gold, until the clock has run down.
class ShopCardOfferCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblSubtitle, Engine::Label))
    void LayOut(SceneObject& root);

    Event<const Ref<ItemCardData>&> OnBuyBtnClicked;

    void Setup(std::string_view title, const Goods& goods, std::int32_t expireTimestamp);
    void Update() override;

private:
    void HandleCard(const Text& id);
    void HandleButton(UIButton& button);
    void ShowTimeLeft();

    std::vector<ShopOfferCard> _slots;
    Goods _goods;
    std::int32_t _expireTimestamp = 0, _shownSeconds = -1;
};

}    // namespace UISystem
