#pragma once

#include <string>
#include <vector>

#include "match_rules/records/recorded_replay.h"

namespace Game {

/// Recorded matches as files. Those of this device lie in its folder "Replays", where the upload finds them; others
/// came with the game.
class ReplayHelper {
public:
    using RecordedReplay = Shared::Messages::ReplayRecording::RecordedReplay;

    // For developers; nothing remembers them.
    static inline bool ShouldSaveReplay = false;    // of each match against another player
    static inline bool EndlessTurnTime = false;

    /// Of a match that begins; it takes the player's turns as they are thrown.
    static Ref<RecordedReplay> StartRecording(const Ref<Shared::Messages::Models::PlayerMatchData>& match);

    static std::string GetRootDirectory();    // made when it is missing
    /// Names the file after day, match and player, and gives its path.
    static std::string SaveRecordedReplay(const Ref<RecordedReplay>& recordedReplay);

    /// From a file of the device, or one that came with the game under "Replays/…". None without such a file; throws
    /// when it cannot be read. A file of the first format is replaced by one of the present: `modifiedPath` tells where
    /// the match lies then.
    static Ref<RecordedReplay> LoadRecordedReplay(const std::string& path, std::string* modifiedPath = nullptr);
    static std::vector<std::string> GetAllReplayFiles();
    static void DeleteAllReplays();
    static void UpdateReplayVersion(const std::string& path);    // saves it anew, as if it were of today
};

/// The same for a match that saves itself.
class ReplayHelperProxy final : public Shared::Messages::ReplayRecording::IReplayStorage {
public:
    using RecordedReplay = Shared::Messages::ReplayRecording::RecordedReplay;

    std::string SaveReplay(const Ref<RecordedReplay>& match) override {
        return ReplayHelper::SaveRecordedReplay(match);
    }
    Ref<RecordedReplay> LoadReplay(const std::string& path) override { return ReplayHelper::LoadRecordedReplay(path); }
};

}    // namespace Game
