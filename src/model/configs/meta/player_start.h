#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::Quests::Template {
struct TutorialQuestTemplate;
}

namespace Shared::Messages::Configs {

struct InventoryEntity : Record {
    FIELDS((TemplateId, Text), (Count, uint32_t))
    InventoryEntity() {
        StartEmpty(TemplateId);
        Count = 1;
    }
};

struct RackspotConfigEntity : Record {
    FIELDS((PresetId, int32_t), (BallTemplateId, Text))
    RackspotConfigEntity() {
        PresetId = 1;
        StartEmpty(BallTemplateId);
    }
};

/// What a new player starts with.
struct PlayerStartupSettings : BaseConfig {
    FIELDS((Rating, int64_t), (Gold, int64_t), (Silver, int64_t), (Inventory, List<Ref<InventoryEntity>>),
           (RackspotPresets, List<Ref<RackspotConfigEntity>>),
           (TutorialQuests, List<Ref<Quests::Template::TutorialQuestTemplate>>), (StartFollowers, int64_t),
           (StartRewardPoints, int32_t), (StartCharisma, int32_t))
    PlayerStartupSettings() {
        Gold = 1000;
        Silver = 100000;
        StartEmpty(Inventory, RackspotPresets, TutorialQuests);
    }
};

struct PlayerNameSettings : BaseConfig {
    FIELDS((MaxChangeCount, int32_t), (PatternString, Text), (MaxLength, int32_t), (MinLength, int32_t))
    PlayerNameSettings() {
        MaxChangeCount = 1;
        StartEmpty(PatternString);
        MaxLength = 25;
        MinLength = 5;
    }
};

struct FoulWord : Record {
    FIELDS((Value, Text))
    FoulWord() { StartEmpty(Value); }
};

struct FoulDictionarySettings : BaseConfig {
    FIELDS((Words, List<Ref<FoulWord>>))
    FoulDictionarySettings() {
        StartEmpty(Words);
        ConfigTarget = ConfigTarget::ServerOnly;
    }
};

}    // namespace Shared::Messages::Configs
