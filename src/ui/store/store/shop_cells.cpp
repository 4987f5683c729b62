/*
 * Builds rows of the store screen: the striped awning, rows of tiles for chests and silver, and a
 * row of cards with a countdown. LayOut creates a fixed set of slots, and Setup later fills them
 * from a list of goods and hides the spare ones, so LayOut has to run first. A press comes back as
 * an id or a button, is matched against the stored goods, and leaves the row as OnBuyBtnClicked
 * with the item itself.
 */
#include "ui/store/store/shop_cells.h"

#include <algorithm>

#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "foundation/util/ui_utils.h"
#include "ui/kit/pieces.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/store/prices.h"

using namespace Kit;

namespace UISystem {

namespace {

// Three tiles fill the row evenly: the last one ends at 36 + 2 * 344 + 320 = 1044, which leaves
// the same margin of 36 on the right.
constexpr float Width = 1080, Margin = 36, TileWidth = 320, TileStep = 344, TitleHeight = 100, RowGap = 28, Foot = 40;
constexpr int InLine = 3;
constexpr Tone ChestTone = MakeTone(0x55299e, 0x37176e, 0x260d4c, 0x1e0f45, 0x1e0f45, Gold.Middle);

Ref<Engine::Label> AddRowTitle(SceneObject& root) {
    const Ref<Engine::Label> title = AddLeftText(root, {40, 14, 500, 72}, "", Letters::Title);
    title->SetSize(54);
    return title;
}

// Gives the first match, or null when no item has the id, so callers test the result before
// raising an event.
Ref<ItemCardData> FindById(const Goods& goods, const Text& id) {
    const auto found = std::ranges::find_if(goods, [&id](const auto& item) { return item->Id() == id; });
    return found == goods.end() ? nullptr : *found;
}

}    // namespace

void ShopHeaderCell::LayOut(SceneObject& root) {
    constexpr float Height = 150, Stripe = 136, Step = 120;
    Rectangle::On(root)->SetSizeDelta({Width, Height});
    // Stripes are 136 wide but only 120 apart, so neighbours overlap by 16. The nine of them run
    // from -8 to 1088 and cover both edges of the row.
    for (int i = 0; i < 9; ++i)
        AddPlate(root, {Step * float(i) - 8, -40, Stripe, 136}, Raised(i % 2 ? Cream : Red, {46, 0, 0, 0, 14, 16}));
    AddRibbon(root, {320, 14, 440, 112}, Orange, "STORE");
}

// ---------------------------------------------------------------- chests and silver

void ShopCell::LayOut(SceneObject& root, int slots, float height, const Tone& tone) {
    // Rounds up, so that a line that is only partly filled still gets its height: 4 slots need 2
    // lines.
    const int lines = (slots + InLine - 1) / InLine;
    // The gap after the last line is taken off again. Six silver tiles of 344 give 100 + 2 * 372 -
    // 28 + 40 = 856.
    Rectangle::On(root)->SetSizeDelta({Width, TitleHeight + float(lines) * (height + RowGap) - RowGap + Foot});
    LblTitle = AddRowTitle(root);
    LblSubtitle = AddLeftText(root, {270, 22, 760, 60}, "", Letters::Text);
    for (int i = 0; i < slots; ++i) {
        const Kit::Box box{Margin + TileStep * float(i % InLine), TitleHeight + float(i / InLine) * (height + RowGap),
                           TileWidth, height};
        const Ref<ShopItemCell> slot = ShopItemCell::Add(root, box, tone, true);
        slot->OnBuyBtnClicked.Attach(Bind<&ShopCell::HandleBuy>(this));
        _slots.push_back(slot);
    }
}
void ShopChestsCell::LayOut(SceneObject& root) { ShopCell::LayOut(root, 3, 428, ChestTone); }
void ShopSilverCell::LayOut(SceneObject& root) { ShopCell::LayOut(root, 6, 344, Lagoon); }

void ShopCell::Setup(std::string_view title, std::string_view subtitle, const Goods& goods) {
    // Kept because a tile reports only an id, and HandleBuy needs the item that belongs to it.
    _goods = goods;
    LblTitle->SetText(UIUtils::GetUpperString(title));
    LblSubtitle->SetText(subtitle);
    // Runs over the slots, not the goods: items beyond the last slot are not shown.
    for (std::size_t i = 0; i < _slots.size(); ++i) {
        _slots[i]->Host().SetActive(i < goods.size());
        if (i < goods.size()) _slots[i]->Setup(LookOf(*goods[i]));
    }
}

void ShopCell::HandleBuy(const Text& id) {
    if (const auto item = FindById(_goods, id)) OnBuyBtnClicked.Raise(item);
}

// ---------------------------------------------------------------- cards

void ShopCardOfferCell::LayOut(SceneObject& root) {
    constexpr float CardHeight = 392, ButtonHeight = 84;
    Rectangle::On(root)->SetSizeDelta({Width, TitleHeight + CardHeight + 24 + ButtonHeight + Foot});
    LblTitle = AddRowTitle(root);
    SceneObject& pill = AddPlate(root, {764, 14, 280, 68}, Pill(68))->Host();
    AddPicture(pill, {8, 6, 56, 56}, "UI/Icons/clock");
    LblSubtitle = AddText(pill, {66, 0, 206, 64}, "", Letters::Label);
    for (int i = 0; i < InLine; ++i) {
        const float left = Margin + TileStep * float(i);
        ShopOfferCard slot;
        slot.Card = ItemCardView::Add(root, {left + 4, TitleHeight, 312, CardHeight});
        slot.Card->OnCellClicked.Attach(Bind<&ShopCardOfferCell::HandleCard>(this));
        slot.BtnBuy =
            AddButton(root, {left + 4, TitleHeight + CardHeight + 24, 312, ButtonHeight}, Gold, "", "UI/Icons/gold");
        // A button knows no item id, so it is attached to its own handler, which finds the item by
        // the button's position.
        slot.BtnBuy->Command().OnClick().Attach(Bind<&ShopCardOfferCell::HandleButton>(this));
        _slots.push_back(slot);
    }
}

void ShopCardOfferCell::Setup(std::string_view title, const Goods& goods, std::int32_t expireTimestamp) {
    _goods = goods;
    _expireTimestamp = expireTimestamp;
    // The remaining time is never below 0, so -1 makes ShowTimeLeft write the label again, even
    // for an offer that has already run out.
    _shownSeconds = -1;
    LblTitle->SetText(UIUtils::GetUpperString(title));
    for (std::size_t i = 0; i < _slots.size(); ++i) {
        const bool isUsed = i < goods.size();
        // Card and button both lie directly on the row, so each has to be hidden by itself.
        _slots[i].Card->Host().SetActive(isUsed);
        _slots[i].BtnBuy->Host().SetActive(isUsed);
        if (!isUsed) continue;
        // Goods in this row must carry ItemBuyData, as price and count are read from it without a
        // test.
        const ItemCardData::BuyData& terms = *goods[i]->ItemBuyData;
        _slots[i].Card->ResetCard();
        _slots[i].Card->Setup(goods[i]);
        ShowPrice(*_slots[i].BtnBuy, terms.CurrencyType, UIUtils::KiloFormatWithoutSpace(terms.Price));
        _slots[i].BtnBuy->SetEnable(terms.Count > 0);
    }
    ShowTimeLeft();
}

void ShopCardOfferCell::Update() { ShowTimeLeft(); }

void ShopCardOfferCell::ShowTimeLeft() {
    const std::int32_t seconds = std::max(0, _expireTimestamp - TimeHelper::UnixNow());
    // exchange stores the new value and returns the old one, so the text is built only when the
    // second changes and not on each Update. 3725 seconds read 01 : 02 : 05.
    if (std::exchange(_shownSeconds, seconds) == seconds) return;
    LblSubtitle->SetText(Format("{0:00} : {1:00} : {2:00}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60));
}

void ShopCardOfferCell::HandleCard(const Text& id) {
    if (const auto item = FindById(_goods, id)) OnBuyBtnClicked.Raise(item);
}
void ShopCardOfferCell::HandleButton(UIButton& button) {
    // The smaller size is the limit because either list may be the longer one: there can be hidden
    // buttons without an item, or items without a button.
    for (std::size_t i = 0; i < std::min(_slots.size(), _goods.size()); ++i)
        if (_slots[i].BtnBuy.Get() == &button) return OnBuyBtnClicked.Raise(_goods[i]);
}

}    // namespace UISystem
