#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"
#include "ui/kit/sheet.h"
#include "ui/store/arsenal/item_card_data.h"

namespace UISystem {

/// What a tile of the store says.
struct ShopItemLook {
    Text Id = "";
    Text Title = "", Subtitle = "";
    Ref<Sprite> Icon;
    std::string Count;
    std::string Price;    // empty: without a price
    CurrencyType PriceCurrency = CurrencyType::None;
    CurrencyType RewardCurrency = CurrencyType::None;    // money: its coin and amount instead of a title
};
/// A chest, a pack of money or of cards. The room is shown below a chest, when it is above 0.
ShopItemLook LookOf(const ItemCardData& item);

/// A chest or a sum of money on a tile. The whole tile is the button.
class ShopItemCell : public UIScrollViewCell {
public:
    ELEMENTS((BtnBuy, UIButton), (LblTitle, Engine::Label), (LblSubtitle, Engine::Label), (LblCount, Engine::Label),
             (ImgIcon, Engine::Image), (ImgCoin, Engine::Image))

    /// With a place for a button at its foot, or without.
    static Ref<ShopItemCell> Add(SceneObject& parent, Kit::Box box, const Kit::Tone& tone, bool hasFoot);
    /// Picture only.
    static Ref<ShopItemCell> AddSmall(SceneObject& parent, Kit::Box box);

    Event<const Text&> OnBuyBtnClicked;    // the item's id

    void Setup(const ShopItemLook& look);
    void Dress(const Kit::Tone& tone);
    const Text& ItemId() const { return _itemId; }
    SceneObject& Face() const { return _button->Face->Host(); }
    Kit::Box Foot() const { return _foot; }    // on the face

private:
    static Ref<ShopItemCell> AddFace(SceneObject& parent, Kit::Box box, const Kit::Tone& tone, bool isPrize);
    void AddWords(Kit::Box box, float low, float scale);
    void AddPrice();
    void ShowMoney(const ShopItemLook& look);
    bool IsLarge() const;
    void HandleClick(UIButton&) { OnBuyBtnClicked.Raise(_itemId); }

    Handle<Kit::FaceButton> _button;
    Handle<Engine::Plate> _price;
    Handle<Engine::Label> _lblPrice;
    Handle<Engine::Image> _imgPriceCoin;
    Kit::Box _foot;
    Text _itemId;
};

}    // namespace UISystem
