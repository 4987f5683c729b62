#pragma once

#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

/// The fame ladder of the tower campaign: levels of steps, each with towers to complete, and the
/// sponsor signed for a level.
namespace Shared::Messages::Fame {

struct PVELevelProgress : Record {
    FIELDS((PveLevel, Text))
};

struct FameStepProgress : Record {
    FIELDS((FameStep, Text), (Unlocked, bool), (LevelProgress, List<Ref<PVELevelProgress>>))    // completed towers
};

struct FameLevelProgress : Record {
    FIELDS((FameLevel, int32_t), (FameStepProgresses, List<Ref<FameStepProgress>>), (SelectedSponsor, Text))
};

namespace FameLevelHelpers {
/// The highest level; of equal ones the first. None without entries.
Ref<FameLevelProgress> Current(const List<Ref<FameLevelProgress>>& levels);
}    // namespace FameLevelHelpers

/// When the player last took the daily free gold.
struct DailyGoldInfo : Record {
    FIELDS((LastGainedTimestamp, int32_t))    // 0: never

    /// Whether the gold of this day has been taken. A device clock behind the server's counts as taken.
    bool IsGaned(int32_t timestamp) const;
    int32_t GetNextDailyGold() const;
};

struct SelectSponsorRequest : BaseRequest {
    FIELDS((SponsorId, Text))
};
struct SelectSponsorResponse : DeltaResponse {};

struct GetPveLevelRewardRequest : BaseRequest {
    FIELDS((FameLevel, int32_t), (FameStep, Text), (PveLevel, Text))
};
struct GetPveLevelRewardResponse : DeltaResponse {
    FIELDS((AddedEntity, Ref<Entities::BaseEntity>), (Silver, std::optional<uint64_t>), (RewardPoints, int32_t))
};

struct OnPveLooseRequest : BaseRequest {
    FIELDS((PveLevel, Text))
};
struct OnPveLooseResponse : DeltaResponse {};

/// Keeps a tower's progress after a failed frame, for gold.
struct PurchaseSaveProgressRequest : BaseRequest {};
struct PurchaseSaveProgressResponse : DeltaResponse {
    FIELDS((Saved, bool))
};

struct GainDailyPVEGoldRequest : BaseRequest {};
struct GainDailyPVEGoldResponse : DeltaResponse {};

struct RemoveSponsorCheatRequest : BaseRequest, ICheatRequest {};
struct RemoveSponsorCheatResponse : DeltaResponse {};

}    // namespace Shared::Messages::Fame
