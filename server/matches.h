#pragma once

#include <deque>
#include <filesystem>
#include <map>
#include <random>

#include "engine/core/describe.h"
#include "match_rules/match_module.h"
#include "server/recorded_frames.h"
#include "server/saves.h"

namespace Shared::Messages::Configs {
struct ReplayGameOptions;
struct RoomsConfig;
}    // namespace Shared::Messages::Configs

namespace Server {

/// One player's match against a recorded opponent, as it is kept while it lasts.
struct KeptMatch : Record {
    FIELDS((RoomUid, Text),
           (Players, List<Ref<Shared::Messages::Models::PlayerMatchData>>),    // the player, then the opponent
           (LastTurn, Ref<Shared::Messages::Models::PlayerFrameData>))         // that the player has seen
};

/// The matches that are being played, which a player finds again though the server was restarted, and the finished
/// ones that others can play against. Those lie in files, as they come with the content, too.
class Matches {
public:
    struct Running : Object {
        Ref<KeptMatch> Kept;
        Ref<Kesh::Match::MatchModule> Rules;
        bool IsOpponentKept = false;    // since it was started or found
    };

    Matches(std::string contentFolder, std::string dataFolder, Saves& saves);

    Ref<Running> Find(const Text& playerId);    // or none
    Ref<Running> Start(const Text& playerId, Ref<KeptMatch> match);
    void Save(const Text& playerId, Running& match) const;
    /// The match is over. Who has thrown all balls can be an opponent from now on. Of each room and band of scores so
    /// many are kept as the options say.
    void End(const Text& playerId, const Shared::Messages::Configs::ReplayGameOptions& options);
    /// Nothing is left of what the player has played.
    void Forget(const Text& playerId);

    /// A match on these racks that ends as near as can be to that score, put together from what others have thrown at
    /// such racks. It is told as that of somebody who has once scored about as much in that room; or none. As far as
    /// there are others, nobody is met again soon, and no match twice.
    Ref<Shared::Messages::Models::PlayerMatchData> FindRecorded(
        const Shared::Messages::Configs::RoomsConfig& rooms, std::int32_t roomId, const Text& notBy, int score,
        const List<Ref<Shared::Messages::Models::MatchPinLayout>>& racks, std::mt19937& random);

private:
    Saves& _saves;
    const Ref<Kesh::Pylk::AnalyticEvents::IAnalyticEventReceiver> _reports;
    std::string _recordedFolders[2];    // the content's, and the one that grows
    std::map<std::string, Ref<Running>> _running;
    /// What opponents are made of. Recorded matches never change, so each is read once.
    struct Recorded {
        Ref<Shared::Messages::Models::MatchMetaData> Player;
        std::vector<RecordedFrame> Frames;
    };
    const Recorded& Read(const std::filesystem::path& file);
    void Remove(const std::filesystem::path& file);
    void Tidy(std::int32_t room, int score, const Shared::Messages::Configs::ReplayGameOptions& options);
    std::map<std::string, Recorded> _recorded;    // by file
    struct Met {
        std::deque<std::string> People;     // the latest
        std::deque<std::string> Matches;    // the latest, by their frames
    };
    std::map<std::string, Met> _met;    // by player
};

}    // namespace Server
