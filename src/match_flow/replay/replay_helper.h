#pragma once

#include <string>

#include "match_rules/records/recorded_replay.h"

namespace Game {

/// Recorded matches as files.
class ReplayHelper {
public:
    /// From a file of the device, or one that came with the game under "Replays/…". None without such a file; throws
    /// when it cannot be read.
    static Ref<Shared::Messages::ReplayRecording::RecordedReplay> LoadRecordedReplay(const std::string& path);
};

}    // namespace Game
