#include "ui/store/store/special_offers.h"

namespace UISystem {

SpecialOfferController::SpecialOfferController(const Ref<Client::Services>& services) : _services(services) {}
void SpecialOfferController::SetupData(const Ref<Offer>& offer, const Ref<OfferGroup>& group, std::int32_t tier) {
    _offer = offer;
    _group = group;
    _tier = tier;
}

}    // namespace UISystem
