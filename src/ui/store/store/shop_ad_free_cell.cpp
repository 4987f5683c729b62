#include "ui/store/store/shop_ad_free_cell.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "foundation/util/ui_utils.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr Vector2 TileSize{320, 392};
constexpr Tone Waiting = MakeTone(0x7b7593, 0x575070, 0x332c4d, 0x1e1835, 0x1e1835, Color::FromHex(0x8a83a8));
}    // namespace

Ref<ShopAdCard> ShopAdCard::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "AdCard");
    const Ref<ShopAdCard> card = object.Add<ShopAdCard>();
    card->_item = ShopItemCell::Add(object, {0, 0, box.Width, box.Height}, Lagoon, true);
    card->_item->OnBuyBtnClicked.Attach(Bind<&ShopAdCard::HandleClick>(card));
    const Box foot = card->_item->Foot();
    card->_button = AddPlate(card->_item->Face(), foot, {});
    SceneObject& button = card->_button->Host();
    card->_sign = AddPicture(button, {36, 12, 70, 54}, "UI/Ads/PTN_ad");
    card->_words = AddLeftText(button, {114, 0, foot.Width - 122, foot.Height - 6}, "", Letters::Label);
    card->_badge = &AddDot(object, {box.Width - 6, 6});
    return card;
}

void ShopAdCard::Setup(const ShopAdCardData& free) {
    _placement = free.Placement;
    _isAvailable = free.IsAvailable;
    const bool isWaiting = !free.IsAvailable && free.SecondsToWait > 0;
    _readyAt = isWaiting ? TimeHelper::UnixNow() + std::int32_t(free.SecondsToWait) : 0;
    _shownSeconds = -1;
    ShopItemLook look = LookOf(*free.Item);
    look.Price.clear();    // its place is taken by the button
    _item->Setup(look);
    _item->Dress(free.IsAvailable ? Lagoon : Waiting);
    _item->ImgIcon->SetGrey(free.IsAvailable ? 0 : 1);
    _button->SetStyle(Raised(free.IsAvailable ? Violet : Grey, SmallButtonRelief));
    _sign->SetSource(PictureAt(isWaiting ? "UI/Icons/clock" : "UI/Ads/PTN_ad"));
    _badge->SetActive(free.IsAvailable && look.RewardCurrency == CurrencyType::None);
    _words->SetText("WATCH");
    ShowTimeLeft();
}

void ShopAdCard::Update() { ShowTimeLeft(); }

void ShopAdCard::ShowTimeLeft() {
    if (_readyAt == 0) return;
    constexpr std::int32_t SecondsToNextTry = 5;    // the server's clock may be a little behind
    const std::int32_t now = TimeHelper::UnixNow(), seconds = std::max(0, _readyAt - now), minutes = seconds / 60;
    if (seconds == 0 && now >= _nextTry) {
        _nextTry = now + SecondsToNextTry;
        OnCooldownEnded.Raise(_placement);
    }
    if (std::exchange(_shownSeconds, seconds) == seconds) return;
    _words->SetText(minutes / 60 % 24 >= 1
                        ? Format(Game::Vocabulary::TIMER_HOURS_MINUTES_FORMAT, minutes / 60 % 24, minutes % 60)
                        : Format(Game::Vocabulary::TIMER_MINUTES_SECONDS_FORMAT, minutes % 60, seconds % 60));
}

void ShopAdCard::HandleClick(const Text&) {
    if (_isAvailable) OnClick.Raise(_placement);
}

void ShopAdFreeCell::LayOut(SceneObject& root) {
    constexpr float TitleHeight = 100, Step = 344, Foot = 40;
    constexpr int Cards = 3;
    Rectangle::On(root)->SetSizeDelta({1080, TitleHeight + TileSize.Y + Foot});
    LblTitle = AddLeftText(root, {40, 14, 700, 72}, "", Letters::Title);
    LblTitle->SetSize(54);
    for (int i = 0; i < Cards; ++i) {
        const Ref<ShopAdCard> card = ShopAdCard::Add(root, {36 + Step * float(i), TitleHeight, TileSize.X, TileSize.Y});
        card->OnClick.Attach(Bind<&ShopAdFreeCell::HandleClick>(this));
        card->OnCooldownEnded.Attach(Bind<&ShopAdFreeCell::HandleCooldown>(this));
        _cards.push_back(card);
    }
}

void ShopAdFreeCell::Setup(std::string_view title, const std::vector<ShopAdCardData>& items) {
    LblTitle->SetText(UIUtils::GetUpperString(title));
    for (std::size_t i = 0; i < _cards.size(); ++i) {
        _cards[i]->Host().SetActive(i < items.size());
        if (i < items.size()) _cards[i]->Setup(items[i]);
    }
}

}    // namespace UISystem
