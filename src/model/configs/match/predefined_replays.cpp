#include "model/configs/match/predefined_replays.h"

using namespace Shared::Messages::Configs;

RECORDS((ReplayData), (PredefinedReplaysConfig, BaseConfig))
