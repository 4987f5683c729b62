/*
 * Registers the messages for reporting a profile view, fetching the feed and faking a view, with
 * their bases.
 */
#include "model/progression/news_feed.h"

using namespace Shared::Messages;
using namespace Shared::Messages::NewsFeed::Requests;
RECORDS((SendProfileViewedRequest, BaseRequest), (SendProfileViewedResponse, BaseResponse),
        (GetProfileFeedRequest, BaseRequest), (GetProfileFeedResponse, DeltaResponse),
        (SendFakeProfileViewRequest, BaseRequest), (SendFakeProfileViewResponse, DeltaResponse))
