#include "match_rules/records/recorded_replay.h"

#include "match_rules/records/player_match_data.h"
#include "match_rules/records/replay_turn_data.h"
#include "protocol/serializer/serializer.h"

namespace Shared::Messages::ReplayRecording {

using namespace Shared::Messages::Models;

Ref<RecordedReplay> RecordedReplay::Create(const Ref<PlayerMatchData>& matchData,
                                           const Ref<IReplayStorage>& replaySaver,
                                           const Ref<Kesh::Pylk::Serializer::Serializer>& serializer) {
    auto replay = Make<RecordedReplay>();
    replay->MatchData = matchData;
    replay->_replaySaver = replaySaver;
    replay->_serializer = serializer;
    return replay;
}

template <class T>
Ref<T> RecordedReplay::GetCopy(const Ref<T>& record) const {
    return _serializer->Decompress<T>(Bytes(_serializer->Compress(record)));
}

void RecordedReplay::SetRackspotState(const Ref<ShortPlayerData::PlayerRackspotState>& rackspotState) {
    _rackspotState = GetCopy(rackspotState);
    MatchData->MetaData->PlayerData->Rackspot = _rackspotState;
}

void RecordedReplay::AddReplay(const Ref<ReplayTurnData>& replayTurnData) {
    MatchData->Replays.Add(GetCopy(replayTurnData));
}

void RecordedReplay::SetMatchData(const Ref<PlayerMatchData>& matchData) {
    const auto newer = GetCopy(matchData);
    if (MatchData) newer->Replays = MatchData->Replays;
    newer->MetaData->PlayerData->Rackspot = _rackspotState;
    MatchData = newer;
}

std::string RecordedReplay::Save() { return _replaySaver->SaveReplay(Ref<RecordedReplay>(this)); }

}    // namespace Shared::Messages::ReplayRecording

using namespace Shared::Messages::ReplayRecording;

RECORDS((RecordedReplay))
