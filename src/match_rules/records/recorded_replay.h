#pragma once

#include <string>

#include "match_rules/records/short_player_data.h"

namespace Kesh::Pylk::Serializer {
class Serializer;
}
namespace Shared::Messages::Models {
struct PlayerMatchData;
struct ReplayTurnData;
}    // namespace Shared::Messages::Models

namespace Shared::Messages::ReplayRecording {

struct RecordedReplay;

/// Where recorded matches are kept.
class IReplayStorage : public Object {
public:
    virtual std::string SaveReplay(const Ref<RecordedReplay>& recordedReplay) = 0;    // gives the path written
    virtual Ref<RecordedReplay> LoadReplay(const std::string& path) = 0;              // or none
};

/// A whole match of one player with all of that player's turns. It keeps copies, since the match goes on.
struct RecordedReplay : Record {
    BY_POSITION FIELDS((Id, Text),    // given by the storage
                       (MatchData, Ref<Models::PlayerMatchData>), (CreatedDate, Text))
    RecordedReplay() { StartEmpty(Id, CreatedDate); }

    static Ref<RecordedReplay> Create(const Ref<Models::PlayerMatchData>& matchData,
                                      const Ref<IReplayStorage>& replaySaver,
                                      const Ref<Kesh::Pylk::Serializer::Serializer>& serializer);

    void SetRackspotState(const Ref<Models::ShortPlayerData::PlayerRackspotState>& rackspotState);
    void AddReplay(const Ref<Models::ReplayTurnData>& replayTurnData);
    /// Takes a newer state of the match, but keeps the turns and the rack recorded so far.
    void SetMatchData(const Ref<Models::PlayerMatchData>& matchData);
    std::string Save();

private:
    template <class T>
    Ref<T> GetCopy(const Ref<T>& record) const;

    Ref<Models::ShortPlayerData::PlayerRackspotState> _rackspotState;
    Ref<IReplayStorage> _replaySaver;
    Ref<Kesh::Pylk::Serializer::Serializer> _serializer;
};

}    // namespace Shared::Messages::ReplayRecording
