#pragma once

#include <optional>
#include <vector>

#include "match_rules/records/match_meta_data.h"

namespace Shared::Messages::Models {

struct ReplayTurnData;

/// One player's side of a match: its head and the recorded turns.
struct PlayerMatchData : Record {
    BY_POSITION FIELDS((MetaData, Ref<MatchMetaData>), (Replays, List<Ref<ReplayTurnData>>),    // in playing order
                       (BotData, bool))

    static Ref<PlayerMatchData> Create(int32_t roomId, ControlType controlType, const Ref<ShortPlayerData>& playerData,
                                       const Ref<Rpg::PlayerRpgCharacteristics>& playerRpgCharacteristics,
                                       const List<Ref<MatchPinLayout>>& pinLayouts, const Text& sequence);
    static Ref<PlayerMatchData> Create(const MatchMetaData& syncData);    // as the match stands on the server

    /// Plays a recorded turn into the match. A turn that tells no result counts as a ball that hit nothing.
    void AddPlayerTurn(const Ref<ReplayTurnData>& turn);

    std::vector<Ref<ReplayTurnData>> GetReplaysForFrame(int32_t frameNumber) const;
    Ref<ReplayTurnData> GetReplayTurnData(int32_t frameNumber, int32_t throwNumber) const;    // or none
    Ref<ReplayTurnData> GetReplayTurnData(int32_t throwIndex) const;                          // or none
    int32_t GetMatchQuality() const;    // a grade by the time that the player takes to throw

private:
    void StoreTurn(const Ref<ReplayTurnData>& turn);
};

}    // namespace Shared::Messages::Models
