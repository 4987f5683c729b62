#include "model/configs/meta/ad_placements.h"

#include "model/configs/find.h"
#include "model/economy/placement_templates.h"

namespace Shared::Messages::Configs {

using Placements::Configs::PlacementId;

Text AdPlacementsConfig::GetServiceAdByIDandPlatform(PlacementId id, PlacementPlatform platform) const {
    Text unit = "";
    for (const auto& mapping : PlacementMappings.OrEmpty()) {
        if (mapping->PlacementId == id && mapping->Platform == platform) unit = mapping->ServiceAdId;
    }
    return unit;
}

Text AdPlacementsConfig::GetInterstitialIdForPlatform(PlacementPlatform platform) const {
    const auto mapping = FindRow(InterstitialMappings.OrEmpty(), &InterstitialMapping::Platform, platform);
    return mapping ? mapping->InterstitialId : "";
}

PlacementId AdPlacementsConfig::GetPlacementIdByServiceID(const Text& serviceId) const {
    auto id = PlacementId::Undefined;
    for (const auto& mapping : PlacementMappings.OrEmpty()) {
        if (mapping->ServiceAdId == serviceId) id = mapping->PlacementId;
    }
    return id;
}

const AdPlacementsConfig::PlacementsMap& AdPlacementsConfig::GetPlacementsMap() {
    if (!_placementsMap) BuildIndex();
    return *_placementsMap;
}

void AdPlacementsConfig::BuildIndex() {
    PlacementsMap& map = _placementsMap.emplace();
    for (const auto& placement : PlacementTemplates) {
        if (!map.emplace(placement->Id, placement).second)
            throw Error(Join("placement ", placement->Id, " comes twice"));
    }
}

Ref<AdRewardLineItemTemplate> AdRewardLineConfig::GetTemplateById(const Text& id) const {
    return FindRow(RewardItems, &AdRewardLineItemTemplate::Id, id);
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((PlacementMapping), (InterstitialMapping), (AdPlacementsConfig, BaseConfig), (AdRewardLineItemTemplate),
        (AdRewardLineConfig, BaseConfig))
