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
struct CheatRatingResponse : BaseResponse, WithComponentsDelta<CheatRatingResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

struct CheatSilverRequest : BaseRequest, ICheatRequest {
    FIELDS((AddSilver, std::int64_t))
};
struct CheatSilverResponse : BaseResponse, WithComponentsDelta<CheatSilverResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

struct CheatGoldRequest : BaseRequest, ICheatRequest {
    FIELDS((AddGold, std::uint64_t))
};
struct CheatGoldResponse : BaseResponse, WithComponentsDelta<CheatGoldResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

struct CheatFamePointsRequest : BaseRequest, ICheatRequest {
    FIELDS((AddFamePoints, std::uint64_t))
};
struct CheatFamePointsResponse : BaseResponse, WithComponentsDelta<CheatFamePointsResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

struct CheatFollowersRequest : BaseRequest, ICheatRequest {
    FIELDS((AddFollowers, std::int64_t))
};
struct CheatFollowersResponse : BaseResponse, WithComponentsDelta<CheatFollowersResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

/// A win chest of that room.
struct CheatWinChestRequest : BaseRequest, ICheatRequest {
    FIELDS((RoomId, std::int32_t))
};
struct CheatWinChestResponse : BaseResponse, WithComponentsDelta<CheatWinChestResponse> {
    FIELDS((WinChest, Ref<Models::WinChest>), (ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

/// Points towards the season pass.
struct CheatRewardPointsRequest : BaseRequest, ICheatRequest {
    FIELDS((AddRewardPoints, std::int32_t))
};
struct CheatRewardPointsResponse : BaseResponse, WithComponentsDelta<CheatRewardPointsResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

/// One segment letter for each dimension of the special offers.
struct CheatSpecialOffersTierRequest : BaseRequest, ICheatRequest {
    FIELDS((FrequencyTier, Text), (RecencyTier, Text), (MonetizeTier, Text))
};
struct CheatSpecialOffersTierResponse : BaseResponse, WithComponentsDelta<CheatSpecialOffersTierResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>),
           (UserSegment, Ref<SpecialOffer::Config::UserSegmentValue>))
};

/// The store's recommended cards expire at once.
struct CheatRecommendationsTimerRequest : BaseRequest, ICheatRequest {};
struct CheatRecommendationsTimerResponse : BaseResponse, WithComponentsDelta<CheatRecommendationsTimerResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

/// The quests of that duration expire, and the next ones begin.
struct CheatQuestsExpireRequest : BaseRequest, ICheatRequest {
    FIELDS((QuestDurationType, Quests::QuestDurationType))
};
struct CheatQuestsExpireResponse : BaseResponse, WithComponentsDelta<CheatQuestsExpireResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

/// Random figures in the player's profile.
struct CheatRandomizeProfileRequest : BaseRequest, ICheatRequest {};
struct CheatRandomizeProfileResponse : BaseResponse, WithComponentsDelta<CheatRandomizeProfileResponse> {
    FIELDS((ChangedComponents, List<Ref<Models::IPlayerSharedComponent>>))
};

}    // namespace Shared::Messages
