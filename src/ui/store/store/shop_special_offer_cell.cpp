/*
 * Shows the running special offers in one row of the store, one tier at a time. Setup flattens
 * offers and their tiers into a single list, and Select shows one entry of it through the shared
 * offer body. The arrows go through Choose, which also marks the position as the player's own, so
 * that the next Setup returns to it. LayOut must come before Setup, because it creates the body
 * and the buttons.
 */
#include "ui/store/store/shop_special_offer_cell.h"

#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "match_rules/records/player_components.h"
#include "model/economy/special_offers.h"
#include "model/entities/offers.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "ui/kit/pieces.h"

using namespace Kit;
using Shared::Messages::SpecialOffer::Config::SpecialOfferGroupConfig;

namespace UISystem {

void ShopSpecialOfferCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({1080, 810});
    LblTitle = AddLeftText(root, {40, 30, 500, 72}, "", Letters::Title);
    LblTitle->SetSize(54);
    BtnPrev = AddSignButton(root, {560, 20, 92, 92}, Blue, "UI/Icons/arrow_left");
    BtnNext = AddSignButton(root, {948, 20, 92, 92}, Blue, "UI/Icons/arrow_right");
    BtnPrev->Command().OnClick().Attach(Bind<&ShopSpecialOfferCell::HandlePrev>(this));
    BtnNext->Command().OnClick().Attach(Bind<&ShopSpecialOfferCell::HandleNext>(this));
    LblOffer = AddText(root, {656, 40, 288, 52}, "", Letters::Label);
    SceneObject& panel = AddPlate(root, {36, 134, 1008, 640}, Framed(Plum, 48, 5, 12))->Host();
    // Rays and glow start far outside the panel, and the clip holds them within its rounded edge.
    // Both are centred near 210, 220, behind the large picture.
    SceneObject& clip = AddRoundClip(panel, Kit::Box{0, 0, 1008, 640}.Shrunk(5), 44);
    const Ref<OfferBackground> background = OfferBackground::Add(clip, {0, 0, 1008, 640});
    AddRays(clip, {-470, -460, 1360, 1360}, Gold.Middle, 0.4f);
    AddGlow(clip, {-210, -190, 830, 830}, Orange.Middle, 0.9f);
    AddWell(panel, {24, 400, 960, 220});
    // Item and Header may share one place, since the body shows either the card or the picture.
    _offerBody = SpecialOfferBody::Add(panel, {.Item = {44, 40, 336, 336},
                                               .Header = {44, 40, 336, 336},
                                               .Title = {400, 30, 590, 90},
                                               .Discount = {400, 130, 590, 140},
                                               .Timer = {470, 292, 440, 72},
                                               .Cards = {40, 410, 928, 200}});
    _offerBody->Background = background;
}

void ShopSpecialOfferCell::Setup(std::string_view title, const Ref<Client::Services>& services) {
    _services = services;
    LblTitle->SetText(UIUtils::GetUpperString(title));
    const Client::SpecialOffersData& data = services->Player->SpecialOffersData;
    const auto config = Client::ConfigLocator::GetTypedConfig<SpecialOfferGroupConfig>();
    const Text activeId = data.GetActiveOfferId();
    // Stays 0, the first entry, when the active offer or the player's tier is not in the list.
    int wanted = 0;
    _offers.clear();
    // Without offers or config the loop runs over an empty list, so config is not used in the body
    // when it is null.
    for (const auto& offer : data.SpecialOffers&& config
                                 ? data.SpecialOffers->Running.OrEmpty()
                                 : std::vector<Ref<Shared::Messages::Entities::SpecialOfferGroupEntity>>()) {
        const auto group = config->Get(offer->Id);
        // An offer whose group is not in the config is left out of the list and of the count.
        if (!group) continue;
        for (const auto& tier : group->SpecialOffers.OrEmpty()) {
            // Compared before the entry is added, so the current size is the index it is about to
            // get: with two entries in the list, a match becomes 2.
            if (offer->Id == activeId && tier->Tier == data.GetPlayerTierForGroup(offer->Id))
                wanted = int(_offers.size());
            _offers.push_back({offer, group, tier->Tier});
        }
    }
    // What is kept is the position and not the offer. Select pulls it back when the list has
    // become shorter: position 5 of a list that now has 4 entries becomes 3.
    Select(_isChosen ? _selected : wanted);
}

void ShopSpecialOfferCell::Choose(int index) {
    _isChosen = true;
    Select(index);
}

void ShopSpecialOfferCell::Select(int index) {
    // With an empty list last would be -1, which is no valid upper bound for clamp, and there
    // would be no entry to show.
    if (_offers.empty()) return;
    const int last = int(_offers.size()) - 1;
    _selected = std::clamp(index, 0, last);
    BtnPrev->SetEnable(_selected > 0);
    BtnNext->SetEnable(_selected < last);
    // Counted from 1 for the player: index 0 of three entries reads OFFER (1/3).
    LblOffer->SetText(Format("OFFER ({0}/{1})", _selected + 1, last + 1));
    _offerBody->Cards->Layer = WindowLayer::High;
    _offerBody->UpdateVisual(_services, _offers[std::size_t(_selected)]);
}

}    // namespace UISystem
