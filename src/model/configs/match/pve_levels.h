#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/match/rooms_config.h"

namespace Shared::Messages::Sponsors {
struct SponsorTemplate;
}

namespace Shared::Messages::Configs {

struct PVEFrame : Record {
    FIELDS((Order, int32_t), (PinLayout, List<Ref<PinTypeLayout>>), (ThrowCount, int32_t),
           (FrameTime, int32_t))    // seconds, 0 without a limit
    PVEFrame() {
        Order = 1;
        StartEmpty(PinLayout);
    }
};

/// A tower: a short match alone, frame by frame, on the lane of a room.
struct PVELevel : Record {
    FIELDS((PVELevelId, Text), (RoomId, int32_t), (ChestId, Text), (WinSilver, int32_t), (WinRewardPoins, int32_t),
           (AdLoseSilver, int32_t), (AdLoseRewardPoints, int32_t), (AccuracyMultiplier, float),
           (PinWeightMultiplier, float), (PowerToBallMass, Ref<CurveData>), (Frames, List<Ref<PVEFrame>>))
    PVELevel() { StartEmpty(Frames); }
};

struct PVELevelConfig : BaseConfig, IValidableConfig {
    FIELDS((PVELevels, List<Ref<PVELevel>>))
    PVELevelConfig() { StartEmpty(PVELevels); }

    Ref<PVELevel> GetPveLevel(const Text& pveLevelId) const;    // or none
    /// One line of text for each pin that stands where another of its frame stands already.
    bool IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const override;
};

struct PVESettingsConfig : BaseConfig {
    FIELDS((SaveProgressCost, uint64_t), (PveGold, uint64_t))    // SaveProgressCost: gold to go on after a defeat
};

struct SponsorsConfig : BaseConfig {
    FIELDS((VisualConfig, Text), (SponsorsTemplates, List<Ref<Sponsors::SponsorTemplate>>))
    SponsorsConfig() { StartEmpty(VisualConfig, SponsorsTemplates); }

    Ref<Sponsors::SponsorTemplate> GetSponsor(const Text& sponsorId) const;    // or none
};

}    // namespace Shared::Messages::Configs
