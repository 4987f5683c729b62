#pragma once

#include <map>
#include <string>
#include <vector>

#include "foundation/state/bind_type.h"

namespace Shared::Messages::Entities {
struct OneTimeOffer;
}
namespace Shared::Messages::Models {
struct PlayerSharedSpecialOffers;
}

namespace Client {

/// The offers that run for the player, and what only the device knows of them: whose turn it is on the main menu,
/// and which have opened by themselves in this run.
class SpecialOffersData {
public:
    using Component = Shared::Messages::Models::PlayerSharedSpecialOffers;

    Ref<Component> SpecialOffers;    // none before the login
    Event<const Ref<Component>&> OnSpecialOffersUpdated;

    bool HasAnyOfferToShow() const;
    Text GetActiveOfferId() const;    // "" when no offer runs
    void RotateOffers();              // the next one's turn
    bool IsOfferWasShowed(const Text& id) const;
    void MarkOfferAsSeen(const Text& id);
    /// The price tier at which the player sees this offer.
    std::int32_t GetPlayerTierForGroup(const Text& groupId) const;

    // For PlayerData only.
    void SetSpecialOffers(const Ref<Component>& offers);
    /// Players who have never paid see the start offer at the tier that their test group asks for.
    void SetupOverridedTiers(std::int32_t abTestGroup, std::uint64_t paymentCount);

private:
    std::vector<Text> _rotation;
    std::vector<Text> _shownIds;
    std::map<std::string, std::int32_t> _tierByGroup;
};

/// The offer that is made once. Whoever runs something that must not be interrupted holds it back meanwhile.
class OneTimeOfferData {
public:
    OneTimeOfferData() { CanShowOneTimeOffer.Set(true); }

    BindType<bool> CanShowOneTimeOffer;
    Ref<Shared::Messages::Entities::OneTimeOffer> Offer;    // or none
    Event<> OnOneTimeOfferUpdated;

    void SetOneTimeOffer(const Ref<Shared::Messages::Entities::OneTimeOffer>& offer);
    void ExpireLastOffer() { Offer = nullptr; }
};

}    // namespace Client
