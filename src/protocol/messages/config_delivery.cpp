/*
 * Lists the messages that announce configs by hash and deliver their content.
 */
#include "protocol/messages/config_delivery.h"

using namespace Shared::Messages;
RECORDS((ConfigAnnounceEntity), (ConfigAnnounceRequest, BaseRequest), (ConfigAnnounceResponse, BaseResponse),
        (ConfigListEntity), (ConfigListRequest, BaseRequest), (ConfigListResponse, BaseResponse))
