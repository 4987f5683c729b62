/*
 * Stages a new player's match against a recorded opponent and makes up its result. Start and
 * replay requests are answered here, and the rest goes to the practice router, which comes back to
 * GetSyncMessage while there is no match module. These answers load the opponent through
 * GetOpponentMatchData, and when that gives none the match goes on with the player alone. At the
 * end SendMatchComplete builds the result from the match's fame points, the room's config and
 * fixed values, and hands it to the receiver.
 */
#include "modules/routers/tutorial_network_router.h"

#include "common/constants.h"
#include "engine/math/whole.h"
#include "gameplay/replay/replay_helper.h"
#include "match_rules/match_module.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/player_shared_model.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/rooms_config.h"
#include "model/progression/sponsors.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"

namespace Client::Network::Handler {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Tutorial::TutorialModule;
using Tutorial::TutorialStage;

namespace {

// Stands on both the opponent's card and his recorded turns, which must agree for the turns to
// count as his.
constexpr const char* Bot = "bot";
constexpr const char* NobodysId = "-1";

using RackState = ShortPlayerData::PlayerRackspotState;
using GearState = ShortPlayerData::PlayerInventoryState;

// Replaces the recorded player's identity, figures and gear. His rack is not touched, so he keeps
// the balls he was recorded with.
void DressOpponent(ShortPlayerData& card) {
    card.PlayerId = Bot;
    card.Avatar = "tutorial_avatar_full_game_1";
    card.Nick = "Didiz Orer";
    card.Rating = 10;
    card.CurrentLeagueId = "league_1";
    card.Charisma = 4.04f;
    card.EquipRate = 2275;
    card.ProfileViews = 18;

    card.Stat = Make<ShortPlayerData::ShortPlayerDataStat>();
    card.Stat->TotalSilverEarned = 808;
    card.Stat->TotalFollowers = 1823;
    card.Stat->TotalMatches = 18;
    card.Stat->TotalWins = 1231;
    card.Stat->WinRate = 0.39f;
    card.Stat->TotalStrikes = 29;
    card.Stat->TotalSpares = 33;
    card.Stat->LongestWinStreak = 2;
    card.Stat->DownedPins = 558;
    card.Stat->EarnedCommonItems = 8;
    card.Stat->EarnedRareItems = 6;
    card.Stat->EarnedEpicItems = 3;
    card.Stat->Followers = 1111;

    constexpr std::pair<const char*, std::int32_t> gear[] = {{"glasses_2", 5}, {"shoes_4", 2},   {"medallions_3", 3},
                                                             {"gloves_2", 4},  {"workout_3", 2}, {"character_1", 3}};
    card.Inventory = Make<GearState>();
    for (const auto& [id, level] : gear) {
        const auto item = Make<GearState::InventoryEntryState>();
        item->TemplateId = id;
        item->Level = level;
        card.Inventory->InventoryState.Add(item);
    }
}

/// Lessons are given with the same balls to everybody.
Ref<RackState> MakeLessonRack() {
    const auto rack = Make<RackState>();
    for (const auto& [id, level] : Game::Constants::FirstTutorialGameBalls) {
        const auto ball = Make<RackState::MatchBallState>();
        ball->BallTemplateId = id;
        ball->Level = level;
        rack->BallsState.Add(ball);
    }
    return rack;
}

}    // namespace

TutorialNetworkRouter::TutorialNetworkRouter(const Ref<PlayerData>& playerData, TutorialStage stage,
                                             std::int32_t roomId)
    : PracticeNetworkRouter(playerData, roomId), _stage(stage) {}

bool TutorialNetworkRouter::RouteSendedMessage(const Ref<BaseMessage>& message) {
    if (const auto start = message.As<StartMatchRequest>()) {
        const auto answer = Make<StartMatchResponse>();
        answer->RoomTypeId = start->RoomID;
        // Left unset when the player is alone.
        if (const auto opponent = GetOpponentMatchData()) answer->OpponentPlayerData = opponent->MetaData->PlayerData;
        Answer(message, answer);
        return true;
    }
    if (message.As<OpponentReplayRequest>()) {
        // Answered without telling the match module, unlike in the practice router.
        Answer(message, GetReplayResponse(GetOpponentMatchData()));
        return true;
    }
    return PracticeNetworkRouter::RouteSendedMessage(message);
}

// ---- The opponent

Ref<PlayerMatchData> TutorialNetworkRouter::GetOpponentMatchData() {
    const std::string& path = TutorialModule::ReplayDirectoryPath;
    // No path means that no opponent is wanted, so this ends without a log entry.
    if (path.empty()) return nullptr;
    try {
        const auto recorded = Game::ReplayHelper::LoadRecordedReplay(path);
        // Thrown only to reach the handler below, so that a missing recording and an unreadable
        // one end alike: logged, and no opponent.
        if (!recorded) throw Error("there is no such file");
        const Ref<PlayerMatchData> match = recorded->MatchData;
        DressOpponent(*match->MetaData->PlayerData);
        // The turns still carry the id of whoever was recorded.
        for (const auto& turn : match->Replays.OrEmpty()) turn->PlayerId = Bot;
        return match;
    } catch (const std::exception& error) {
        LogError("match", "the recorded opponent in ", path, " cannot play, the player is alone: ", error.what());
        return nullptr;
    }
}

Ref<OpponentReplayResponse> TutorialNetworkRouter::GetReplayResponse(const Ref<PlayerMatchData>& opponent) {
    const auto answer = Make<OpponentReplayResponse>();
    // The opponent may be null: the answer then names nobody and has an empty list, never a null
    // one.
    answer->PlayerId = opponent ? Bot : NobodysId;
    answer->Replays = opponent ? opponent->Replays : List<Ref<ReplayTurnData>>::Empty();
    return answer;
}

Ref<MatchSyncResponse> TutorialNetworkRouter::GetSyncMessage(const MatchSyncRequest& request) {
    const auto sync = PracticeNetworkRouter::GetSyncMessage(request);
    // Only the card made for this match gets the lesson balls; the player's own rack stays as it
    // is.
    if (_stage == TutorialStage::Second || _stage == TutorialStage::Eight)
        sync->PlayerMetaData[0]->PlayerData->Rackspot = MakeLessonRack();
    if (const auto opponent = GetOpponentMatchData()) {
        // The practice router has put the player at index 0, so the opponent becomes the second
        // entry. His card and his turns come from the same load.
        sync->PlayerMetaData.Add(opponent->MetaData);
        sync->InitialOpponentReplays = GetReplayResponse(opponent);
    }
    return sync;
}

// ---- The result

std::int32_t TutorialNetworkRouter::FamePoints() const {
    const Text& id = _playerData->PlayerId.Value();
    // Without a match module the map is empty, and the player has 0 points, as he has when the
    // match lists none for him.
    const auto points = _matchModule ? _matchModule->GetMatchFamePointsForPlayer(id) : Map<Text, std::int32_t>();
    const auto* own = points.Find(id);
    return own ? *own : 0;
}

/// As it was before the match: the server knows nothing of it.
Ref<PlayerSharedModel> TutorialNetworkRouter::MakePlayerModel() const {
    const auto model = Make<PlayerSharedModel>();
    model->PlayerId = _playerData->PlayerId.Value();
    const auto info = Make<PlayerSharedInfo>();
    info->Rating = _playerData->Rating.Value();
    info->Nick = _playerData->Nick.Value();
    model->SetComponent(info);
    const auto wallet = Make<PlayerSharedWallet>();
    wallet->Silver = _playerData->CurrenrySilver.Value();
    wallet->Gold = _playerData->CurrenryGold.Value();
    model->SetComponent(wallet);
    // Inventory, stats and attributes are passed on as the player's data holds them, while info,
    // wallet and rooms are put together from single values.
    model->SetComponent(_playerData->PlayerInventory.InventoryModel());
    model->SetComponent(_playerData->Stats.Value());
    const auto rooms = Make<PlayerSharedRooms>();
    rooms->UnlockedRooms = _playerData->UnlockedRooms.Value();
    rooms->LastUnlockedRoomId = _playerData->LastUnlockerRoomId.Value();
    model->SetComponent(rooms);
    model->SetComponent(_playerData->PlayerAttributes.Value());
    return model;
}

void TutorialNetworkRouter::SendMatchComplete() {
    // The flag is set before any work, so a second call does nothing, even one made while the
    // receiver is still handling the result.
    if (std::exchange(_isResultSent, true)) return;
    const auto room = ConfigLocator::GetTypedConfig<Configs::RoomsConfig>()->GetRoomDataOfFirst(_roomId);
    const std::int32_t famePoints = FamePoints();
    // The part of the audience won over; a room without an audience gives 0 instead of a division
    // by zero. With 50 points and an audience of 200 it is 0.25.
    const float followers = room->Audience > 0 ? float(famePoints) / float(room->Audience) : 0;

    const auto result = Make<MatchCompleted>();
    // Fixed, like the scores of 45 and 43 below: none of them is read from the match.
    result->State = MatchCompleted::CompletedState::Win;
    result->Player = MakePlayerModel();
    result->Rewards = Make<MatchRewardsData>();
    result->Rewards->FromFollowersSilver = ToWhole<std::uint64_t>(followers * float(room->BuyInSilver));
    // The buy-in comes back with the followers' silver on top, so that has to be worked out first.
    // For a buy-in of 100 and a share of 0.25 it is 25, and the player gets 125.
    result->Rewards->AddSilver = room->BuyInSilver + result->Rewards->FromFollowersSilver;
    result->Rewards->AddRewardPoints = FIRST_WIN_REWARD_POINTS;
    result->WinChest = "win_newbie_chest_room_1";
    // Both fields carry the raw points, not the share worked out above.
    result->Followers = result->FamePoint = famePoints;
    result->Score = 45;
    result->Opponent = Make<OpponentRewardsData>();
    result->Opponent->Score = 43;
    // Goes to the receiver at once, without the delay or request id that Answer gives, as it
    // answers no request.
    if (_receiver) _receiver->OnReceve(result);
}

}    // namespace Client::Network::Handler
