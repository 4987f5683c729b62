#pragma once

#include "protocol/envelope/base_message.h"

namespace Shared::Messages {

/// A config by its name, which is that of its class, and the hash of its current content.
struct ConfigAnnounceEntity : Record {
    FIELDS((ConfigName, Text), (Hash, Text))
};
struct ConfigAnnounceRequest : BaseRequest {};
struct ConfigAnnounceResponse : BaseResponse {
    FIELDS((Configs, List<Ref<ConfigAnnounceEntity>>))
};

struct ConfigListEntity : Record {
    FIELDS((ConfigName, Text), (Hash, Text), (ConfigData, Bytes))    // the data is a compressed BaseConfig
};
struct ConfigListRequest : BaseRequest {
    FIELDS((ConfigNames, AtMost<1000, List<Text>>))
};
struct ConfigListResponse : BaseResponse {
    FIELDS((Configs, List<Ref<ConfigListEntity>>))
};

}    // namespace Shared::Messages
