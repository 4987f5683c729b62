#pragma once

#include "match_rules/records/match_meta_data.h"
#include "model/configs/match/pin_layouts.h"

class ILogger;

/// Draws the five layouts of a match from those that a room may play. The server calls it.
namespace Kesh::Pylk::Common::Misc::PinLayoutGenerator {

/// The second, third and fifth layout bring the average weight near 50; the others are drawn freely.
/// The logger may be absent.
List<Ref<Shared::Messages::Models::MatchPinLayout>> GeneratePinLayouts(
    const List<Ref<Shared::Messages::Configs::RoomPinLayout>>& pinLayouts,
    const Shared::Messages::Configs::PinLayoutConfig& layoutConfig, const Ref<ILogger>& logger);

}    // namespace Kesh::Pylk::Common::Misc::PinLayoutGenerator
