/*
 * Connects a prepared opponent with a choice of replay files. SetPath and Reload both load a file
 * and go through FillFrom, which either completes or overwrites the opponent. The match is kept in
 * compressed form, so UpdateReplayVersion has to unpack it, change it and pack it again.
 */
#include "model/configs/match/replay_path_holder.h"

#include <algorithm>
#include <filesystem>

#include "match_rules/records/player_match_data.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/predefined_replays.h"
#include "protocol/serializer/serializer.h"

namespace Shared::Messages::Configs {

using Models::PlayerMatchData;

ReplayPathHolder::ReplayPathHolder(std::vector<std::string> paths, const Ref<ReplayData>& replayData,
                                   const Ref<ReplayRecording::IReplayStorage>& storage,
                                   const Ref<Kesh::Pylk::Serializer::Serializer>& serializer)
    : _paths(std::move(paths)), _replayData(replayData), _storage(storage), _serializer(serializer) {
    // Shows the file name without folder and extension: "replays/final.bin" becomes "final".
    for (const std::string& path : _paths) _displayPaths.push_back(std::filesystem::path(path).stem().string());
    const auto named = std::find_if(_displayPaths.begin(), _displayPaths.end(),
                                    [&](const std::string& name) { return replayData->Name == name; });
    // Preselects the file that bears the opponent's name; without a match the index stays at -1.
    if (named != _displayPaths.end()) _selectedIndex = int(named - _displayPaths.begin());
}

int ReplayPathHolder::BytesLength() const { return int(_replayData->PlayerMatchData.OrEmpty().size()); }

void ReplayPathHolder::SetPath(int index) {
    if (_paths.empty() || index == _selectedIndex) return;
    _selectedIndex = index;
    // Loads only for an opponent without a match; Reload is the way to replace one.
    if (!_replayData->PlayerMatchData.Has()) FillFrom(*Load(index), false);
}

void ReplayPathHolder::Reload() {
    if (_selectedIndex < 0 || _selectedIndex >= int(_paths.size())) return;
    FillFrom(*Load(_selectedIndex), true);
}

void ReplayPathHolder::FillFrom(const ReplayRecording::RecordedReplay& replay, bool isAnew) {
    const Models::MatchMetaData& head = *replay.MatchData->MetaData;
    Bytes bytes = _serializer->Compress(replay.MatchData);    // nothing has changed when that fails
    if (isAnew || !_replayData->PlayerData) _replayData->PlayerData = head.PlayerData;
    if (isAnew || _replayData->RoomId < 1) _replayData->RoomId = head.RoomId;
    // A name of nothing but white space counts as missing and gives way to the replay's id.
    if (isAnew || _replayData->Name.OrEmpty().find_first_not_of(" \t\r\n") == std::string::npos)
        _replayData->Name = replay.Id.OrEmpty();
    // Date and match are replaced in both modes, so that they belong to the same replay.
    _replayData->CreatedDate = replay.CreatedDate.OrEmpty();
    _replayData->PlayerMatchData = std::move(bytes);
}

void ReplayPathHolder::UpdateReplayVersion() {
    const auto match = _serializer->Decompress<PlayerMatchData>(_replayData->PlayerMatchData);
    match->MetaData->ReplayVersion = Models::ReplayTurnData::REPLAY_VERSION;
    // The version stands in the header and in every turn, and both are set together.
    for (const auto& turn : match->Replays) turn->Version = Models::ReplayTurnData::REPLAY_VERSION;
    _replayData->PlayerMatchData = _serializer->Compress(match);
}

Ref<ReplayRecording::RecordedReplay> ReplayPathHolder::Load(int index) const {
    // at() throws for an index out of range, so the plain access below is reached only with a
    // valid one.
    auto replay = _storage->LoadReplay(_paths.at(index));
    if (!replay) throw Error("there is no replay in " + _paths[index]);
    return replay;
}

}    // namespace Shared::Messages::Configs
