#include "server/opponents.h"

#include <algorithm>
#include <cstdlib>

#include "match_rules/pin_layout_generator.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_match_data.h"
#include "model/configs/match/replay_selection.h"
#include "model/configs/match/rooms_config.h"
#include "server/cards.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace Server {
namespace {

constexpr int Remembered = 10;    // matches of each room

/// In percent. Matches still to be played count as lost, so whoever is new to a room is met kindly there.
float WinRate(const Player& player, std::int32_t room) {
    const auto isWonThere = [&](const auto& match) { return match->RoomId == room && match->IsWon; };
    return 100.0f * static_cast<float>(std::ranges::count_if(player.LatestMatches, isWonThere)) / Remembered;
}

/// What the opponent is to score.
int ChooseScore(World& world, Player& player, std::int32_t room) {
    const auto draw = [&](int one, int other) {
        return std::uniform_int_distribution(std::min(one, other), std::max(one, other))(world.Random);
    };
    const int usual = UsualScore(player, room);
    const auto& options = world.Get<Configs::ReplayGameOptions>();
    const auto ownBand = options.FindSegment(usual);
    if (!ownBand) return usual;

    const auto& control = world.Get<Configs::ReplayControlOptions>();
    const auto interval = control.Get(room, WinRate(player, room), player.Get<PlayerSharedSpecialOffers>().TierLetters);
    int wanted = ownBand->Index;
    if (interval && player.Get<PlayerSharedStat>().ShortStat->TotalMatches + 1 >= control.ActivationGameOrder)
        wanted += interval->Algorithm == Configs::ReplayControlInterval::AlgorithmType::BestSegmentFirst
                      ? interval->SegmentAdditionValue
                      : draw(0, interval->SegmentAdditionValue);
    const auto& band = **std::ranges::min_element(
        options.ScoreSegments, {}, [&](const auto& segment) { return std::abs(segment->Index - wanted); });
    return draw(band.MinValue, band.MaxValue);
}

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
    const auto recorded = world.Matches.FindRecorded(world.Get<Configs::RoomsConfig>(), room.RoomId, player.Id(),
                                                     ChooseScore(world, player, room.RoomId), racks, world.Random);
    return recorded ? recorded
                    : InventOpponent(world, room.RoomId, control, player.Get<PlayerSharedInfo>().Rating, racks);
}

int UsualScore(const Player& player, std::int32_t room) {
    const auto isThere = [&](const auto& match) { return match->RoomId == room; };
    const bool isNew = std::ranges::none_of(player.LatestMatches, isThere);
    int count = 0, sum = 0;
    const auto& matches = player.LatestMatches.Items();
    for (auto match = matches.rbegin(); match != matches.rend() && count < Remembered; ++match) {
        if (!isNew && !isThere(*match)) continue;
        sum += (*match)->Score;
        ++count;
    }
    return count == 0 ? 0 : sum / count;
}

void Remember(Player& player, std::int32_t room, int score, bool isWon) {
    auto& matches = player.LatestMatches.Edit();
    const auto isThere = [&](const auto& match) { return match->RoomId == room; };
    if (std::ranges::count_if(matches, isThere) >= Remembered) matches.erase(std::ranges::find_if(matches, isThere));
    matches.push_back(Make<PlayedMatch>());
    matches.back()->RoomId = room;
    matches.back()->Score = score;
    matches.back()->IsWon = isWon;
}

}    // namespace Server
