#pragma once

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

namespace Shared::Messages::Rpg {
struct PlayerRpgCharacteristics;
}

namespace Shared::Messages {

ENUM(GameMode, int32_t, Regular)

}    // namespace Shared::Messages

namespace Shared::Messages::Models {

struct MatchData;
struct ShortPlayerData;

ENUM(ControlType, int32_t, Slingshot, Swipe, SlingshotWithoutAim, SlingshotReverseVisual,
     SlingshotReverseVisualWithoutAim)

ENUM(MatchMetaDataFlags, int32_t, None, PredefinedReplay)    // bits

struct MatchPinLayout : Record {
    BY_POSITION FIELDS((Id, Text), (Layout, Text))    // Layout: the pattern of cells
};

/// The head of a player's match: the player, the score sheet and what the match is played with.
struct MatchMetaData : Record {
    BY_POSITION FIELDS((RoomId, int32_t), (FramesCount, int32_t), (Score, int32_t),
                       (ReplayVersion, int32_t),    // format of the player's recorded turns
                       (PlayerData, Ref<ShortPlayerData>), (MatchData, Ref<Models::MatchData>), (FamePoints, int32_t),
                       (Mode, GameMode), (ControlType, Models::ControlType),
                       (PlayerRpgCharacteristics, Ref<Rpg::PlayerRpgCharacteristics>),
                       (Quality, int32_t),    // how quickly the player throws, as a grade
                       (PinLayouts, List<Ref<MatchPinLayout>>), (MatchMetaDataFlags, Models::MatchMetaDataFlags),
                       (PinLayoutSequenceId, Text))
    MatchMetaData() { StartEmpty(PinLayouts); }

    static Ref<MatchMetaData> Create(int32_t roomId, Models::ControlType controlType,
                                     const Ref<ShortPlayerData>& playerData,
                                     const Ref<Rpg::PlayerRpgCharacteristics>& playerRpgCharacteristics,
                                     const List<Ref<MatchPinLayout>>& pinLayouts, const Text& sequence);

    /// Takes over the server's head, except for the mode; the card and the score sheet are merged into ours.
    void Sync(const MatchMetaData& syncData);
};

}    // namespace Shared::Messages::Models
