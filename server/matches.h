#pragma once

#include <map>
#include <random>

#include "engine/core/describe.h"
#include "match_rules/match_module.h"

namespace Server {

/// One player's match against a recorded opponent, as it is kept while it lasts.
struct KeptMatch : Record {
    FIELDS((RoomUid, Text),
           (Players, List<Ref<Shared::Messages::Models::PlayerMatchData>>),    // the player, then the opponent
           (LastTurn, Ref<Shared::Messages::Models::PlayerFrameData>))         // that the player has seen
};

/// The matches that are being played, and the finished ones that others can play against. All lie in files: a
/// player finds the match again though the server was restarted.
class Matches {
public:
    struct Running : Object {
        Ref<KeptMatch> Kept;
        Ref<Kesh::Match::MatchModule> Rules;
    };

    /// Recorded matches come with the content, too.
    Matches(std::string contentFolder, std::string dataFolder);

    Ref<Running> Find(const Text& playerId);    // or none
    Ref<Running> Start(const Text& playerId, Ref<KeptMatch> match);
    void Save(const Text& playerId, Running& match) const;
    /// The match is over. Who has thrown all balls can be an opponent from now on.
    void End(const Text& playerId);
    /// Nothing is left of what the player has played.
    void Forget(const Text& playerId);

    /// What somebody else has once played in that room, or none. Not the same match twice in a row, if there are
    /// others.
    Ref<Shared::Messages::Models::PlayerMatchData> FindRecorded(std::int32_t roomId, const Text& notBy,
                                                                std::mt19937& random);

private:
    std::string PathOf(const Text& playerId) const;

    std::string _folder;
    std::string _recordedFolders[2];    // the content's, and the one that grows
    std::map<std::string, Ref<Running>> _running;
    std::map<std::string, std::string> _lastMet;    // files of recorded matches, by player
};

}    // namespace Server
