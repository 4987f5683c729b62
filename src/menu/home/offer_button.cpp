/*
 * Runs the special offer button: its picture, discount and countdown, and the window it opens.
 * Setup() has to come first, since the other methods use the services and the window it stores.
 * UpdateBtnVisual() reads the active offer and sets the expiry that Update() counts down to; once
 * the time is up, Update() asks the server for fresh offers. A tap and the page's own request
 * share one window, and its hiding runs the stored close callback.
 */
#include "menu/home/offer_button.h"

#include "engine/core/log.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "foundation/util/time_helper.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/economy/special_offer_messages.h"
#include "model/economy/special_offers.h"
#include "model/entities/offers.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/frame/countdown.h"
#include "ui/store/store/special_offers.h"

using namespace Kit;
using namespace Shared::Messages::SpecialOffer::Config;

namespace UISystem {

namespace {

// Group types without a case of their own get the mega picture, the same one that Add() puts on a
// new button.
const char* PictureOf(SpecialOfferGroupType type) {
    switch (type) {
        case SpecialOfferGroupType::StartOffer:
            return "Items/SpecialOffers/MM/PIC_offer_MM_starter";
        case SpecialOfferGroupType::NewRoomUnlocked:
            return "Items/SpecialOffers/MM/PIC_offer_MM_room";
        case SpecialOfferGroupType::FameLevelUp:
            return "Items/SpecialOffers/MM/PIC_offer_MM_level";
        case SpecialOfferGroupType::NewSeasonStart:
            return "";
        default:
            return "Items/SpecialOffers/MM/PIC_offer_MM_mega";
    }
}

// Gives null when the config is not there; UpdateBtnVisual() logs that and stops.
Ref<SpecialOfferGroupTemplate> GroupOf(const Text& id) {
    const auto config = Client::ConfigLocator::GetTypedConfig<SpecialOfferGroupConfig>();
    return config ? config->Get(id) : nullptr;
}

}    // namespace

Ref<SpecialOfferMMBtn> SpecialOfferMMBtn::Add(SceneObject& parent, Box box) {
    const Ref<FaceButton> button = AddShortcut(parent, box, Orange);
    // The component lives on the button's own scene object, while the picture and the labels are
    // placed on the button's face.
    const Ref<SpecialOfferMMBtn> offer = button->Host().Add<SpecialOfferMMBtn>();
    SceneObject& face = button->Face->Host();
    offer->_button = button;
    offer->_picture = AddPicture(face, {-18, -8, 204, 136}, "Items/SpecialOffers/MM/PIC_offer_MM_mega");
    offer->_lblDiscount = AddText(face, {-20, 118, 208, 44}, "", Letters::Label, Orange);
    offer->_lblDiscount->SetTint(WarmLetters);
    offer->_lblTimer = AddTimer(face, {84, 196}, false);
    return offer;
}

// Makes a new window and adds listeners, so call Unsetup() before setting up again to end the old
// ones.
void SpecialOfferMMBtn::Setup(const Ref<Client::Services>& services) {
    _services = services;
    _window = Make<SpecialOfferController>(services);
    _subscriptions.Listen(_button->Command().OnClick(), Bind<&SpecialOfferMMBtn::HandleClick>(this));
    _subscriptions.Listen(_window->OnWindowHide(), Bind<&SpecialOfferMMBtn::HandleWindowHide>(this));
}

// Drops the close callback without calling it, and an expiry of 0 makes Update() return at once.
// The services and the window are kept.
void SpecialOfferMMBtn::Unsetup() {
    _subscriptions.End();
    _onClose = {};
    _expires = 0;
}

void SpecialOfferMMBtn::UpdateBtnVisual() {
    const auto& data = _services->Player->SpecialOffersData;
    if (!data.SpecialOffers || data.SpecialOffers->Running.IsBlank()) return LogError("offers", "OFFER LIST EMPTY");
    const Text id = data.GetActiveOfferId();
    const auto offer = data.SpecialOffers->GetRunningOffer(id);
    if (!offer) return LogError("offers", "Running offer do not exist ", id);
    // Set before the group and tier are looked up, so the countdown runs even when their config is
    // not found. In that case the old picture and discount stay.
    _expires = offer->ExpireTimestamp;
    // No running offer has -1 seconds left, so the next Update() writes the label even if the new
    // offer has as many seconds left as the old one.
    _shownSeconds = -1;
    const auto group = GroupOf(offer->Id);
    if (!group) return LogError("offers", "groupConfig offer do not exist ", id);
    const std::int32_t tier = data.GetPlayerTierForGroup(id);
    const auto terms = group->GetTierConfig(tier);
    if (!terms) return LogError("offers", "tierConfig offer do not exist ", tier);
    _picture->SetSource(PictureAt(PictureOf(group->Type)));
    _lblDiscount->SetText(Format("{0}% OFF", terms->DiscountPercent));
}

void SpecialOfferMMBtn::Update() {
    constexpr std::int32_t SecondsToNextTry = 5;    // the server's clock may be a little behind
    if (_expires == 0) return;
    const std::int32_t now = TimeHelper::UnixNow();
    // Widened before subtracting, so the difference cannot overflow 32 bits.
    const std::int64_t left = std::int64_t(_expires) - now;
    // Goes on just when the number of seconds has changed, so the label is not rebuilt on calls
    // within the same second.
    if (std::exchange(_shownSeconds, left) == left) return;
    _lblTimer->SetText(CountdownText(std::max<std::int64_t>(left, 0)));
    if (left > 0 || now < _nextTry) return;
    // With an expiry of 1000, a request goes out at 1000 and the next one at 1005, while the label
    // stays at zero. This repeats until UpdateBtnVisual() sets a later expiry or Unsetup() clears
    // it. The wait is set even when there is no network object.
    _nextTry = now + SecondsToNextTry;
    if (_services->Network) _services->Network->Send(Make<Shared::Messages::Inventory::UpdateSpecialOffersRequest>());
}

void SpecialOfferMMBtn::HandleClick(UIButton&) {
    const auto& data = _services->Player->SpecialOffersData;
    const Text id = data.GetActiveOfferId();
    Track(*_services, "special_offer_mm_button",
          {{"special_offer_id", id}, {"special_offer_tier_id", data.GetPlayerTierForGroup(id)}});
    ShowOfferWindow("mm");
}

// The source tells a tap ("mm") from a window that opens by itself ("face").
void SpecialOfferMMBtn::ShowOfferWindow(const char* source) {
    const auto& data = _services->Player->SpecialOffersData;
    const Text id = data.GetActiveOfferId();
    const auto offer = data.SpecialOffers ? data.SpecialOffers->GetRunningOffer(id) : nullptr;
    // No window will open and hide in this case, so the hide handler is called directly to let a
    // waiting caller go on.
    if (!offer) return HandleWindowHide(nullptr);    // it has just ended
    _window->SetShowSource(source);
    _window->SetupData(offer, GroupOf(id), data.GetPlayerTierForGroup(id));
    WindowsPool::Instance().ShowWindow(_window, WindowLayer::High);
}

// Needs a one-time offer to be present, which TryShowOfferWindow() checks before calling. The tier
// comes with the offer itself and falls back to 0 if none is suggested.
void SpecialOfferMMBtn::ShowOneTimeOfferWindow() {
    const auto& once = _services->Player->OneTimeOfferData.Offer;
    _window->SetShowSource("face");
    _window->SetupData(once->OfferEntity, GroupOf(once->OfferEntity->Id), once->SuggestedTier.value_or(0));
    WindowsPool::Instance().ShowWindow(_window, WindowLayer::High);
}

// The one-time offer goes first; the offer on the button is opened just when there is none.
void SpecialOfferMMBtn::TryShowOfferWindow(const Callback<>& onClose) {
    const auto& player = *_services->Player;
    if (const auto& once = player.OneTimeOfferData.Offer) {
        _onClose = onClose;
        CountFaceShow(once->OfferEntity->Id, once->SuggestedTier.value_or(0));
        ShowOneTimeOfferWindow();
    } else if (player.SpecialOffersData.SpecialOffers) {
        // Stored before ShowOfferWindow(), which may call the hide handler at once if the offer
        // has ended.
        _onClose = onClose;
        const Text id = player.SpecialOffersData.GetActiveOfferId();
        CountFaceShow(id, player.SpecialOffersData.GetPlayerTierForGroup(id));
        ShowOfferWindow("face");
    }
}

// Raises two stored counters, one for this offer and one for all offers, and reports both with
// this showing included. If this offer was shown once before and others three times, the report
// says 2 and 5. Taps on the button are tracked separately and are not counted here.
void SpecialOfferMMBtn::CountFaceShow(const Text& offerId, std::int32_t tier) {
    const auto countUp = [](std::string_view key) {
        const std::int32_t count = PlayerStorage::GetInt(key) + 1;
        PlayerStorage::SetInt(key, count);
        return count;
    };
    const std::int32_t count = countUp(Format(Game::Vocabulary::SPECIAL_OFFER_SHOW_COUNT_FORMAT, offerId));
    const std::int32_t total = countUp(Game::Vocabulary::SPECIAL_OFFER_TOTAL_SHOW_COUNT);
    Track(*_services, "special_offer_face_show",
          {{"special_offer_id", offerId},
           {"special_offer_tier_id", tier},
           {"special_offer_face_show_count", count},
           {"special_offer_face_show_count_lt", total}});
}

// The field is emptied before the call, so the callback runs once, and one stored during the call
// is kept for the next hide.
void SpecialOfferMMBtn::HandleWindowHide(const Ref<BaseController>&) { std::exchange(_onClose, {})(); }

}    // namespace UISystem
