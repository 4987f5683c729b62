#pragma once

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

namespace Shared::Messages::Sponsors {

ENUM(SponsorBonusType, int32_t, CardMultiplier, NewCardChance)

struct SponsorBonusTemplate : Record {
    FIELDS((SponsorBonusType, Sponsors::SponsorBonusType), (Value, float))    // a fraction: 0.25 is 25 % more
};

/// A sponsor that the player can sign for a fame level. How it looks and which chests it gives is told
/// elsewhere now; those members are only carried.
struct SponsorTemplate : Record {
    FIELDS((Id, Text), (Name, Text), (FameLevel, int32_t), (Icon, Text), (DailyChestId, Text), (WeeklyChestId, Text),
           (QuestLevelRange, Text), (IsPremium, bool), (Bonuses, List<Ref<SponsorBonusTemplate>>))
    SponsorTemplate() { StartEmpty(Id, Name, Icon, DailyChestId, WeeklyChestId, QuestLevelRange, Bonuses); }
};

}    // namespace Shared::Messages::Sponsors

namespace Shared::Messages::Rpg {

/// A player's throw statistics in a match.
struct PlayerRpgCharacteristics : Record {
    FIELDS((Accuracy, float), (Speed, float), (Loft, float), (Stamina, float), (Concentration, float))
};

}    // namespace Shared::Messages::Rpg
