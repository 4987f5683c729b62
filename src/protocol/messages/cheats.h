#pragma once

#include "model/progression/quest_templates.h"
#include "protocol/envelope/base_message.h"

namespace Shared::Messages::Models {
struct WinChest;
}
namespace Shared::Messages::SpecialOffer::Config {
struct UserSegmentValue;
}

// What developers ask of the server to try things out. Every answer has the components that changed.
namespace Shared::Messages {

struct CheatRatingRequest : BaseRequest, ICheatRequest {
    FIELDS((AddRating, std::int64_t))
};
struct CheatRatingResponse : DeltaResponse {};

struct CheatSilverRequest : BaseRequest, ICheatRequest {
    FIELDS((AddSilver, std::int64_t))
};
struct CheatSilverResponse : DeltaResponse {};

struct CheatGoldRequest : BaseRequest, ICheatRequest {
    FIELDS((AddGold, std::uint64_t))
};
struct CheatGoldResponse : DeltaResponse {};

struct CheatFamePointsRequest : BaseRequest, ICheatRequest {
    FIELDS((AddFamePoints, std::uint64_t))
};
struct CheatFamePointsResponse : DeltaResponse {};

struct CheatFollowersRequest : BaseRequest, ICheatRequest {
    FIELDS((AddFollowers, std::int64_t))
};
struct CheatFollowersResponse : DeltaResponse {};

/// A win chest of that room.
struct CheatWinChestRequest : BaseRequest, ICheatRequest {
    FIELDS((RoomId, std::int32_t))
};
struct CheatWinChestResponse : DeltaResponse {
    FIELDS((WinChest, Ref<Models::WinChest>))
};

/// Points towards the season pass.
struct CheatRewardPointsRequest : BaseRequest, ICheatRequest {
    FIELDS((AddRewardPoints, std::int32_t))
};
struct CheatRewardPointsResponse : DeltaResponse {};

/// One segment letter for each dimension of the special offers.
struct CheatSpecialOffersTierRequest : BaseRequest, ICheatRequest {
    FIELDS((FrequencyTier, Text), (RecencyTier, Text), (MonetizeTier, Text))
};
struct CheatSpecialOffersTierResponse : BaseResponse, IResponseWithComponentsDelta {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>),
           (UserSegment, Ref<SpecialOffer::Config::UserSegmentValue>))

    const List<Ref<Models::IPlayerSharedComponent>>& GetChangedComponents() const override { return ChangedComponents; }
};

/// The store's recommended cards expire at once.
struct CheatRecommendationsTimerRequest : BaseRequest, ICheatRequest {};
struct CheatRecommendationsTimerResponse : DeltaResponse {};

/// The quests of that duration expire, and the next ones begin.
struct CheatQuestsExpireRequest : BaseRequest, ICheatRequest {
    FIELDS((QuestDurationType, Quests::QuestDurationType))
};
struct CheatQuestsExpireResponse : DeltaResponse {};

/// Random figures in the player's profile.
struct CheatRandomizeProfileRequest : BaseRequest, ICheatRequest {};
struct CheatRandomizeProfileResponse : DeltaResponse {};

}    // namespace Shared::Messages
