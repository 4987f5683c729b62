/*
 * Gives each new prepared opponent a path holder without files, so tools find an object there
 * before any files are attached.
 */
#include "model/configs/match/predefined_replays.h"

#include "model/configs/match/replay_path_holder.h"

namespace Shared::Messages::Configs {

ReplayData::ReplayData() : ReplayPathHolder(Make<Configs::ReplayPathHolder>()) { StartEmpty(CreatedDate, Name, Hash); }

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((ReplayData), (PredefinedReplaysConfig, BaseConfig))
