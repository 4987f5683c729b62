/*
 * Answers which fame level and step a follower count has reached, and what comes next. The step
 * lookups compare all rows and accept any order, while GetFameLevel stops at the first level out
 * of reach and needs ascending rows.
 */
#include "model/configs/match/fame_levels.h"

#include "model/configs/find.h"
#include "model/configs/parse.h"

namespace Shared::Messages::Configs {

Text FameStep::GetLvlIDByOrder(int32_t order) const {
    const auto tower = FindRow(PVELevels, &PVELevelOrder::Order, order);
    // An unknown place falls back to the first tower, so a step must have at least one.
    return tower ? tower->PVELevelID : PVELevels[0]->PVELevelID;
}

const List<Text>& FameLevel::GetAvailableSponsors() {
    // Even an empty list is kept, so the text is split once per level. Later changes to
    // SponsorsForLevel are not seen.
    if (!_availableSponsors) {
        _availableSponsors = List<Text>::Empty();
        for (std::string& id : FilledParts(SponsorsForLevel.OrEmpty(), ',')) _availableSponsors->Add(std::move(id));
    }
    return *_availableSponsors;
}

bool FameLevel::ContainStep(const Text& id) const { return bool(FindRow(FameSteps, &FameStep::FameStepId, id)); }

Ref<FameStep> FameLevel::GetFameStep(int32_t followers) const {
    Ref<FameStep> reached;
    for (const auto& step : FameSteps) {
        // The highest threshold within reach wins: with steps at 100, 500 and 300, a count of 400
        // gives 300, and GetNextFameStep gives 500.
        if (step->Followers <= followers && (!reached || step->Followers > reached->Followers)) reached = step;
    }
    return reached;
}

Ref<FameStep> FameLevel::GetNextFameStep(int32_t followers) const {
    Ref<FameStep> next;
    for (const auto& step : FameSteps) {
        if (step->Followers > followers && (!next || step->Followers < next->Followers)) next = step;
    }
    return next;
}

std::pair<int32_t, int32_t> FameLevel::GetQuestRange() const {
    const std::string& range = *QuestsLevelRange;    // what follows a second hyphen does not count
    const std::size_t hyphen = range.find('-');
    if (hyphen == std::string::npos) throw Error(Join("'", range, "' is no range of quest levels"));
    const std::string last = range.substr(hyphen + 1);
    // "3-7-9" is cut into "3" and "7-9", then the second part at its own hyphen, which gives 3 and
    // 7.
    return {ParseInt(range.substr(0, hyphen)), ParseInt(last.substr(0, last.find('-')))};
}

Ref<FameLevel> FameLevelConfig::GetFameLevel(int64_t followers) const {
    Ref<FameLevel> reached;
    for (const auto& level : FameLevels) {
        // Equality counts as reached.
        if (followers < level->Followers) break;
        reached = level;
    }
    return reached;
}

Ref<FameLevel> FameLevelConfig::GetFameLevelById(int32_t levelId) const {
    return FindRow(FameLevels, &FameLevel::Id, levelId);
}

Ref<FameLevel> FameLevelConfig::GetNextFameLevel(const Ref<FameLevel>& curLevel) const {
    if (FameLevels.Count() == 0) throw Error("there are no fame levels");
    Ref<FameLevel> next;
    for (const auto& level : FameLevels) {
        // Goes by id, not by position, and allows gaps: after 2 in 1, 2, 4 comes 4.
        if (level->Id > curLevel->Id && (!next || level->Id < next->Id)) next = level;
    }
    return next ? next : curLevel;
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((PVELevelOrder), (FameStep), (FameLevel), (FameLevelConfig, BaseConfig), (FameLevelPenalty),
        (FameLevelPenaltyConfig, BaseConfig))
