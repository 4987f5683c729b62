#pragma once

#include <string>

#include "match_rules/records/recorded_replay.h"

namespace Game {

/// Recorded matches as files.
class ReplayHelper {
public:
    // For developers; nothing remembers them.
    static inline bool ShouldPlayCharacterAnim = true;    // or the ball goes without the bowler
    static inline bool ShouldSaveReplay = false;          // of each match against another player
    static inline bool EndlessTurnTime = false;

    /// From a file of the device, or one that came with the game under "Replays/…". None without such a file; throws
    /// when it cannot be read.
    static Ref<Shared::Messages::ReplayRecording::RecordedReplay> LoadRecordedReplay(const std::string& path);
};

}    // namespace Game
