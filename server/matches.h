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
struct RoomsConfig;
}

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
    };

    Matches(std::string contentFolder, std::string dataFolder, Saves& saves);

    Ref<Running> Find(const Text& playerId);    // or none
    Ref<Running> Start(const Text& playerId, Ref<KeptMatch> match);
    void Save(const Text& playerId, Running& match) const;
    /// The match is over. Who has thrown all balls can be an opponent from now on.
    void End(const Text& playerId);
    /// Nothing is left of what the player has played.
    void Forget(const Text& playerId);

    /// A match on these racks of somebody else who has once played in that room, put together from what all of them
    /// have thrown at such racks, and where they are few also the players of other rooms; or none. As far as there are
    /// others, nobody is met twice in a row, and no match twice.
    Ref<Shared::Messages::Models::PlayerMatchData> FindRecorded(
        const Shared::Messages::Configs::RoomsConfig& rooms, std::int32_t roomId, const Text& notBy,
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
    std::vector<RecordedFrame> FramesFromElsewhere(const Shared::Messages::Configs::RoomsConfig& rooms,
                                                   std::int32_t roomId, const Text& notBy, const Text& rack);
    std::map<std::string, Recorded> _recorded;    // by file
    struct Met {
        std::string LastCard;               // the file
        std::deque<std::string> Matches;    // the latest, by their frames
    };
    std::map<std::string, Met> _met;    // by player
};

}    // namespace Server
