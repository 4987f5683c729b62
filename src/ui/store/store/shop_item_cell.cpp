/*
 * Turns an item into the words and pictures of a store tile, and builds the tile that shows them.
 * LookOf gathers plain display values, which Setup puts on the tile and may replace later with
 * those of another item. Add and AddSmall share the same steps: AddFace makes the button and its
 * backdrop, AddWords the picture and the text, and only a tile with a foot gets a price plate. A
 * press raises the id that the last Setup stored.
 */
#include "ui/store/store/shop_item_cell.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/layout.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"
#include "ui/kit/pieces.h"
#include "ui/store/store/prices.h"

using namespace Kit;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

ShopItemLook LookOf(const ItemCardData& item) {
    ShopItemLook look{.Id = item.Id(), .Title = item.Name, .Icon = Engine::Catalogue::Load<Sprite>(item.IconPath)};
    // Both kinds of chest count here; the answer decides on the room line and on the wording of
    // the count.
    const bool isChest = item.Template.As<ChestTemplate>() || item.Template.As<ChestGroupTemplate>();
    if (isChest && item.AppearanceRoomId > 0)
        look.Subtitle = Format(Game::Vocabulary::CHEST_SUBTITLE_FORMAT, item.AppearanceRoomId);
    // Set before the return below, so a pack of money without purchase data is still shown as
    // money.
    if (item.Template.As<SilverPackTemplate>()) look.RewardCurrency = CurrencyType::Silver;
    if (item.Template.As<GoldPackTemplate>()) look.RewardCurrency = CurrencyType::Gold;
    // Without purchase data there is neither count nor price, and both texts stay empty.
    if (!item.ItemBuyData) return look;
    const std::int32_t count = item.ItemBuyData->Count;
    look.Count = isChest ? Format(Game::Vocabulary::CHEST_COUNT_LABEL_FORMAT, count)
                         : UIUtils::KiloFormatWithoutSpace(float(count));
    // A price of 0 leaves the text empty, which Setup takes as the sign to hide the price plate.
    if (item.ItemBuyData->Price > 0) look.Price = UIUtils::KiloFormatWithoutSpace(item.ItemBuyData->Price);
    look.PriceCurrency = item.ItemBuyData->CurrencyType;
    return look;
}

// Measured from the current width on each call, so the tile must have its size first. The 320 wide
// tiles of the store's rows are not large.
bool ShopItemCell::IsLarge() const { return Rectangle::On(Host())->Width() > 480; }

void ShopItemCell::Dress(const Tone& tone) {
    _button->Dress(tone, IsLarge() ? LargeCardRelief : CardRelief);
    // AddFace dresses the tile before AddWords has made the title, hence the test for it.
    if (IsLarge() && LblTitle) LblTitle->SetOutlineColor(tone.Outline);
}

Ref<ShopItemCell> ShopItemCell::AddFace(SceneObject& parent, Box box, const Tone& tone, bool isPrize) {
    const Ref<ShopItemCell> cell = AddArea(parent, box, "ShopItem").Add<ShopItemCell>();
    // Stored before anything else, since Dress and Face() both go through this button.
    cell->_button = AddShortcut(cell->Host(), {0, 0, box.Width, box.Height}, tone);
    cell->Dress(tone);
    cell->BtnBuy = cell->_button;
    cell->BtnBuy->Command().OnClick().Attach(Bind<&ShopItemCell::HandleClick>(cell));
    // Glow and rays reach past the tile, and the clip cuts them off inside the rim. Its rounding
    // is smaller by the same 5 as its inset, so the corners follow those of the face.
    SceneObject& clip = AddRoundClip(cell->Face(), Box{0, 0, box.Width, box.Height}.Shrunk(5),
                                     (cell->IsLarge() ? LargeCardRelief : CardRelief).Rounding - 5);
    AddGlow(clip, {box.Width * 0.03f, -10, box.Width * 0.94f, box.Width * 0.86f}, Color::White(), 0.4f);
    const float reach = box.Height;
    if (isPrize)
        AddRays(clip, {box.Width / 2 - reach, box.Height * 0.4f - reach, 2 * reach, 2 * reach}, Cream.Middle, 0.4f);
    return cell;
}

Ref<ShopItemCell> ShopItemCell::Add(SceneObject& parent, Box box, const Tone& tone, bool hasFoot) {
    constexpr float FootHeight = 84, Inset = 16, Drawn = 320;
    const Ref<ShopItemCell> cell = AddFace(parent, box, tone, !hasFoot);
    cell->_foot = {Inset, box.Height - FootHeight - Inset, box.Width - 2 * Inset, FootHeight};
    // The lower limit for picture and words: the top of the foot, or the inset from the bottom
    // edge. A tile 428 high with a foot has it at 428 - 84 - 16 = 328.
    const float low = hasFoot ? cell->_foot.Top : box.Height - Inset;
    // Text keeps its drawn size at a width of 320 and shrinks to no less than half. With a foot it
    // does not grow beyond that; without one it grows up to 2.2 times, reached at 704.
    cell->AddWords(box, low, std::clamp(box.Width / Drawn, 0.5f, hasFoot ? 1.0f : 2.2f));
    if (hasFoot) cell->AddPrice();
    return cell;
}

