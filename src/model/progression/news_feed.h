#pragma once

#include "protocol/envelope/base_message.h"

namespace Shared::Messages {
struct AchievementInfo;
struct ProfileFeedEvent;
}    // namespace Shared::Messages

/// Who has looked at the player's profile and what others have achieved.
namespace Shared::Messages::NewsFeed::Requests {

struct SendProfileViewedRequest : BaseRequest {
    FIELDS((ViewedProfileId, Text))
};
struct SendProfileViewedResponse : BaseResponse {};

struct GetProfileFeedRequest : BaseRequest {
    FIELDS((Page, int32_t), (PageSize, int32_t))
};
struct GetProfileFeedResponse : DeltaResponse {
    FIELDS((Events, List<Ref<ProfileFeedEvent>>), (Feed, List<Ref<AchievementInfo>>))
};

/// For testing the journal.
struct SendFakeProfileViewRequest : BaseRequest {};
struct SendFakeProfileViewResponse : DeltaResponse {};

}    // namespace Shared::Messages::NewsFeed::Requests
