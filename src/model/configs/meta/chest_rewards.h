#pragma once

#include <map>
#include <optional>

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"
#include "model/entities/kinds.h"

namespace Shared::Messages::WinChests::Template {
struct WinChestTemplate;
}
namespace Shared::Messages::NoobyChestPool::Template {
struct NoobyChestStage;
}

namespace Shared::Messages::Configs {

/// The chests that a player wins. Watching an advertisement takes SkipTimeInMinutes off the unlock time,
/// unless less than UnskippableTimeInMinutes remain.
struct WinChestsConfig : BaseConfig, IValidableConfig {
    static constexpr int32_t MaxRoomForNoobyChest = 1;

    FIELDS((ChestSlots, int32_t), (MaxCommonChestsSequenceLength, int32_t), (SkipTimeInMinutes, int32_t),
           (UnskippableTimeInMinutes, int32_t), (ChestTemplates, List<Ref<WinChests::Template::WinChestTemplate>>))
    WinChestsConfig() {
        ChestSlots = 4;
        MaxCommonChestsSequenceLength = 4;
        SkipTimeInMinutes = 30;
        UnskippableTimeInMinutes = 40;
        StartEmpty(ChestTemplates);
    }

    /// Names the grades that have no chest, else those that cannot be drawn.
    bool IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const override;
};

struct NoobyChestPoolConfig : BaseConfig {
    FIELDS((NoobyChestStages, List<Ref<NoobyChestPool::Template::NoobyChestStage>>))
    NoobyChestPoolConfig() { StartEmpty(NoobyChestStages); }
};

struct MainMenuChestsConfig : BaseConfig {
    FIELDS((ChestGroupId, Text), (UnlockTimeInSeconds, int32_t), (FistUnlockTimeInSeconds, int32_t))
    MainMenuChestsConfig() { StartEmpty(ChestGroupId); }
};

struct ItemWeigthsByRoom : Record {
    FIELDS((ItemId, Text), (Room, int32_t), (Weight, int32_t))
};

struct RarityCountsByRoom : Record {
    FIELDS((Rarity, Entities::EntityRarity), (Count, uint32_t), (Room, int32_t))
};

/// The extra cards for watching an advertisement.
struct ChestAdCardsConfig : BaseConfig {
    FIELDS((ItemWeigthsByRoom, List<Ref<Configs::ItemWeigthsByRoom>>),
           (RarityCountsByRoom, List<Ref<Configs::RarityCountsByRoom>>))

    /// Throws when a list is absent or a room names an item or a rarity twice.
    void BuildIndex();

    std::optional<std::map<int32_t, std::map<std::string, int32_t>>> ItemWeigthsByRoomCache;
    std::optional<std::map<int32_t, std::map<Entities::EntityRarity, uint32_t>>> RarityCountsByRoomCache;
};

}    // namespace Shared::Messages::Configs
