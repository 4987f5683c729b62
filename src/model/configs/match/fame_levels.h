#pragma once

#include <optional>
#include <utility>

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::Configs {

/// A tower of a fame step: a level of the campaign and its place on the tower screen, from 1.
struct PVELevelOrder : Record {
    FIELDS((PVELevelID, Text), (Order, int32_t))
    PVELevelOrder() { StartEmpty(PVELevelID); }
};

struct FameStep : Record {
    FIELDS((FameStepId, Text), (Followers, int32_t), (PVELevels, List<Ref<PVELevelOrder>>))
    FameStep() { StartEmpty(FameStepId, PVELevels); }

    /// The tower at that place, else the first one.
    Text GetLvlIDByOrder(int32_t order) const;
};

struct FameLevel : Record {
    FIELDS((Id, int32_t), (Title, Text), (Followers, int32_t),    // the count at which the level begins
           (DailyChestId, Text), (WeeklyChestId, Text), (QuestsLevelRange, Text),    // "3-7"
           (SponsorsForLevel, Text),                                                 // ids separated by commas
           (FameSteps, List<Ref<FameStep>>))
    FameLevel() { StartEmpty(Title, DailyChestId, WeeklyChestId, QuestsLevelRange, SponsorsForLevel, FameSteps); }

    const List<Text>& GetAvailableSponsors();    // split once, then kept
    bool ContainStep(const Text& id) const;
    Ref<FameStep> GetFameStep(int32_t followers) const;        // reached with that many followers, or none
    Ref<FameStep> GetNextFameStep(int32_t followers) const;    // the first that is not, or none
    std::pair<int32_t, int32_t> GetQuestRange() const;         // throws when it is no range

private:
    std::optional<List<Text>> _availableSponsors;
};

/// Fame levels by followers. The levels must stand in ascending order.
struct FameLevelConfig : BaseConfig {
    FIELDS((FameLevels, List<Ref<FameLevel>>), (VisualConfig, Text))
    FameLevelConfig() { StartEmpty(FameLevels, VisualConfig); }

    Ref<FameLevel> GetFameLevel(int64_t followers) const;    // none below the first level
    Ref<FameLevel> GetFameLevelById(int32_t levelId) const;
    Ref<FameLevel> GetNextFameLevel(const Ref<FameLevel>& curLevel) const;    // the highest is its own next
};

struct FameLevelPenalty : Record {
    FIELDS((FromDays, int32_t), (ToDays, int32_t), (Penalty, float))
};

struct FameLevelPenaltyConfig : BaseConfig {
    FIELDS((Penalty, List<Ref<FameLevelPenalty>>))
    FameLevelPenaltyConfig() { StartEmpty(Penalty); }
};

}    // namespace Shared::Messages::Configs
