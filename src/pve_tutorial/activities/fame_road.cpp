/*
 * Lays the levels of fame and their steps out as one row of cells and finds how far along it a
 * number of followers reaches. RoadBuilder walks the levels from the fewest followers upwards. For
 * each level and step it adds a cell, then adds the travelled part of the stretch before its sign
 * to FollowersProgress, so the order of cells and the arithmetic of the place depend on each
 * other. _progress and _reached carry the current level and the last sign from call to call.
 * PlaceOnFameRoad makes the same walk and keeps just the place.
 */
#include "pve_tutorial/activities/fame_road.h"

#include <algorithm>

#include "foundation/util/math_extensions.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/match/pve_levels.h"
#include "model/entities/entity_template.h"
#include "model/progression/fame.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "pve_tutorial/fame_progress.h"

using MathExtensions::MathExtensionMethods::MapValue;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Fame;

namespace UISystem {

namespace {

// The signs stand at 0.6 of a level's cell and at 0.23 of a step's. Between them the car crosses the border of two
// cells when it is 0.13 into the next one.
constexpr float FAME_START_INITIAL_OFFSET = 0.33f;
// From the border at 0.13 to a level's sign at 0.6.
constexpr float FAME_LEVEL_PROGRESS_OFFSET = 0.47f;
// From the border at 0.13 to a step's sign at 0.23.
constexpr float FAME_STEP_PROGRESS_OFFSET = 0.1f;

class RoadBuilder {
public:
    RoadBuilder(const Client::PlayerData& player, const Client::EntityTemplatesHolder* templates,
                std::int64_t followers)
        : _templates(templates),
          _player(player),
          _towers(Client::ConfigLocator::GetTypedConfig<PVELevelConfig>()),
          _sponsors(Client::ConfigLocator::GetTypedConfig<SponsorsConfig>()),
          _followers(static_cast<float>(followers)) {}

    // A single level is both first and last, so it gets the start and the finish around it. If no
    // level is left, the road has no cells and its place stays at 0.8.
    FameRoad Build(const FameLevelConfig& config) {
        std::vector<Ref<FameLevel>> levels = SortedBy(config.FameLevels, &FameLevel::Followers);
        const auto beginner = std::ranges::find_if(levels, [](const auto& level) { return level->Followers == 0; });
        if (beginner != levels.end()) levels.erase(beginner);    // nobody has to get there
        for (const Ref<FameLevel>& level : levels) AddLevel(*level, level == levels.front(), level == levels.back());
        // Moves the road out, so a builder serves for one call.
        return std::move(_road);
    }

private:
    void AddLevel(const FameLevel& level, bool isFirst, bool isLast) {
        // Add and AddStep read this for the cells of the level, so it has to be set before the
        // first of them. It may be null.
        _progress = PVE::ProgressOf(_player, level.Id);
        if (isFirst) Add(SponsorCellData::CellType::Start, level, nullptr);
        Add(SponsorCellData::CellType::Level, level, "").Followers = level.Followers;
        isFirst ? GoToFirstLevel(level.Followers) : GoToLevel(level.Followers);
        // Moved on after the car's way has been counted, because ShareOfWayTo measures from the
        // sign before.
        _reached = static_cast<float>(level.Followers);

        bool isFirstStep = true;
        // Steps come in the config's own order, not sorted as the levels are, so the walk counts
        // on their followers rising.
        for (const Ref<FameStep>& step : level.FameSteps.OrEmpty()) {
            AddStep(level, *step);
            GoToStep(step->Followers, std::exchange(isFirstStep, false));
            _reached = static_cast<float>(step->Followers);
        }
        isLast ? Add(SponsorCellData::CellType::Finish, level, nullptr)
               : Add(SponsorCellData::CellType::Separator, level, "");
    }

    // The reference points into the vector and holds until the next call, which may move the
    // cells.
    SponsorCellData& Add(SponsorCellData::CellType type, const FameLevel& level, const Text& stepId) {
        SponsorCellData& cell = _road.Cells.emplace_back();
        cell.Type = type;
        cell.LevelId = level.Id;
        cell.StepId = stepId;
        if (!_progress) return cell;
        cell.SponsorId = _progress->SelectedSponsor.OrEmpty();
        const auto sponsor = _sponsors ? _sponsors->GetSponsor(cell.SponsorId) : nullptr;
        cell.IsSponsorPremium = sponsor && sponsor->IsPremium;
        return cell;
    }

    void AddStep(const FameLevel& level, const FameStep& step) {
        SponsorCellData& cell = Add(SponsorCellData::CellType::Step, level, step.FameStepId);
        cell.Followers = step.Followers;
        if (step.PVELevels.Has())
            for (const auto& tower : SortedBy(step.PVELevels, &PVELevelOrder::Order))
                cell.PVELevels.push_back(tower->PVELevelID);
        if (_progress && _progress->FameStepProgresses.Has())
            cell.StepProgress = FindRow(_progress->FameStepProgresses, &FameStepProgress::FameStep, step.FameStepId);
        // FillNextTower takes the last tower when none is open, so the list must not be empty.
        if (cell.StepProgress && cell.StepProgress->Unlocked && !cell.PVELevels.empty()) FillNextTower(cell, step);
    }

