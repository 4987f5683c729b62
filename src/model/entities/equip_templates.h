#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "model/entities/entity_template.h"

namespace Shared::Messages::Configs {
struct IEntityTemplateList;
}

namespace Shared::Messages::Entities::Templates {

struct CardTemplate;
struct ChestTemplate;
struct GoldPackTemplate;
struct SilverPackTemplate;

/// Every item template by its id, with views by kind and totals of what can be collected: balls and gear (the
/// character included) with more than one level. Shares the templates with the configs that it was built from.
class EquipTemplates : public IEquipTemplates {
public:
    /// Replaces the index and the totals. Throws when an id comes twice or is absent; the earlier index stays.
    void BuildIndex(const std::vector<const Configs::IEntityTemplateList*>& configs);

    Ref<IEntityTemplate> GetTemplate(const Text& key) const override;
    std::vector<Ref<IUpgradeableEntityTemplate>> GetRoomUnlockTemplates(int32_t roomId) const;
    uint64_t GetRarityCount(EntityRarity targetRarity) const;

    // In the order in which the configs list them. The typed views hold none for a template that says
    // it is of the kind but is not.
    const std::vector<Ref<IEntityTemplate>>& Templates() const { return _templates; }
    std::vector<Ref<IEntityTemplate>> OfType(EntityType type) const;
    std::vector<Ref<GoldPackTemplate>> GoldPacks() const;
    std::vector<Ref<SilverPackTemplate>> SilverPacks() const;
    std::vector<Ref<CardTemplate>> Cards() const;
    std::vector<Ref<ChestTemplate>> Chests() const;

    int32_t TotalCommons = 0;
    int32_t TotalEpics = 0;
    int32_t TotalRares = 0;
    int32_t TotalCards = 0;
    int32_t TotalBall = 0;
    int32_t TotalGear = 0;

private:
    std::vector<Ref<IEntityTemplate>> _templates;
    std::unordered_map<std::string, Ref<IEntityTemplate>> _indexes;
};

}    // namespace Shared::Messages::Entities::Templates
