#include "ui/store/store/shop_item_cell.h"

#include <algorithm>

#include "engine/scene/catalogue.h"
#include "engine/ui/layout.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "match_flow/vocabulary.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"
#include "ui/kit/pieces.h"
#include "ui/store/store/prices.h"

using namespace Kit;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

ShopItemLook LookOf(const ItemCardData& item) {
    ShopItemLook look{.Id = item.Id(), .Title = item.Name, .Icon = Engine::Catalogue::Load<Sprite>(item.IconPath)};
    const bool isChest = item.Template.As<ChestTemplate>() || item.Template.As<ChestGroupTemplate>();
    if (isChest && item.AppearanceRoomId > 0)
        look.Subtitle = Format(Game::Vocabulary::CHEST_SUBTITLE_FORMAT, item.AppearanceRoomId);
    if (item.Template.As<SilverPackTemplate>()) look.RewardCurrency = CurrencyType::Silver;
    if (item.Template.As<GoldPackTemplate>()) look.RewardCurrency = CurrencyType::Gold;
    look.ShowCount = !isChest;
    if (!item.ItemBuyData) return look;
    const std::int32_t count = item.ItemBuyData->Count;
    look.Count = isChest ? Format(Game::Vocabulary::CHEST_COUNT_LABEL_FORMAT, count)
                         : UIUtils::KiloFormatWithoutSpace(float(count));
    if (item.ItemBuyData->Price > 0) look.Price = UIUtils::KiloFormatWithoutSpace(item.ItemBuyData->Price);
    look.PriceCurrency = item.ItemBuyData->CurrencyType;
    return look;
}

Ref<ShopItemCell> ShopItemCell::Add(SceneObject& parent, Box box, const Tone& tone, bool hasFoot) {
    constexpr float FootHeight = 84, Inset = 16, LineHeight = 36, CoinSide = 54;
    const Ref<ShopItemCell> cell = AddArea(parent, box, "ShopItem").Add<ShopItemCell>();
    cell->_button = AddShortcut(cell->Host(), {0, 0, box.Width, box.Height}, tone);
    cell->Dress(tone);
    cell->BtnBuy = cell->_button;
    cell->BtnBuy->Command().OnClick().Attach(Bind<&ShopItemCell::HandleClick>(cell));
    SceneObject& face = cell->Face();
    SceneObject& clip = AddRoundClip(face, Box{0, 0, box.Width, box.Height}.Shrunk(5), 27);
    AddGlow(clip, {box.Width * 0.03f, -10, box.Width * 0.94f, box.Width * 0.86f}, Color::White(), 0.4f);

    cell->_foot = {Inset, box.Height - FootHeight - Inset, box.Width - 2 * Inset, FootHeight};
    const float low = hasFoot ? cell->_foot.Top : box.Height - Inset;
    const float scale = std::clamp(box.Width / 320, 0.5f, 1.0f);    // of the money's letters
    const float lines = low - 2 * LineHeight - 10, side = std::min(box.Width * 0.62f, lines - 14);
    cell->ImgIcon = AddPicture(face, {(box.Width - side) / 2, 12, side, side}, "UI/Icons/chest");
    cell->LblTitle = AddText(face, {6, lines, box.Width - 12, LineHeight}, "", Letters::Tiny);
    cell->LblSubtitle = AddText(face, {6, lines + LineHeight, box.Width - 12, LineHeight}, "", Letters::Tiny);
    cell->LblSubtitle->SetTint(WarmLetters);

    SceneObject& row = AddArea(face, {10, lines + 4, box.Width - 20, 60}, "Money");
    const Ref<Engine::Stack> stack = row.Add<Engine::Stack>();
    stack->Along = Engine::Stack::Axis::Row;
    stack->Spacing = 10 * scale;
    stack->StretchesAcross = false;
    cell->ImgCoin = AddPicture(row, {0, 0, CoinSide, CoinSide}, "UI/Icons/silver");
    cell->ImgCoin->Host().Add<Engine::LayoutElement>()->Wanted = {CoinSide * scale, CoinSide * scale};
    cell->LblCount = AddText(row, {0, 0, 150, 60}, "", Letters::Head);
    cell->LblCount->SetSize(42 * scale);
    cell->LblCount->SetLeastSize(20 * scale);
    if (!hasFoot) return cell;

    cell->_price = AddPlate(face, cell->_foot, Raised(Gold, SmallButtonRelief));
    SceneObject& price = cell->_price->Host();
    const Ref<Engine::Stack> priceRow = price.Add<Engine::Stack>();
    priceRow->Along = Engine::Stack::Axis::Row;
    priceRow->Spacing = 8;
    priceRow->StretchesAcross = false;
    cell->_imgPriceCoin = AddPicture(price, {0, 0, 46, 46}, "UI/Icons/gold");
    cell->_imgPriceCoin->Host().Add<Engine::LayoutElement>()->Wanted = {46, 46};
    cell->_lblPrice = AddText(price, {0, 0, 120, FootHeight - 6}, "", Letters::Label, Gold);
    return cell;
}

void ShopItemCell::Setup(const ShopItemLook& look) {
    _itemId = look.Id;
    ImgIcon->SetSource(look.Icon);
    ImgIcon->Host().SetActive(bool(look.Icon));
    ShowMoney(look);
    if (!_price) return;
    _price->Host().SetActive(!look.Price.empty());
    _lblPrice->SetText(look.Price);
    const std::string_view coin = CoinOf(look.PriceCurrency);
    _imgPriceCoin->Host().SetActive(!coin.empty());
    if (!coin.empty()) _imgPriceCoin->SetSource(PictureAt(coin));
}

/// Money says its amount where other things say their name.
void ShopItemCell::ShowMoney(const ShopItemLook& look) {
    const std::string_view coin = CoinOf(look.RewardCurrency);
    const bool isMoney = !coin.empty();
    LblTitle->SetText(UIUtils::GetStringWithUpperLetter(look.Title));
    LblTitle->Host().SetActive(!isMoney);
    LblSubtitle->SetText(look.Subtitle);
    LblSubtitle->Host().SetActive(!isMoney && !look.Subtitle.IsBlank());
    LblCount->SetText(look.Count);
    LblCount->Host().SetActive(isMoney);
    ImgCoin->Host().SetActive(isMoney);
    if (isMoney) ImgCoin->SetSource(PictureAt(coin));
}

}    // namespace UISystem
