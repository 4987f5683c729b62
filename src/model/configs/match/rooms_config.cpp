#include "model/configs/match/rooms_config.h"

#include <utility>

#include "match_rules/records/constants.h"
#include "model/configs/find.h"

namespace Shared::Messages::Configs {

Ref<PinLayoutSequence> RoomGame::GetPinLayoutSequence(const Text& sequenceId) const {
    auto sequence = FindRow(Sequences, &PinLayoutSequence::Id, sequenceId);
    if (!sequence) throw Error(Join("room ", RoomId, " has no layout sequence '", sequenceId, "'"));
    return sequence;
}

bool RoomGame::ContainsSequence(const Text& sequenceId) const {
    return bool(FindRow(Sequences, &PinLayoutSequence::Id, sequenceId));
}

Ref<RoomGame> RoomsConfig::GetRoomData(int32_t id) const { return FindRow(RoomsGame, &RoomGame::RoomId, id); }

Ref<RoomGame> RoomsConfig::GetRoomDataOfFirst(int32_t id) const {
    Ref<RoomGame> answer;
    for (const auto& room : RoomsGame) {
        if (!answer || room->RoomId == id) answer = room;
    }
    return answer;
}

bool RoomsConfig::IsValid(const IConfigProvider*, std::string& errorMessage) const {
    errorMessage.clear();
    for (const auto& room : RoomsGame) {
        for (const auto& sequence : room->Sequences) {
            if (std::cmp_greater_equal(sequence->Layouts.Count(), Constants::PIN_LAYOUT_MAX_COUNT)) continue;
            errorMessage += errorMessage.empty() ? "Fix pin layout sequences: " : ", ";
            errorMessage += Join("Room_", room->RoomId, "_Sequence_", sequence->Id);
        }
    }
    return errorMessage.empty();
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((CurveData), (RoomGame), (RoomsConfig, BaseConfig))
