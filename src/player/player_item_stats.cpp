/*
 * Adds up what the equipped gear and balls give at their present level and publishes the sums as
 * observable values. UpdateStats finds each id in both the inventory and the templates, sums into
 * locals and sets each value once, so no partial sum is published. Characteristics later reads the
 * five gear values back for a match.
 */
#include "player/player_item_stats.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/math/whole.h"
#include "match_rules/records/player_components.h"
#include "model/entities/base_entity.h"
#include "model/progression/sponsors.h"
#include "network/data/entity_templates_holder.h"

using namespace Shared::Messages::Entities;
using Shared::Messages::Models::PlayerSharedInventory;
using Shared::Messages::Rpg::PlayerRpgCharacteristics;

namespace Client {
namespace {

/// What each equipped item has at its present level. One that cannot be found gives nothing.
template <class Param>
std::vector<Ref<Param>> ParamsOf(const List<Text>& ids, const PlayerSharedInventory& inventory,
                                 const EntityTemplatesHolder& templates) {
    std::vector<Ref<Param>> found;
    for (const Text& id : ids.OrEmpty()) {
        const auto item = inventory.GetArsenalItem(id).As<BaseParametrizedEntity>();
        const auto itemTemplate = templates.GetTemplateById(id);
        // Params of another kind than asked for become none in the cast, so a gear id among the
        // balls is skipped with the warning, like an item that is not owned.
        const Ref<Param> params = item && itemTemplate ? item->GetParams(itemTemplate).As<Param>() : nullptr;
        if (params)
            found.push_back(params);
        else
            LogWarning("player", "the equipped item ", id, " has no stats");
    }
    return found;
}

}    // namespace

void PlayerItemStats::UpdateStats(const List<Text>& arsenal, const List<Text>& rackspot,
                                  const PlayerSharedInventory& sharedInventory,
                                  const EntityTemplatesHolder& templateHolder) {
    EquipRate.Set(sharedInventory.EquipRate);
    Charisma.Set(sharedInventory.Charisma);

    std::int32_t accuracy = 0, speed = 0, loft = 0, stamina = 0, concentration = 0;
    for (const auto& gear : ParamsOf<EquipLevelParam>(arsenal, sharedInventory, templateHolder)) {
        accuracy += gear->Accuracy;
        speed += gear->Speed;
        loft += gear->Loft;
        stamina += gear->Stamina;
        concentration += gear->Concentration;
    }
    AccuracyStat.Set(accuracy);
    LoftStat.Set(loft);
    SpeedStat.Set(speed);
    StaminaStat.Set(stamina);
    ConcentrationStat.Set(concentration);

    std::int32_t total = 0;
    // The cap applies to each stat before adding, while the single stats stay uncapped: 130, 90,
    // 40, 100 and 20 give 100 + 90 + 40 + 100 + 20 = 350, and the total cannot pass 500.
    for (const std::int32_t stat : {concentration, stamina, speed, loft, accuracy}) total += std::min(stat, 100);
    TotalStats.Set(total);

    std::int32_t power = 0, trajectory = 0, spin = 0, critical = 0;
    for (const auto& ball : ParamsOf<Templates::BallLevelParam>(rackspot, sharedInventory, templateHolder)) {
        // Made whole ball by ball, so fractions of several weights do not add up to a further
        // point.
        power += ToWhole<std::int32_t>(ball->Weight);
        trajectory += ball->Trajectory;
        spin += ball->Spin;
        critical += ball->Critical;
    }
    PowerStat.Set(power);
    TrajectoryStat.Set(trajectory);
    SpinStat.Set(spin);
    CriticalStat.Set(critical);
}

// A new object on each call, filled from the present values: a speed from SetPlayerSpeed is
// included, and later updates do not change an object already handed out.
Ref<PlayerRpgCharacteristics> PlayerItemStats::Characteristics() const {
    const auto own = Make<PlayerRpgCharacteristics>();
    own->Accuracy = static_cast<float>(AccuracyStat.Value());
    own->Speed = static_cast<float>(SpeedStat.Value());
    own->Loft = static_cast<float>(LoftStat.Value());
    own->Stamina = static_cast<float>(StaminaStat.Value());
    own->Concentration = static_cast<float>(ConcentrationStat.Value());
    return own;
}

}    // namespace Client
