#pragma once

#include <string_view>

#include "engine/core/object.h"

class VisualRoomsConfig;
class VisualItemsConfig;
class VisualArsenalSectionConfig;
class VisualItemFlowConfig;
class VisualPlayerConfig;
class VisualCharacterConfig;
class VIsualNewLeagueConfig;
class VisualHSVConfig;
class VisualSponsorConfig;
class VisualFameLevelConfig;
class AdjustEvents;

namespace Game {

/// The tables of pictures, colours and event names that ship with the game.
class LocalConfigHolder : public Object {
public:
    static constexpr std::string_view DATA_PATH = "Assets/AssetBundles/Data/LocalConfigHolder.asset";

    Ref<::VisualRoomsConfig> VisualRoomsConfig;
    Ref<::VisualItemsConfig> VisualItemsConfig;
    Ref<::VisualArsenalSectionConfig> VisualArsenalSectionConfig;
    Ref<::VisualItemFlowConfig> VisualItemFlowConfig;
    Ref<::VisualPlayerConfig> VisualPlayerConfig;
    Ref<::VisualCharacterConfig> VisualCharacterConfig;
    Ref<::VIsualNewLeagueConfig> VisualNewLeagueConfig;
    Ref<::VisualHSVConfig> VisualHSVConfig;
    Ref<::VisualSponsorConfig> VisualSponsorConfig;
    Ref<::VisualFameLevelConfig> VisualFameLevelConfig;
    Ref<AdjustEvents> AdjustEventsConfig;

    /// The one that everybody reads, loaded at first use; none while no game runs.
    static Ref<LocalConfigHolder> Default();
};

}    // namespace Game
