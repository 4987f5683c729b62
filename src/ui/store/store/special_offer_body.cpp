/*
 * Fills the view of one offer tier: the featured card or picture, title, discount, countdown and
 * contents. Add creates the parts at the places it is given, and UpdateVisual then looks up the
 * tier, its rewards and its look and hands them to those parts. Update keeps the countdown running
 * and raises OnTimerEnded when it reaches zero. The background is made separately and is optional,
 * so it is tested before each use.
 */
#include "ui/store/store/special_offer_body.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/rich_text.h"
#include "foundation/config/project_configuration.h"
#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "gameplay/scene/view_helpers.h"
#include "model/economy/special_offers.h"
#include "model/entities/item_templates.h"
#include "model/entities/offers.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "network/data/special_offer_datas.h"
#include "ui/kit/pieces.h"
#include "ui/store/arsenal/item_card.h"

using namespace Kit;
using Shared::Messages::Entities::Templates::ItemsGeneration;
using Shared::Messages::SpecialOffer::Config::SpecialOfferGroupType;
using Shared::Messages::SpecialOffer::Config::SpecialOfferTiersConfig;

namespace UISystem {

namespace {

// Null means that the type has no title here, so the caller must test it before setting the text.
const char* TitleOf(SpecialOfferGroupType type) {
    switch (type) {
        case SpecialOfferGroupType::StartOffer:
            return "Welcome Offer";
        case SpecialOfferGroupType::NewRoomUnlocked:
            return "YOUR OFFER\nFOR THE NEW TOUR";
        case SpecialOfferGroupType::FameLevelUp:
            return "YOUR OFFER\nFOR THE NEW LEVEL";
        case SpecialOfferGroupType::NewSeasonStart:
            return "New Season\nSpecial Offer";
        case SpecialOfferGroupType::MegaDeal:
            return "MEGA Offer";
        case SpecialOfferGroupType::OneTimeOffer:
            return "One-time offer";
        default:
            return nullptr;
    }
}

// For these types the first item is shown large, however the bundle was generated.
bool FeaturesItsBest(SpecialOfferGroupType type) {
    using enum SpecialOfferGroupType;
    return type == StartOffer || type == NewRoomUnlocked || type == FameLevelUp || type == MegaDeal;
}

}    // namespace

Ref<OfferBackground> OfferBackground::Add(SceneObject& parent, Box box) {
    constexpr float Tile = 256, Strength = 0.16f;
    SceneObject& object = AddArea(parent, box, "Background");
    const Ref<OfferBackground> background = object.Add<OfferBackground>();
    // The colour sits on the object itself and the tiles are its children, so one tint lies behind
    // the whole pattern.
    background->_color = object.Add<Image>();
    object.Add<LightMoving>();
    // Tiles are added until the box is covered, and the last ones may stand over. A box of 1008 by
    // 640 takes 4 columns and 3 rows, which reach 1024 by 768, so the parent has to clip them.
    for (float top = 0; top < box.Height; top += Tile) {
        for (float left = 0; left < box.Width; left += Tile) {
            const Ref<Image> tile = AddPicture(object, {left, top, Tile, Tile}, "UI/Offers/PIC_pattern_pins");
            tile->SetAlpha(Strength);
            background->_pattern.push_back(tile);
        }
    }
    return background;
}
void OfferBackground::Show(Color color, const Ref<Sprite>& pattern) {
    _color->SetTint(color);
    for (const auto& tile : _pattern) {
        tile->SetSource(pattern);
        // Without a pattern the tiles are hidden and the plain colour remains.
        tile->Host().SetActive(bool(pattern));
    }
}

Ref<SpecialOfferBody> SpecialOfferBody::Add(SceneObject& parent, const Places& places) {
    SceneObject& object = AddLayer(parent, "Offer");
    const Ref<SpecialOfferBody> body = object.Add<SpecialOfferBody>();
    body->_header = AddPicture(object, places.Header, "UI/Icons/chest");
    body->_offerERCard = SpecialOfferERCard::Add(object, places.Item);
    body->LblTitle = AddText(object, places.Title, "", Letters::Title, Orange);
    body->LblDiscount = AddText(object, places.Discount, "", Letters::Huge);
    body->LblDiscount->SetSize(places.DiscountSize);
    body->LblDiscount->SetTint(WarmLetters);
    const Ref<Engine::Plate> pill = AddPlate(object, places.Timer, Pill(places.Timer.Height));
    body->ObjTimerPanel = &pill->Host();
    // Leaves 6 above and below the clock. In a pill of 440 by 72 the clock is 60 wide, and the
    // label starts at 72 and is 350 wide.
    const float clock = places.Timer.Height - 12;
    AddPicture(pill->Host(), {8, 6, clock, clock}, "UI/Icons/clock");
    body->LblTimer = AddText(pill->Host(), {clock + 12, 0, places.Timer.Width - clock - 30, places.Timer.Height - 4},
                             "", Letters::Head);
    body->Cards = ChestOpenCards::Add(object, places.Cards);
    return body;
}

void SpecialOfferBody::UpdateVisual(const Ref<Client::Services>& services, const OfferData& shown) {
    // Tested before anything is changed, so in this case the view keeps what it showed.
    if (!Client::ConfigLocator::GetTypedConfig<SpecialOfferTiersConfig>())
        return LogError("offers", Format("Special Offer window: Couldn't find CONFIG {0} tier {1} config",
                                         shown.Group->Id, shown.Tier));
    const bool isTimed = shown.Group->Type != SpecialOfferGroupType::OneTimeOffer;
    // An expiry of 0 stands for an offer without an end, and ShowTimeLeft then does nothing.
    _expireTimestamp = isTimed ? shown.Offer->ExpireTimestamp : 0;
    // No real remaining time is -1, so the label is written afresh even if the new offer has the
    // same seconds left as the last one.
    _shownSeconds = -1;
    ObjTimerPanel->SetActive(isTimed);
    // For an offer that has already run out this raises OnTimerEnded at once, before the rest of
    // the view is filled. Listeners must expect the event from within UpdateVisual.
    ShowTimeLeft();
    const auto tier = shown.Group->GetTierConfig(shown.Tier);
    const auto* bundle = shown.Offer->Rewards.Find(shown.Tier);
    // The rewards may lack this tier, or hold an empty reference for it, so both the pointer and
    // what it points to are tested.
    if (!tier || !bundle || !*bundle)
        return LogError("offers", Format("Special Offer window: Couldn't find offer {0} tier {1} config",
                                         shown.Group->Id, shown.Tier));

    Map<Text, std::uint32_t> items = Map<Text, std::uint32_t>::Empty();
    for (const auto& item : (*bundle)->Items.OrEmpty()) items.Set(item->EntityId, item->Count);
    Cards->Setup(services, ThingsIn(*services, items, {}, (*bundle)->Silver, (*bundle)->Gold), true);
    LblDiscount->SetText(Format("{0}% OFF", tier->DiscountPercent));
    if (const char* title = TitleOf(shown.Group->Type)) LblTitle->SetText(title);

    // Has to come before the look is fetched, because its result takes part in choosing which one.
    const bool isFeatured = ShowFeatured(*services, shown, **bundle);
    const Text& ownLook = (*bundle)->ERImproverVisual;
    // The bundle's own look is used only together with a featured card. If there is no card, or
    // the bundle names no look, the group's look is taken.
    const auto look = services->Templates->GetVisualSpecialOfferData(
        isFeatured && !ownLook.IsBlank() ? ownLook : shown.Group->VisualConfig);
    if (look) return ShowArt(*look);
    // With the debug UI switched on, a missing look shows as a plain red background; the error is
    // logged either way.
    if (Background && ProjectConfiguration::Instance().UserDebugUIEnable)
        Background->Show(Color::FromHex(0xff0000), nullptr);
    LogError("offers", Format("Special Offer window: Couldn't find VISUAL offer: {0} tier: {1} config", shown.Group->Id,
                              shown.Tier));
}

/// Its best thing is the first one. Offers without one show their picture.
bool SpecialOfferBody::ShowFeatured(const Client::Services& services, const OfferData& shown, const Bundle& bundle) {
    // Either the way the bundle was generated or the type of the offer can ask for a featured
    // card.
    const bool isWanted = bundle.Generate == ItemsGeneration::BallAndGear || FeaturesItsBest(shown.Group->Type);
    const auto best =
        isWanted && !bundle.Items.IsBlank() ? services.Templates->GetTemplateById(bundle.Items[0]->EntityId) : nullptr;
    // Exactly one of the two is visible, which lets them lie in the same place.
    _offerERCard->Host().SetActive(bool(best));
    _header->Host().SetActive(!best);
    if (!best) return false;
    _offerERCard->Setup(*MakeCard(services, best, false));
    return true;
}

void SpecialOfferBody::ShowArt(const Client::Pack::SpecialOfferData& look) {
    _header->SetSource(Engine::Catalogue::Load<Sprite>(look.TitleSpritePath.OrEmpty()));
    // The result of ParseColor is not looked at, so the colour needs a value beforehand, which
    // remains if the text does not set another.
    Color color = Plum.Middle;
    Engine::ParseColor(look.BackgroundColor.OrEmpty(), color);
    if (Background) Background->Show(color, Engine::Catalogue::Load<Sprite>(look.PatternSpritePath.OrEmpty()));
}

void SpecialOfferBody::Update() { ShowTimeLeft(); }

void SpecialOfferBody::ShowTimeLeft() {
    // Covers offers without an end and those whose end has been announced, so OnTimerEnded comes
    // at most once for each UpdateVisual.
    if (_expireTimestamp == 0) return;
    const std::int32_t seconds = std::max(0, _expireTimestamp - TimeHelper::UnixNow());
    // Lets the rest run only when the second has changed. 3725 seconds read 1h : 2m : 5s, without
    // leading zeros.
    if (std::exchange(_shownSeconds, seconds) == seconds) return;
    LblTimer->SetText(Format("{0}h : {1}m : {2}s", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60));
    if (seconds > 0) return;
    // Cleared before the event, as a listener may call UpdateVisual with a new offer, and clearing
    // it afterwards would wipe out the new expiry.
    _expireTimestamp = 0;
    OnTimerEnded.Raise();
}

}    // namespace UISystem
