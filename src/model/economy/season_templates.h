#pragma once

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

// The design of the season pass, as the configs hold it.
namespace Shared::Messages::RewardLine::Template {

ENUM(SeasonPassInAppType, int32_t, Premium, PremiumExtra)

struct RewardSlotTemplate : Record {
    FIELDS((RewardEnitityId, Text))    // the template of the item that the slot awards
    RewardSlotTemplate() { StartEmpty(RewardEnitityId); }
};

/// A level of the pass with its free and its paid reward.
struct RewardLineItemTemplate : Record {
    FIELDS((VisualConfig, Text), (RewardLevel, int32_t), (FreeRewardSlot, Ref<RewardSlotTemplate>),
           (PaidRewardSlot, Ref<RewardSlotTemplate>))
    RewardLineItemTemplate() {
        StartEmpty(VisualConfig);
        FreeRewardSlot = Make<RewardSlotTemplate>();
        PaidRewardSlot = Make<RewardSlotTemplate>();
    }
};

struct RewardLineTemplate : Record {
    FIELDS((RewardLineItems, List<Ref<RewardLineItemTemplate>>))
    RewardLineTemplate() { StartEmpty(RewardLineItems); }
};

/// The reward points, counted from the start of the season, at which a level is reached.
struct RewardLevelTemplate : Record {
    FIELDS((Level, int32_t), (RewardPoints, int32_t))
};

struct SeasonTemplate : Record {
    FIELDS((Id, Text), (Name, Text), (Order, int32_t), (RewardLineTemplate, Ref<Template::RewardLineTemplate>),
           (LengthInHour, int64_t))
    SeasonTemplate() {
        StartEmpty(Id, Name);
        RewardLineTemplate = Make<Template::RewardLineTemplate>();
    }

    int64_t LengthInSeconds() const { return LengthInHour * 3600; }
};

/// A paid pass of the platform's store.
struct PaidSeasonPassInApp : Record {
    FIELDS((Type, SeasonPassInAppType), (Id, Text), (RewardPoints, int32_t))
    PaidSeasonPassInApp() { StartEmpty(Id); }
};

/// The paid pass to recommend to a player segment.
struct SeasonPassRecommendationTemplate : Record {
    FIELDS((RfmLetter, Text), (SeasonPassInAppType, Template::SeasonPassInAppType))
    SeasonPassRecommendationTemplate() { StartEmpty(RfmLetter); }
};

}    // namespace Shared::Messages::RewardLine::Template
