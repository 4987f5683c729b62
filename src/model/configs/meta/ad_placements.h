#pragma once

#include <map>
#include <optional>

#include "engine/core/start_empty.h"
#include "model/configs/meta/store.h"

namespace Shared::Messages::Placements::Configs {
enum class PlacementId : int32_t;
struct PlacementTemplate;
}    // namespace Shared::Messages::Placements::Configs

namespace Shared::Messages::Configs {

using Placements::Configs::PlacementTemplate;

ENUM(PlacementPlatform, int32_t, Ios, Android)

/// The ad unit that serves a placement on a platform.
struct PlacementMapping : Record {
    FIELDS((ServiceAdId, Text), (PlacementId, Placements::Configs::PlacementId), (Platform, PlacementPlatform))
};

struct InterstitialMapping : Record {
    FIELDS((InterstitialId, Text), (Platform, PlacementPlatform))
};

struct AdPlacementsConfig : BaseConfig {
    using PlacementsMap = std::map<Placements::Configs::PlacementId, Ref<PlacementTemplate>>;

    FIELDS((PlacementMappings, List<Ref<PlacementMapping>>), (RemoveAdInApps, List<Ref<RemoveAdInApp>>),
           (PlacementTemplates, List<Ref<PlacementTemplate>>), (InterstitialMappings, List<Ref<InterstitialMapping>>))
    AdPlacementsConfig() { StartEmpty(PlacementTemplates); }

    // An empty id, or PlacementId::Undefined, when nothing fits. Of several mappings the last one counts.
    Text GetServiceAdByIDandPlatform(Placements::Configs::PlacementId id, PlacementPlatform platform) const;
    Text GetInterstitialIdForPlatform(PlacementPlatform platform) const;    // of the first one
    Placements::Configs::PlacementId GetPlacementIdByServiceID(const Text& serviceId) const;

    const PlacementsMap& GetPlacementsMap();    // built at first use
    void BuildIndex();                          // throws at a placement that comes twice

private:
    std::optional<PlacementsMap> _placementsMap;
};

struct AdRewardLineItemTemplate : Record {
    FIELDS((Id, Text), (RewardId, Text), (AdsToUnlock, int32_t))
    AdRewardLineItemTemplate() { StartEmpty(Id, RewardId); }
};

/// A bar that fills with each advertisement watched, and what it gives on the way.
struct AdRewardLineConfig : BaseConfig {
    FIELDS((RewardLineSectionCount, int32_t), (RewardItems, List<Ref<AdRewardLineItemTemplate>>))
    AdRewardLineConfig() { StartEmpty(RewardItems); }

    Ref<AdRewardLineItemTemplate> GetTemplateById(const Text& id) const;    // or none
};

}    // namespace Shared::Messages::Configs
