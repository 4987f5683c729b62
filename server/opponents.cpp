#include "server/opponents.h"

#include <algorithm>

#include "match_rules/pin_layout_generator.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_match_data.h"
#include "model/configs/match/rooms_config.h"
#include "server/cards.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace Server {
namespace {

/// Rolls three frames for somebody who has never played: a score sheet without recorded turns.
void Bowl(MatchData& match, const MatchMetaData& head, std::mt19937& random) {
    const auto chance = [&](double share) { return std::bernoulli_distribution(share)(random); };
    const auto& balls = head.PlayerData->Rackspot->BallsState;
    while (!match.IsCompleted) {
        auto pins = match.GetLastThrowPinsUp().Items();
        std::shuffle(pins.begin(), pins.end(), random);
        const bool clears = chance(pins.size() == Constants::PIN_COUNT ? 0.25 : 0.45);
        const auto left =
            clears ? 0
                   : std::uniform_int_distribution<std::size_t>(1, std::max<std::size_t>(1, pins.size() / 2))(random);
        const auto fallen = static_cast<std::int32_t>(pins.size() - left);
        pins.resize(left);

        const std::int32_t index = match.GetLastThrow()->ThrowIndex;
        const std::size_t rack = std::min(match.Frames.size(), head.PinLayouts.Count()) - 1;
        match.SetThrowPinsUpAndProceedGame(pins, index, false, balls[index % balls.Count()]->BallTemplateId,
                                           head.PinLayouts[rack]->Layout);
        match.SetThrowFamePoints(fallen, index);
    }
}

Ref<PlayerMatchData> InventOpponent(World& world, std::int32_t roomId, ControlType control, std::int32_t rating,
                                    const List<Ref<MatchPinLayout>>& racks) {
    const auto card = InventCard(world, world.Random(), rating);
    const auto player = PlayerMatchData::Create(roomId, control, card, CharacteristicsOf(world, *card), racks, nullptr);
    player->BotData = true;
    MatchMetaData& head = *player->MetaData;
    Bowl(*head.MatchData, head, world.Random);
    head.Score = head.MatchData->GetScore();
    head.FamePoints = head.MatchData->GetFamePoints();
    return player;
}

}    // namespace

Ref<PlayerMatchData> FindOpponent(World& world, Player& player, const Configs::RoomGame& room, ControlType control) {
    Require(!room.PinLayouts.IsBlank(), ErrorType::BadConfig, "the room has no pin layouts");
    const auto racks = Kesh::Pylk::Common::Misc::PinLayoutGenerator::GeneratePinLayouts(
        room.PinLayouts, world.Get<Configs::PinLayoutConfig>(), nullptr);
    const auto recorded =
        world.Matches.FindRecorded(world.Get<Configs::RoomsConfig>(), room.RoomId, player.Id(), racks, world.Random);
    return recorded ? recorded
                    : InventOpponent(world, room.RoomId, control, player.Get<PlayerSharedInfo>().Rating, racks);
}

}    // namespace Server
