#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::Models {
struct ShortPlayerData;
}

namespace Shared::Messages::Configs {

class ReplayPathHolder;

/// A prepared opponent: one recorded match of one player.
struct ReplayData : Record {
    FIELDS((PlayerMatchData, Bytes),    // the compressed match record
           (PlayerData, Ref<Models::ShortPlayerData>), (RoomId, int32_t), (CreatedDate, Text), (Name, Text),
           (GameOrder, int32_t), (Hash, Text))
    ReplayData();

    Ref<Configs::ReplayPathHolder> ReplayPathHolder;    // for tools; never sent
};

struct PredefinedReplaysConfig : BaseConfig {
    FIELDS((Replays, List<Ref<ReplayData>>))
    PredefinedReplaysConfig() { StartEmpty(Replays); }
};

}    // namespace Shared::Messages::Configs
