/*
 * Builds the head of a player's match and later brings it in line with the server's copy. Create
 * puts what the match is played with into a new head and pairs it with a fresh score sheet. Sync
 * overwrites the plain values first, then merges the score sheet through its own Sync.
 */
#include "match_rules/records/match_meta_data.h"

#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/replay_turn_data.h"
#include "match_rules/records/short_player_data.h"

namespace Shared::Messages::Models {

// Score, fame points, mode and quality are not set here, so they keep the values of a newly made
// record.
Ref<MatchMetaData> MatchMetaData::Create(int32_t roomId, Models::ControlType controlType,
                                         const Ref<ShortPlayerData>& playerData,
                                         const Ref<Rpg::PlayerRpgCharacteristics>& playerRpgCharacteristics,
                                         const List<Ref<MatchPinLayout>>& pinLayouts, const Text& sequence) {
    auto head = Make<MatchMetaData>();
    head->RoomId = roomId;
    head->ControlType = controlType;
    head->PlayerData = playerData;
    head->PlayerRpgCharacteristics = playerRpgCharacteristics;
    head->PinLayouts = pinLayouts;
    head->PinLayoutSequenceId = sequence;
    head->MatchData = Models::MatchData::Create();
    head->FramesCount = Constants::FRAME_COUNT;
    head->ReplayVersion = ReplayTurnData::REPLAY_VERSION;
    return head;
}

// Both heads must hold a player card and a score sheet, because all four are dereferenced without
// a test. The card is written into the object already held here.
void MatchMetaData::Sync(const MatchMetaData& syncData) {
    RoomId = syncData.RoomId;
    ReplayVersion = syncData.ReplayVersion;
    FramesCount = syncData.FramesCount;
    Score = syncData.Score;
    FamePoints = syncData.FamePoints;
    ControlType = syncData.ControlType;
    PlayerRpgCharacteristics = syncData.PlayerRpgCharacteristics;
    Quality = syncData.Quality;
    PinLayouts = syncData.PinLayouts;
    PinLayoutSequenceId = syncData.PinLayoutSequenceId;
    MatchMetaDataFlags = syncData.MatchMetaDataFlags;
    *PlayerData = *syncData.PlayerData;
    MatchData->Sync(*syncData.MatchData);
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((MatchPinLayout), (MatchMetaData))
