/*
 * Lists the quest messages as records; of the answers, only GetQuestRewardResponse builds on
 * DeltaResponse.
 */
#include "protocol/messages/quests.h"

using namespace Shared::Messages;
RECORDS((CheckQuestsRequest, BaseRequest), (CheckQuestsResponse, BaseResponse), (GetQuestsRequest, BaseRequest),
        (GetQuestsResponse, BaseResponse), (GetQuestRewardRequest, BaseRequest),
        (GetQuestRewardResponse, DeltaResponse), (QuestsChangedIndirectResponse, BaseResponse))