    // The next tower is the first one without an entry in the step's progress: with the first of
    // three won, it is the second. Once they are all won, it is the last. The icon and the place
    // keep their defaults when the tower or the templates are missing.
    void FillNextTower(SponsorCellData& cell, const FameStep& step) const {
        const auto isWon = [&](const Text& tower) {
            return std::ranges::any_of(cell.StepProgress->LevelProgress.OrEmpty(),
                                       [&](const auto& won) { return won->PveLevel == tower; });
        };
        const auto open = std::ranges::find_if_not(cell.PVELevels, isWon);
        const Text& next = open == cell.PVELevels.end() ? cell.PVELevels.back() : *open;
        const auto tower = _towers ? _towers->GetPveLevel(next) : nullptr;
        if (!tower || !_templates) return;
        if (const auto looks = _templates->GetVisualChestData(tower->ChestId)) cell.ChestIconName = looks->Icon;
        // The id was taken from these same rows, so the row is there.
        cell.TowerType = FindRow(step.PVELevels, &PVELevelOrder::PVELevelID, next)->Order;
    }

    // ---- The car ----

    /// The share of the way from the last sign to the next one.
    float ShareOfWayTo(std::int32_t followers) const {
        // The callers see to it that the next sign lies beyond the player and that he has passed
        // the last one, which keeps the divisor above zero and the share between 0 and 1.
        return (_followers - _reached) / (static_cast<float>(followers) - _reached);
    }

    // The road begins at 0.8 of the start cell. The first 0.32 of the followers bring the car 0.33
    // further, to 1.13, which is the border, and the rest 0.47 more, to the sign at 1.6. A reached
    // level adds the same 0.8 at once.
    void GoToFirstLevel(std::int32_t followers) {
        if (static_cast<float>(followers) <= _followers) return Go(0.8f);
        const float share = ShareOfWayTo(followers);
        Go(MapValue(share, 0, 0.32f, 0, 1) * FAME_START_INITIAL_OFFSET +
           MapValue(share, 0.32f, 1, 0, FAME_LEVEL_PROGRESS_OFFSET));
    }

    /// Over the rest of a step, the border between the levels and the foot of the next one.
    void GoToLevel(std::int32_t followers) {
        // From a step's sign at 0.23 it is 0.9 to the separator's border, 1 over the separator and
        // 0.47 to the level's sign, 0.6 into its cell.
        if (static_cast<float>(followers) <= _followers) return Go(0.9f + 1 + FAME_LEVEL_PROGRESS_OFFSET);
        // The car has stopped before this stretch, and a share from here would be negative.
        if (_reached >= _followers) return;
        const float share = ShareOfWayTo(followers);
        Go(MapValue(share, 0, 0.42f, 0, 0.9f) + MapValue(share, 0.42f, 0.66f, 0, 1) +
           MapValue(share, 0.66f, 1, 0, FAME_LEVEL_PROGRESS_OFFSET));
    }

    // A first step is approached from the level's sign: 0.6 + 0.53 = 1.13 is the border, and 0.1
    // more the step's sign. The others start at 0.23 and need 0.9 to the border. Both sums end at
    // 0.23 of the next cell.
    void GoToStep(std::int32_t followers, bool isFirst) {
        const float before = isFirst ? FAME_LEVEL_PROGRESS_OFFSET : FAME_STEP_PROGRESS_OFFSET;
        const float border = isFirst ? 0.88f : 0.9f;
        if (static_cast<float>(followers) <= _followers) return Go(1 - before + FAME_STEP_PROGRESS_OFFSET);
        if (_reached >= _followers) return;
        const float share = ShareOfWayTo(followers);
        Go(MapValue(share, 0, border, 0, 1 - before) + MapValue(share, border, 1, 0, FAME_STEP_PROGRESS_OFFSET));
    }

    void Go(float way) { _road.FollowersProgress += way; }

    const Client::EntityTemplatesHolder* const _templates;
    const Client::PlayerData& _player;
    const Ref<PVELevelConfig> _towers;
    const Ref<SponsorsConfig> _sponsors;
    const float _followers;
    float _reached = 0;    // the sign before
    Ref<FameLevelProgress> _progress;
    FameRoad _road;
};

FameRoad Build(const Client::PlayerData& player, const Client::EntityTemplatesHolder* templates,
               std::int64_t followers) {
    const auto levels = Client::ConfigLocator::GetTypedConfig<FameLevelConfig>();
    return levels && levels->FameLevels.Has() ? RoadBuilder(player, templates, followers).Build(*levels) : FameRoad{};
}

}    // namespace

FameRoad BuildFameRoad(const Client::PlayerData& player, const Client::EntityTemplatesHolder* templates) {
    const auto stats = player.Stats.Get();
    // Without stats the player counts as having no followers.
    return Build(player, templates, stats && stats->ShortStat ? stats->ShortStat->Followers : 0);
}

float PlaceOnFameRoad(const Client::PlayerData& player, std::int64_t followers) {
    // The place does not depend on the templates, which serve the looks of the towers.
    return Build(player, nullptr, followers).FollowersProgress;
}

UnlockedItems ItemsByFameLevel(const Client::EntityTemplatesHolder& templates) {
    using Shared::Messages::Entities::EntityType;
    using namespace Shared::Messages::Entities::Templates;
    UnlockedItems items;
    for (const EntityType type : {EntityType::Character, EntityType::Shoes, EntityType::Glasses, EntityType::Gloves,
                                  EntityType::Workout, EntityType::Accessory, EntityType::Ball})
        for (const auto& item : templates.GetTemplatesOfType(type))
            if (const auto unlocked = item.As<IUpgradeableEntityTemplate>();
                unlocked && unlocked->UnlockCondition == UnlockCondition::Fame)
                items[unlocked->FameLevel].push_back(unlocked);
    // Stable, so that items of one rarity stay in the order of the types above.
    for (auto& [level, unlocked] : items)
        std::ranges::stable_sort(unlocked, {}, [](const auto& item) { return item->Rarity; });
    return items;
}

}    // namespace UISystem