Ref<ShopItemCell> ShopItemCell::AddSmall(SceneObject& parent, Box box) {
    const Ref<ShopItemCell> cell = AddFace(parent, box, Gold, false);
    cell->AddWords(box, box.Height, 0.5f);
    // Hides the area around the labels and not the labels themselves, because ShowMoney switches
    // those on again at each Setup. The labels must still exist, as ShowMoney writes to them
    // without a test.
    for (const auto& words : {cell->LblTitle, cell->LblSubtitle}) words->Host().Parent()->SetActive(false);
    // Leaves 12 free on either side of the picture.
    const float side = box.Width - 24;
    cell->ImgIcon->Area().SetAnchoredPosition({12, -6});
    cell->ImgIcon->Area().SetSizeDelta({side, side});
    return cell;
}

/// The picture, and below it two lines or a sum.
void ShopItemCell::AddWords(Box box, float low, float scale) {
    constexpr float CoinSide = 54;
    // Here lines is the top of the two text lines, and the picture takes what is left above. With
    // low = 328 and scale 1 it is 328 - 72 - 10 = 246, so on a 320 wide tile the side is
    // min(211.2, 232) = 211.2 and the top 17.4. On a tile 344 high low is 244, lines is 162, the
    // side falls to 148 and the top is held at 12.
    const float line = 36 * std::max(1.0f, scale), lines = low - 2 * line - 10;
    const float side = std::min(box.Width * 0.66f, lines - 14), top = std::max(12.0f, (lines - side) / 2);
    ImgIcon = AddPicture(Face(), {(box.Width - side) / 2, top, side, side}, "UI/Icons/chest");
    SceneObject& words = AddArea(Face(), {0, lines, box.Width, 2 * line}, "Words");
    // A large tile carries its title across the top of the face, outside the words area below the
    // picture.
    LblTitle = IsLarge() ? AddText(Face(), {30, 30, box.Width - 60, 100}, "", Letters::Title)
                         : AddText(words, {6, 0, box.Width - 12, line}, "", Letters::Tiny);
    LblTitle->SetSize(IsLarge() ? 80 : 27 * std::max(1.0f, scale));
    LblSubtitle = AddText(words, {6, line, box.Width - 12, line}, "", Letters::Tiny);
    LblSubtitle->SetSize(27 * std::max(1.0f, scale));
    LblSubtitle->SetTint(WarmLetters);

    const bool isPrize = _foot.Width == 0;    // without a price the sum is what counts
    const float sum = isPrize ? 1.5f * scale : scale;
    SceneObject& row = AddArea(words, {10, isPrize ? -line / 2 : 4, box.Width - 20, line * 1.66f}, "Money");
    // Coin and amount are both created at 0, 0 and rely on this stack to set them side by side.
    const Ref<Engine::Stack> stack = row.Add<Engine::Stack>();
    stack->Along = Engine::Stack::Axis::Row;
    stack->Spacing = 10 * sum;
    stack->StretchesAcross = false;
    ImgCoin = AddPicture(row, {0, 0, CoinSide, CoinSide}, "UI/Icons/silver");
    ImgCoin->Host().Add<Engine::LayoutElement>()->Wanted = {CoinSide * sum, CoinSide * sum};
    LblCount = AddText(row, {0, 0, 150 * std::max(1.0f, sum), line * 1.66f}, "", Letters::Head);
    LblCount->SetSize(42 * sum);
    LblCount->SetLeastSize(20 * scale);
}

// Needs _foot, which Add fills in beforehand. No click handler is attached here, as the plate only
// shows the price.
void ShopItemCell::AddPrice() {
    _price = AddPlate(Face(), _foot, Raised(Gold, SmallButtonRelief));
    SceneObject& price = _price->Host();
    const Ref<Engine::Stack> row = price.Add<Engine::Stack>();
    row->Along = Engine::Stack::Axis::Row;
    row->Spacing = 8;
    row->StretchesAcross = false;
    _imgPriceCoin = AddPicture(price, {0, 0, 46, 46}, "UI/Icons/gold");
    _imgPriceCoin->Host().Add<Engine::LayoutElement>()->Wanted = {46, 46};
    _lblPrice = AddText(price, {0, 0, 120, _foot.Height - 6}, "", Letters::Label, Gold);
}

void ShopItemCell::Setup(const ShopItemLook& look) {
    _itemId = look.Id;
    ImgIcon->SetSource(look.Icon);
    ImgIcon->Host().SetActive(bool(look.Icon));
    ShowMoney(look);
    // A tile built without a foot has none of the price parts, so their handles must not be used.
    if (!_price) return;
    _price->Host().SetActive(!look.Price.empty());
    _lblPrice->SetText(look.Price);
    const std::string_view coin = CoinOf(look.PriceCurrency);
    // A currency without a coin picture still shows its number; only the coin is hidden.
    _imgPriceCoin->Host().SetActive(!coin.empty());
    if (!coin.empty()) _imgPriceCoin->SetSource(PictureAt(coin));
}

/// Money says its amount where other things say their name.
void ShopItemCell::ShowMoney(const ShopItemLook& look) {
    const std::string_view coin = CoinOf(look.RewardCurrency);
    // What counts is whether the reward has a coin picture, so a look without a reward currency
    // shows its name. Both cases set each part on or off, which clears what an earlier item left
    // visible.
    const bool isMoney = !coin.empty();
    LblTitle->SetText(UIUtils::GetStringWithUpperLetter(look.Title));
    // Only a large tile has room for the title and the amount together.
    LblTitle->Host().SetActive(!isMoney || IsLarge());
    LblSubtitle->SetText(look.Subtitle);
    LblSubtitle->Host().SetActive(!isMoney && !look.Subtitle.IsBlank());
    LblCount->SetText(look.Count);
    LblCount->Host().SetActive(isMoney);
    ImgCoin->Host().SetActive(isMoney);
    if (isMoney) ImgCoin->SetSource(PictureAt(coin));
}

}    // namespace UISystem
