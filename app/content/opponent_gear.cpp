#include "app/content/opponent_gear.h"

#include <algorithm>
#include <map>

#include "match_rules/records/match_data.h"
#include "match_rules/records/match_meta_data.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "match_rules/records/short_player_data.h"
#include "model/configs/match/rooms_config.h"
#include "server/cards.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace {

struct Gear {
    int Level;
    std::vector<const char*> Balls, Worn;    // from the best liked on
};
/// Who bowls very well has things of the next room already, and a weak one still those of the room before.
const std::vector<Gear> GearOfRooms = {
    {2,
     {"newbie_1", "power_1", "newbie_3", "spin_1", "trajectory_1", "newbie_6"},
     {"character_1", "gloves_1", "shoes_1"}},
    {4,
     {"power_2", "trajectory_1", "spin_3", "power_1", "trajectory_2", "spin_4"},
     {"character_2", "gloves_2", "shoes_3"}},
    {7,
     {"power_3", "trajectory_8", "spin_6", "power_2", "trajectory_2", "spin_5"},
     {"character_3", "gloves_3", "shoes_4"}},
    {7,
     {"power_3", "trajectory_8", "spin_7", "power_4", "trajectory_3", "spin_5"},
     {"character_3", "gloves_3", "shoes_5", "glasses_4", "workout_4"}},
    {8,
     {"power_5", "trajectory_4", "spin_6", "power_3", "trajectory_8", "spin_8"},
     {"character_3", "gloves_3", "shoes_4", "glasses_4", "medallions_4", "workout_5"}},
    {8,
     {"power_6", "trajectory_5", "spin_9", "power_3", "trajectory_8", "spin_6"},
     {"character_3", "gloves_3", "shoes_7", "glasses_4", "medallions_3", "workout_5"}},
};

}    // namespace

void DressForRoom(const Server::World& world, ReplayRecording::RecordedReplay& recorded) {
    MatchMetaData& match = *recorded.MatchData->MetaData;
    const int place = match.RoomId - 1 + (match.Score > 67) - (match.Score < 32);
    const Gear& gear = GearOfRooms.at(std::clamp(place, 0, static_cast<int>(GearOfRooms.size()) - 1));
    const Configs::RoomGame& room = *world.Get<Configs::RoomsConfig>().GetRoomData(match.RoomId);
    ShortPlayerData& card = *match.PlayerData;

    std::map<std::string, Text> swapped;
    std::size_t next = 0;
    for (const auto& ball : card.Rackspot->BallsState) {
        const std::string old = *ball->BallTemplateId;
        ball->BallTemplateId = gear.Balls.at(next++);
        ball->Level = gear.Level;
        swapped[old] = ball->BallTemplateId;
    }
    const auto swap = [&](Text& ball) {
        if (!ball.IsBlank()) ball = swapped.at(*ball);
    };
    for (Text& ball : card.Rackspot->InitialBallsState) swap(ball);
    for (const auto& thrown : match.MatchData->Throws) swap(thrown->SelectedBall);
    for (const auto& turn : recorded.MatchData->Replays) swap(turn->BallId);

    // Who bowls better has bowled for longer, and wins more.
    ShortPlayerData::ShortPlayerDataStat& stat = *card.Stat;
    stat.TotalMatches = static_cast<std::uint32_t>(15 * match.RoomId + match.Score);
    stat.TotalWins = stat.TotalMatches * static_cast<std::uint32_t>(30 + match.Score / 3) / 100;
    stat.WinRate = static_cast<float>(stat.TotalWins) / static_cast<float>(stat.TotalMatches);
    stat.DownedPins = std::int64_t{stat.TotalMatches} * match.Score;
    stat.TotalStrikes = static_cast<std::uint64_t>(stat.DownedPins / 50);
    stat.TotalSpares = static_cast<std::uint64_t>(stat.DownedPins / 40);
    stat.TotalSilverEarned = std::uint64_t{stat.TotalWins} * static_cast<std::uint64_t>(room.WinSilver);
    stat.Followers = std::int64_t{stat.TotalMatches} * match.FamePoints;
    stat.TotalFollowers = static_cast<std::uint64_t>(stat.Followers);

    card.Inventory->InventoryState = decltype(card.Inventory->InventoryState)::Empty();
    for (const char* id : gear.Worn) {
        auto item = Make<ShortPlayerData::PlayerInventoryState::InventoryEntryState>();
        item->TemplateId = id;
        item->Level = gear.Level;
        card.Inventory->InventoryState.Add(item);
    }
    Server::SumUp(world, card);
    match.PlayerRpgCharacteristics = Server::CharacteristicsOf(world, card);
}
